/*
 * Keeps whole diaries of the made-up season and compares the lines they write. Each run has its
 * own program and folder and starts at the same instant, so the expected lines can be exact.
 */
import { expect, it } from 'vitest'
import { keepDiary } from './Diary'

type Life = Parameters<typeof keepDiary>[0]

async function diaryOf(life: Life) {
  const lines: string[] = []
  const isKept = await keepDiary(life, (line) => lines.push(line))
  return { isKept, lines }
}

it('tells everything that reaches a person, and the same the next time', async () => {
  const wednesday: Life = { names: ['liverpool'], days: 0.7 }
  const { lines } = await diaryOf(wednesday)
  // The first line, which says who is followed, bears no time. Any other line that doesn't fit,
  // such as one dated Thursday, puts undefined into the set and fails the test.
  const kinds = lines.slice(1).map((line) => /^Wed 4 Nov {2}\d\d:\d\d {2}(\w+) +\S/.exec(line)?.[1])
  expect(new Set(kinds)).toEqual(new Set(['reminder', 'alert', 'bar', 'scene']))
  expect((await diaryOf(wednesday)).lines).toEqual(lines)
})

it('is silent while the laptop is closed, and sums up once it is open', async () => {
  // Days count from Sunday as 0, so 3 is Wednesday, and 19:00 is minute 1140.
  const wednesday = (hour: number) => [3, hour * 60] as const
  const { lines } = await diaryOf({ names: ['liverpool'], days: 0.7, away: [wednesday(19), wednesday(23)] })
  expect(lines).toEqual([
    'Follows Liverpool (Football)',
    'Wed 4 Nov  19:00  (the laptop is closed)',
    'Wed 4 Nov  23:00  (the laptop is opened)',
    expect.stringContaining('summary'),
  ])
})

it('knows everyone by the names that people type, and says whom nobody knows', async () => {
  // The misspelt name stands last because the diary ends at the first one that nobody bears.
  const names = ['spurs', 'england cricket', 'g2 rocket league', 'formula 1', 'kaito hayashi', 'livrpool']
  expect(await diaryOf({ names, days: 1 })).toEqual({
    isKept: false,
    lines: [
      'Follows Tottenham (Football)',
      'Follows England (Cricket)',
      'Follows G2 Esports (Rocket League)',
      'Follows Formula 1 (Formula 1)',
      'Follows Kaito Hayashi (Tennis)',
      'There is no team, competition or player called "livrpool".',
    ],
  })
})
