import { withoutUndefined } from '../base/values'
import { boolCodec, codecApi, lenient, lenientDefault, struct, type TypeOf } from '../json/codec'
import { HourWindow } from './HourWindow'

const conditions = codecApi(
  struct({
    finalsOnly: lenientDefault(boolCodec, () => false),
    myTeamOnly: lenientDefault(boolCodec, () => false),
    /** Any hour when absent. */
    hours: lenient(HourWindow.codec),
  }),
)

/** What a follow's "Alarm for every match" asks of a match. */
export type AlarmConditions = TypeOf<typeof conditions>

export const AlarmConditions = {
  ...conditions,
  make: (finalsOnly: boolean, myTeamOnly: boolean, hours?: HourWindow): AlarmConditions =>
    withoutUndefined({ finalsOnly, myTeamOnly, hours }),
}
