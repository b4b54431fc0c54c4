import { RGB } from './RGB'

/** A colour by perceived lightness (0 to 1), chroma (0 for a grey) and hue in degrees. */
export interface OKLCH {
  l: number
  c: number
  h: number
}

/** Below this chroma a colour is white, black or a grey. */
const neutralChroma = 0.04
const gamutTolerance = 0.0001
const gamutSteps = 24

/** Colour rules of the eye: how light, how colourful, how far apart two hues are. */
export const OKLCH = {
  make: (l: number, c: number, h: number): OKLCH => ({ l, c, h: OKLCH.normalise(h) }),

  fromRGB(colour: RGB): OKLCH {
    const [r, g, b] = [RGB.linear(colour.r), RGB.linear(colour.g), RGB.linear(colour.b)]
    const long = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b)
    const medium = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b)
    const short = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b)
    const labA = 1.9779984951 * long - 2.428592205 * medium + 0.4505937099 * short
    const labB = 0.0259040371 * long + 0.7827717662 * medium - 0.808675766 * short
    return OKLCH.make(
      0.2104542553 * long + 0.793617785 * medium - 0.0040720468 * short,
      Math.hypot(labA, labB),
      (Math.atan2(labB, labA) * 180) / Math.PI,
    )
  },

  isChromatic: (value: OKLCH): boolean => value.c >= neutralChroma,

  /** Clips each channel that the display can't show, which shifts the hue: see `gamutMapped`. */
  rgb(value: OKLCH): RGB {
    const [r, g, b] = linearRGB(value)
    return { r: RGB.gamma(r), g: RGB.gamma(g), b: RGB.gamma(b) }
  },

  isInGamut: (value: OKLCH): boolean =>
    linearRGB(value).every((channel) => channel >= -gamutTolerance && channel <= 1 + gamutTolerance),

  /** The most colourful value of the same lightness and hue that the display can show. */
  gamutMapped(value: OKLCH): OKLCH {
    if (OKLCH.isInGamut(value)) return value
    let low = 0
    let high = value.c
    for (let step = 0; step < gamutSteps; step += 1) {
      const middle = (low + high) / 2
      if (OKLCH.isInGamut(OKLCH.make(value.l, middle, value.h))) low = middle
      else high = middle
    }
    return OKLCH.make(value.l, low, value.h)
  },

  /** The angle between two hues, 0 to 180 degrees. */
  hueDistance(one: number, other: number): number {
    const distance = Math.abs(OKLCH.normalise(one) - OKLCH.normalise(other))
    return Math.min(distance, 360 - distance)
  },

  /** The shortest turn from one hue to another, -180 to 180 degrees. */
  signedHueDelta(from: number, to: number): number {
    const delta = OKLCH.normalise(to) - OKLCH.normalise(from)
    if (delta > 180) return delta - 360
    return delta < -180 ? delta + 360 : delta
  },

  normalise(degrees: number): number {
    const rest = degrees % 360
    return rest < 0 ? rest + 360 : rest + 0 // never -0
  },
}

/** The linear channels, below 0 or above 1 where the display can't show the colour. */
export function linearRGB({ l, c, h }: OKLCH): [r: number, g: number, b: number] {
  const a = c * Math.cos((h * Math.PI) / 180)
  const b = c * Math.sin((h * Math.PI) / 180)
  const long = (l + 0.3963377774 * a + 0.2158037573 * b) ** 3
  const medium = (l - 0.1055613458 * a - 0.0638541728 * b) ** 3
  const short = (l - 0.0894841775 * a - 1.291485548 * b) ** 3
  return [
    4.0767416621 * long - 3.3077115913 * medium + 0.2309699292 * short,
    -1.2684380046 * long + 2.6097574011 * medium - 0.3413193965 * short,
    -0.0041960863 * long - 0.7034186147 * medium + 1.707614701 * short,
  ]
}
