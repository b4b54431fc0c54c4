/*
 * Checks that opacities multiply and are then held between 0 and 1, and how channels are written
 * for style sheets.
 */
import { expect, test } from 'vitest'
import { Theme } from '../../../../core/theme/Theme'
import { Color, color, colorOf } from './Color'

test('an opacity is a fraction of the one before, kept between 0 and 1', () => {
  expect([1.7, -0.2, Number.NaN].map((opacity) => color(Theme.fg, opacity).a)).toEqual([1, 0, 0])
  expect(color(Theme.fg, 0.4).opacity(2).a).toBe(0.8)
  expect(color(Theme.fg, 0.6).opacity(2).a).toBe(1)
  expect(color(Theme.fg).opacity(Number.NaN).a).toBe(0)
  expect(colorOf(undefined)).toBeUndefined()
})

test('a colour as style sheets write it', () => {
  // 0.5 · 255 is 127.5, which rounds up to 128; the opacity stays a fraction.
  expect(new Color(1, 0.5, 0, 0.25).css).toBe('rgba(255, 128, 0, 0.25)')
  expect(new Color(1.2, -0.1, 0.5, 0.25).opaqueCss).toBe('rgb(255, 0, 128)')
})
