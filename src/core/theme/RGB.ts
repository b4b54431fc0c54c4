/** A colour in encoded sRGB, each channel from 0 to 1. Two colours are equal only when every channel is. */
export interface RGB {
  r: number
  g: number
  b: number
}

export const RGB = {
  white: { r: 1, g: 1, b: 1 } as RGB,

  /** The colour of a whole number 0xRRGGBB. */
  fromHex: (hex: number): RGB => ({
    r: ((hex >> 16) & 0xff) / 255,
    g: ((hex >> 8) & 0xff) / 255,
    b: (hex & 0xff) / 255,
  }),

  /** "#RRGGBB". */
  hexString: ({ r, g, b }: RGB): string =>
    `#${[r, g, b]
      .map((channel) =>
        Math.round(channel * 255)
          .toString(16)
          .padStart(2, '0'),
      )
      .join('')
      .toUpperCase()}`,

  equals: (one: RGB, other: RGB): boolean => one.r === other.r && one.g === other.g && one.b === other.b,

  /** The other colour laid over this one at an opacity, as a translucent fill shows on the display. */
  mixed: (colour: RGB, other: RGB, amount: number): RGB => ({
    r: colour.r + (other.r - colour.r) * amount,
    g: colour.g + (other.g - colour.g) * amount,
    b: colour.b + (other.b - colour.b) * amount,
  }),

  /** Relative luminance, 0 for black to 1 for white. */
  luminance: ({ r, g, b }: RGB): number =>
    0.2126 * RGB.linear(r) + 0.7152 * RGB.linear(g) + 0.0722 * RGB.linear(b),

  /** 1 for equal luminance to 21 for black and white, in either order. */
  contrastRatio(one: RGB, other: RGB): number {
    const [a, b] = [RGB.luminance(one), RGB.luminance(other)]
    return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05)
  },

  /** An encoded channel as linear light. */
  linear: (channel: number): number =>
    channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4,

  /** Linear light as an encoded channel, clipped to what a display shows. */
  gamma(channel: number): number {
    const encoded = channel <= 0.0031308 ? 12.92 * channel : 1.055 * channel ** (1 / 2.4) - 0.055
    return Math.min(1, Math.max(0, encoded))
  },
}
