import { boolCodec, codecApi, lenient, lenientDefault, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'

const dismissals = codecApi(
  struct({
    sleepNoteSeen: lenientDefault(boolCodec, () => false),
    /** The end of the planning gap that the person has seen. */
    missedWindowEnd: lenient(isoCodec),
    /** The pair of zones that the person chose to keep. */
    keptZones: lenient(stringCodec),
  }),
)

/** What the person dismissed on the health card. */
export type HealthDismissals = TypeOf<typeof dismissals>

export const HealthDismissals = {
  ...dismissals,
  zonePair: (settingsZoneId: string, deviceZone: string): string => `${settingsZoneId}|${deviceZone}`,
}
