/*
 * Pins the colour arithmetic to known numbers: hexadecimal colours are read, measured, turned into
 * lightness, chroma and hue, and brought back. Edge cases cover clipping, fitting to the display
 * and the wrap of hues at 360 degrees.
 */
import { describe, expect, it } from 'vitest'
import { linearRGB, OKLCH } from './OKLCH'
import { RGB } from './RGB'

describe('RGB', () => {
  it('reads and writes hexadecimal colours', () => {
    expect(RGB.fromHex(0xffffff)).toEqual(RGB.white)
    // Bits above the lowest 24 are masked away, so the leading 0x12 has no effect.
    expect(RGB.fromHex(0x12e5383b)).toEqual(RGB.fromHex(0xe5383b))
    expect(RGB.hexString(RGB.fromHex(0xa39f97))).toBe('#A39F97')
    // 0.5 × 255 is 127.5, which rounds up to 128, or 80 in hexadecimal.
    expect(RGB.hexString({ r: 0.5, g: 0, b: 1 })).toBe('#8000FF')
  })

  it('measures contrast in either order', () => {
    const [black, grey] = [RGB.fromHex(0), RGB.fromHex(0xa39f97)]
    expect(RGB.contrastRatio(RGB.white, black)).toBeCloseTo(21, 10)
    expect(RGB.contrastRatio(black, RGB.white)).toBeCloseTo(21, 10)
    expect(RGB.contrastRatio(grey, black)).toBeCloseTo(7.96, 2)
    expect(RGB.contrastRatio(grey, grey)).toBe(1)
  })

  it('mixes without clamping and clips only what it encodes', () => {
    expect(RGB.mixed({ r: 0, g: 0.5, b: 1 }, { r: 1, g: 0.5, b: 0 }, 0.25)).toEqual({
      r: 0.25,
      g: 0.5,
      b: 0.75,
    })
    expect(RGB.mixed({ r: 0, g: 0, b: 0 }, RGB.white, 1.5).r).toBe(1.5)
    expect([RGB.gamma(1.2), RGB.gamma(-0.1)]).toEqual([1, 0])
  })
})

describe('OKLCH', () => {
  it.each([
    [0xe5383b, 0.6082, 0.209, 25.26],
    [0x001f5b, 0.2649, 0.1138, 260.91],
    [0xff0000, 0.628, 0.2577, 29.23],
  ])('sees %i as the eye does, and finds the way back', (hex, l, c, h) => {
    const value = OKLCH.fromRGB(RGB.fromHex(hex))
    expect(value.l).toBeCloseTo(l, 4)
    expect(value.c).toBeCloseTo(c, 4)
    expect(value.h).toBeCloseTo(h, 2)
    // Compared as hexadecimal text, since rounding to 8 bits absorbs the tiny floating-point error
    // of the round trip.
    expect(RGB.hexString(OKLCH.rgb(value))).toBe(RGB.hexString(RGB.fromHex(hex)))
  })

  it('takes greys for neutral', () => {
    const [white, grey] = [OKLCH.fromRGB(RGB.white), OKLCH.fromRGB(RGB.fromHex(0xaaaaaa))]
    expect(white.l).toBeCloseTo(1, 4)
    expect(grey.l).toBeCloseTo(0.738, 3)
    expect([white, grey].some(OKLCH.isChromatic)).toBe(false)
  })

  it('lowers the chroma alone to fit a colour into the display', () => {
    const bright = OKLCH.make(0.62, 0.3, 30)
    const mapped = OKLCH.gamutMapped(bright)
    expect([mapped.l, mapped.h]).toEqual([0.62, 30])
    expect(mapped.c).toBeCloseTo(0.2488, 4)
    expect(RGB.hexString(OKLCH.rgb(mapped))).toBe('#F91400')
    // Clipping alone gives pure red, whose hue is 29.23 in the table above, not the 30 asked for.
    expect(RGB.hexString(OKLCH.rgb(bright))).toBe('#FF0000')
    // The search returns a chroma that it found to fit, so a second pass hands back the very same
    // object.
    expect(OKLCH.gamutMapped(mapped)).toBe(mapped)
    expect(linearRGB(bright).some((channel) => channel < 0 || channel > 1)).toBe(true)
  })

  it('turns the short way round the circle of hues', () => {
    // -360 % 360 is -0, which `toEqual` tells apart from 0.
    expect([-30, 720, -360, 390].map(OKLCH.normalise)).toEqual([330, 0, 0, 30])
    expect(OKLCH.hueDistance(350, 10)).toBe(20)
    // Adding 360 to so small a negative number rounds to exactly 360, so the distance must still
    // wrap to 0.
    expect(OKLCH.hueDistance(-1e-20, 0)).toBe(0)
    const turns = [
      [350, 10],
      [10, 350],
      [0, 180],
      [180, 0],
      [-1e-20, 0],
    ] as const
    // Half a turn keeps its sign, as only deltas beyond 180 either way are wrapped: 10 - 350 =
    // -340 becomes 20.
    expect(turns.map(([from, to]) => OKLCH.signedHueDelta(from, to))).toEqual([20, -20, 180, -180, 0])
  })
})
