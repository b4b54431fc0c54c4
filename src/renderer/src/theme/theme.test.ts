/*
 * Checks that colour text is read leniently, that both accent shades keep enough contrast for
 * their text, and that the default pair comes through the ramp into the dark theme unchanged.
 */
import { expect, test } from 'vitest'
import { OKLCH } from '../../../core/theme/OKLCH'
import { accentShades, brandRamp } from './accent'
import { contrast, parseHex, textOn, toHex } from './colours'
import { buildThemes } from './themes'

// "#12" is padded on the right to 120000, and eight digits lose their last two. "zz" has no
// leading hex digits, so it falls back to 0.
test.each([
  ['#abc', '#aabbcc'],
  ['#abcd', '#aabbcc'],
  [' abc ', '#aabbcc'],
  ['', '#000000'],
  ['zz', '#000000'],
  ['#12', '#120000'],
  ['#0078D4FF', '#0078d4'],
])('%j is read as %s', (text, colour) => {
  expect(toHex(parseHex(text))).toBe(colour)
})

test.each(['#0078D4', '#FFB900', '#FFFFFF', '#000000', '#E81123', '#107C10'])(
  'text reads on both shades of %s',
  (accent) => {
    const { light, dark } = accentShades(accent)
    expect(contrast(light, '#FFFFFF')).toBeGreaterThanOrEqual(4.5)
    expect(contrast(dark, '#000000')).toBeGreaterThanOrEqual(7)
  },
)

test('without an accent the default pair colours the kit', () => {
  const pair = accentShades()
  expect([textOn(pair.light), textOn(pair.dark)]).toEqual(['#FFFFFF', '#000000'])
  const ramp = brandRamp(pair)
  expect(ramp).toMatchObject({ 80: '#005FB8', 100: '#60CDFF' })
  // Integer keys are listed in ascending order, so these run from step 10 to step 160.
  const lightness = Object.values(ramp).map((shade) => OKLCH.fromRGB(parseHex(shade)).l)
  expect(lightness).toEqual([...lightness].sort((a, b) => a - b))
  expect(buildThemes(pair).dark).toMatchObject({
    colorBrandBackground: '#60CDFF',
    colorNeutralForegroundOnBrand: '#000000',
    colorBrandBackgroundPressed: ramp[90],
  })
})
