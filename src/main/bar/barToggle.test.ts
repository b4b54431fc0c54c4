/*
 * Runs the toggle's decision as a table: the answer, the mode and three flags go in, and the plan
 * is joined into one string, so that a row states its whole outcome.
 */
import { expect, test } from 'vitest'
import { barToggle } from './barToggle'

// The second row is on screen but only as an offer, which counts as no bar, so it peeks where the
// first row lets go.
test.each([
  // The controller's answer, the mode, on screen, full screen over, offering: to the controller, to the gate.
  ['hide', 'moments', true, true, false, 'none letGo hide'],
  ['hide', 'always', true, true, true, 'none peek show'],
  ['turnOn', 'moments', false, true, false, 'turnOn peek show'],
  ['show', 'always', false, false, false, 'show none show'],
  ['hide', 'always', true, false, false, 'hide none hide'],
  ['nothing', 'always', false, true, false, 'none none hide disabled'],
  ['turnOn', 'moments', false, false, false, 'turnOn keep show'],
  ['hide', 'moments', true, false, false, 'none letGo hide'],
  ['hide', 'moments', false, false, false, 'none keep show'],
  ['nothing', 'moments', false, false, false, 'none none show disabled'],
] as const)(
  'the toggle: %s with "%s", %s %s %s',
  (answer, mode, onScreen, fullScreenOver, offering, expected) => {
    const { core, gate, label, enabled } = barToggle(answer, mode, onScreen, fullScreenOver, offering)
    expect(`${core} ${gate} ${label}${enabled ? '' : ' disabled'}`).toBe(expected)
  },
)
