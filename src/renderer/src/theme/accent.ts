import type { BrandVariants } from '@fluentui/react-components'
import { OKLCH } from '../../../core/theme/OKLCH'
import { contrast, parseHex, toHex } from './colours'

/** The accent as a fill: white text reads on the light scheme's shade, black text on the dark scheme's. */
export interface AccentPair {
  readonly light: string
  readonly dark: string
}

const defaultPair: AccentPair = { light: '#005FB8', dark: '#60CDFF' }

/** The two shades of the person's accent colour, or the default ones when the system names none. */
export function accentShades(accent?: string): AccentPair {
  if (!accent) return { ...defaultPair }
  const colour = OKLCH.fromRGB(parseHex(accent))
  const shade = (l: number) => shown({ ...colour, l })

  let l = Math.min(colour.l - 0.08, 0.56)
  let light = shade(l)
  while (contrast(light, '#FFFFFF') < 4.5 && l > 0.2) {
    l -= 0.02
    light = shade(l)
  }

  l = Math.max(colour.l + 0.24, 0.78)
  let dark = shade(Math.min(l, 0.95))
  while (contrast(dark, '#000000') < 7 && l < 0.95) {
    l += 0.02
    dark = shade(l)
  }
  return { light, dark }
}

/** Sixteen shades from near black to near white through both accent shades, as the control kit takes them. */
export function brandRamp(pair: AccentPair): BrandVariants {
  const light = OKLCH.fromRGB(parseHex(pair.light))
  const dark = OKLCH.fromRGB(parseHex(pair.dark))
  const anchors = [
    [0, 0.16],
    [7, light.l],
    [9, dark.l],
    [15, 0.97],
  ] as const
  const shades = Array.from({ length: 16 }, (_, i) => {
    const l = between(anchors, i)
    return [(i + 1) * 10, shown(tapered(i <= 7 ? light : dark, l))]
  })
  // The kit paints most with these two steps.
  return { ...Object.fromEntries(shades), 80: pair.light, 100: pair.dark }
}

function between(anchors: readonly (readonly [number, number])[], at: number): number {
  const end = anchors.findIndex(([index]) => index >= at && index > 0)
  const [from, low] = anchors[end - 1]!
  const [to, high] = anchors[end]!
  return low + ((high - low) * (at - from)) / (to - from)
}

/** The colour at another lightness, paler the further that is from the middle. */
function tapered(colour: OKLCH, l: number): OKLCH {
  return { ...colour, l, c: colour.c * (1 - 0.65 * Math.min(1, Math.abs(l - 0.6) / 0.5)) }
}

/** A colour as strong as the screen can show it. */
function shown(colour: OKLCH): string {
  return toHex(OKLCH.rgb(OKLCH.gamutMapped(colour)))
}
