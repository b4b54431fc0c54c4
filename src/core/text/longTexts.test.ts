import { expect, it } from 'vitest'
import { parseDouble } from '../base/numbers'
import { CricketScore } from '../renderers/CricketScore'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { TennisScore } from '../renderers/TennisScore'
import { trimSeparators, trimSpaces } from './trims'

const long = (character: string) => character.repeat(150_000)

// Where the time grows with the square of the text, each of these takes ten seconds.
it.each<[string, () => unknown, unknown]>([
  ['blanks inside a name', () => trimSpaces(`\ta${long(' ')}a `), `a${long(' ')}a`],
  ['blanks inside a message', () => trimSeparators(`\na${long(' ')}a\n`), `a${long(' ')}a`],
  ['a text of blanks', () => trimSpaces(long(' ')), ''],
  [
    'brackets in a set',
    () =>
      TennisScore.tiebreakLoserPoints({
        index: 1,
        label: '1',
        status: 'finished',
        home: 6,
        away: 7,
        text: { home: long('(') },
      }),
    undefined,
  ],
  ['digits in an innings', () => CricketScore.spoken(long('1')), long('1')],
  ['zeros in a session', () => Formula1Renderer.sessionName(`FP${long('0')}x`), `FP${long('0')}x`],
  ['digits in a clock', () => parseDouble(`${long('1')}x`), undefined],
])('reads %s in time', (_, read, expected) => {
  // Not by the clock, which a busy machine lets run on.
  const before = process.cpuUsage()
  expect(read() === expected).toBe(true)
  expect(process.cpuUsage(before).user).toBeLessThan(1_000_000)
})
