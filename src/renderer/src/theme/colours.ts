import { RGB } from '../../../core/theme/RGB'

/** Reads "#RRGGBB", "#RGB" and the same without "#"; what isn't a colour is black. */
export function parseHex(text: string): RGB {
  const digits = text.trim().replace(/^#/, '')
  const short = digits.length === 3 || digits.length === 4
  const six = short ? digits.slice(0, 3).replace(/./gs, '$&$&') : digits.slice(0, 6).padEnd(6, '0')
  return RGB.fromHex(Number.parseInt(/^[\da-f]*/i.exec(six)![0] || '0', 16))
}

/** "#rrggbb". */
export function toHex(colour: RGB): string {
  return RGB.hexString(colour).toLowerCase()
}

/** The contrast ratio of WCAG 2: 1 for equal colours, 21 for black on white. */
export function contrast(a: string, b: string): number {
  return RGB.contrastRatio(parseHex(a), parseHex(b))
}

/** White or black, whichever reads better on the fill. */
export function textOn(fill: string): '#FFFFFF' | '#000000' {
  return contrast('#FFFFFF', fill) >= contrast('#000000', fill) ? '#FFFFFF' : '#000000'
}
