import { roundHalfUp } from '../../core/base/numbers'
import {
  boolCodec,
  type Codec,
  codecApi,
  doubleCodec,
  enumCodec,
  lenient,
  lenientDefault,
  required,
  stringCodec,
  struct,
  type TypeOf,
  tryDecode,
} from '../../core/json/codec'
import { DecodingError } from '../../core/json/DecodingError'
import { rawObjectCodec } from '../../core/store/valueCodecs'
import { clampBarScale } from '../../shared/barSizes'
import type { Point } from './rectangles'

const wholeCodec = numberCodec(roundHalfUp)
const lengthCodec = numberCodec(roundHalfUp, (value) => value > 0)
const pointCodec = struct({ x: required(wholeCodec), y: required(wholeCodec) })
const rectangleCodec = struct({
  x: required(wholeCodec),
  y: required(wholeCodec),
  width: required(lengthCodec),
  height: required(lengthCodec),
})

/** A mark is stored only while it is true. */
const trueCodec: Codec<true> = {
  decode(raw) {
    if (raw === true) return true
    throw new DecodingError('Expected true')
  },
  encode: (value) => value,
}

/** What the windows remember between runs. A bad entry is dropped and the rest kept. */
export const WindowsFile = codecApi(
  struct({
    /** The main window's place when neither maximised nor minimised. */
    app: lenient(
      struct({ bounds: required(rectangleCodec), maximized: lenientDefault(boolCodec, () => false) }),
    ),
    /** The score bar's corner on each display, by the display's id. */
    bar: lenientDefault(placesCodec(), () => ({})),
    /** The display on which the bar was last placed. */
    barDisplay: lenient(stringCodec),
    barScale: lenient(numberCodec(clampBarScale)),
    barShows: lenient(enumCodec(['always'])),
    barOverFullScreen: lenient(trueCodec),
    barTipShown: lenient(trueCodec),
    barMomentsNoteShown: lenient(trueCodec),
    barIntroCount: lenient(numberCodec(Math.floor, (value) => value > 0)),
    stream: lenient(rectangleCodec),
    trayNoticeShown: lenient(trueCodec),
  }),
)
export type WindowsFile = TypeOf<typeof WindowsFile>

function numberCodec(read: (value: number) => number, accepts = (_value: number) => true): Codec<number> {
  return {
    decode(raw) {
      const value = doubleCodec.decode(raw)
      if (accepts(value)) return read(value)
      throw new DecodingError(`Out of range: ${value}`)
    },
    encode: (value) => value,
  }
}

function placesCodec(): Codec<Record<string, Point>> {
  return {
    decode(raw) {
      const places: Record<string, Point> = {}
      for (const [display, value] of Object.entries(rawObjectCodec.decode(raw))) {
        const point = tryDecode(pointCodec, value)
        if (point) places[display] = point
      }
      return places
    },
    encode: (places) => places,
  }
}
