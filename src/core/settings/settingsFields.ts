import { FollowKey } from '../follows/FollowKey'
import { arrayCodec, type Codec, intCodec, optional, type PresentField, stringCodec } from '../json/codec'
import { DecodingError } from '../json/DecodingError'
import { LostEntries } from '../json/LostEntries'
import { LenientArray } from '../model/lists'
import { Sport } from '../model/Sport'
import { pairsOf } from '../store/valueCodecs'
import { zoneName } from '../time/zoneName'
import { AlarmConditions } from './AlarmConditions'
import { SceneLength } from './SceneLength'

const pins = optional(arrayCodec(stringCodec))
const singlePin = optional(stringCodec)

/** The pinned matches, oldest first. Older files hold one under a key of its own. */
export const pinsField: PresentField<string[]> = {
  present: true,
  read(object, key) {
    const listed = pins.read(object, key)
    if (listed) return listed
    const single = singlePin.read(object, 'pinnedEventId')
    return single === undefined ? [] : [single]
  },
  write: (ids) => pins.write(ids ?? []),
}

const sportRows = LenientArray.codec(Sport.codec)

/** In the person's order, each once. */
export const favouriteSportsCodec: Codec<Sport[]> = {
  ...sportRows,
  decode: (raw) => [...new Set(sportRows.decode(raw))],
}

/** A chosen zone bears the name that it is listed under. */
export const timeZoneCodec: Codec<string> = {
  ...stringCodec,
  decode: (raw) => zoneName(stringCodec.decode(raw)),
}

export const sceneSecondsCodec: Codec<number> = {
  ...intCodec,
  decode: (raw) => SceneLength.nearestChoice(intCodec.decode(raw)),
}

/** By the text of the follow's key; stored as one flat list of key and conditions in turn. A bad pair is lost alone. */
export const followAlarmsCodec: Codec<Record<string, AlarmConditions>> = {
  decode(raw) {
    if (!Array.isArray(raw)) throw new DecodingError('Expected an array of follow key and conditions pairs')
    const rows = pairsOf(raw)
    const alarms: Record<string, AlarmConditions> = {}
    for (let i = 0; i < rows.length; i += 2) {
      LostEntries.read(`alarm of ${rows[i]}`, () => {
        const key = FollowKey.string(FollowKey.decodeOrThrow(rows[i]))
        alarms[key] = AlarmConditions.decodeOrThrow(rows[i + 1])
      })
    }
    return alarms
  },
  encode: (alarms) => Object.entries(alarms).flatMap(([key, asked]) => [key, AlarmConditions.encode(asked)]),
}
