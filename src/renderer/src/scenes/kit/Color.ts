import type { RGB } from '../../../../core/theme/RGB'
import { fraction } from './fraction'

/** A colour in encoded sRGB with its opacity, each channel from 0 to 1. */
export class Color {
  static readonly black = new Color(0, 0, 0)
  static readonly white = new Color(1, 1, 1)
  static readonly clear = new Color(0, 0, 0, 0)

  constructor(
    readonly r: number,
    readonly g: number,
    readonly b: number,
    readonly a = 1,
  ) {}

  /** The same colour at a fraction of its opacity. */
  opacity(amount: number): Color {
    return new Color(this.r, this.g, this.b, fraction(this.a * amount))
  }

  /** What a fraction of its opacity looks like on the bar's black. Shapes drawn in it may overlap. */
  dimmed(amount: number): Color {
    const left = fraction(amount)
    return new Color(this.r * left, this.g * left, this.b * left, this.a)
  }

  get css(): string {
    return `rgba(${this.channels}, ${fraction(this.a)})`
  }

  /** The colour without its opacity. */
  get opaqueCss(): string {
    return `rgb(${this.channels})`
  }

  /** Written once: a scene fills many shapes in one colour. */
  private get channels(): string {
    this.written ??= `${byte(this.r)}, ${byte(this.g)}, ${byte(this.b)}`
    return this.written
  }
  private written?: string
}

/** A colour of the theme or of a team, as scenes draw in it. */
export function color(rgb: RGB, opacity = 1): Color {
  return new Color(rgb.r, rgb.g, rgb.b, fraction(opacity))
}

/** A team's colour if it has one: `colorOf(homeColour) ?? color(Theme.fg)`. */
export function colorOf(rgb: RGB | undefined): Color | undefined {
  return rgb && color(rgb)
}

function byte(channel: number): number {
  return Math.round(fraction(channel) * 255)
}
