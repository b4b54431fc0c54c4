/*
 * Checks that a competition's page drops the sides whose mere presence would tell a hidden result.
 * Ties are built from short ids, put on a page, passed through `withoutHiddenWinners` and read
 * back as short names, so a "?" in an expected list is an open or held-back side. The tests go
 * from a full bracket, to a known match outside the bracket, to a page with no bracket.
 */
import { expect, test } from 'vitest'
import { match, side } from '../../testing/match'
import type { CompetitionDetail } from '../model/CompetitionDetail'
import type { Event, Phase } from '../model/Event'
import { DAY } from '../time/iso'
import { withoutHiddenWinners } from './withoutHiddenWinners'

/** "A-B" on a day of October; "A-?" while the opponent is open. */
function tie(id: string, day: number, phase: Phase = 'scheduled', more: Partial<Event> = {}): Event {
  // Only the first character of each half names the side, so a second leg can have an id of its
  // own: "B-A2" is B at home to A.
  const [home, away] = id.split('-').map((name) => (name[0] === '?' ? undefined : side(name[0]!, name[0]!)))
  return match('football', phase, { id, home, away, startTime: Date.UTC(2026, 9, day), ...more })
}

const quarterFinals = [tie('A-B', 1, 'finished'), tie('C-D', 1, 'finished'), tie('B-A2', 8, 'finished')]
const semiFinals = [tie('A-C', 15, 'finished', { winnerSide: 'home' }), tie('E-?', 15)]
const final = tie('C-E', 22)

const page = (detail: Partial<CompetitionDetail>) =>
  ({
    competition: { id: 'fb:lg:1' },
    bracket: [],
    recent: [],
    upcoming: [],
    ...detail,
  }) as unknown as CompetitionDetail
/**
 * The final stands in the bracket and among the upcoming matches, so both copies have to be masked
 * alike.
 */
const cup = page({
  bracket: [quarterFinals, semiFinals, [final]].map((events, round) => ({ name: `${round}`, events })),
  upcoming: [final],
})
const named = ({ home, away }: Event) => `${home?.name ?? '?'}-${away?.name ?? '?'}`

// With C-D of round 0 hidden, C goes from round 1 and from round 2. With A-B hidden, B-A stays
// whole, because both legs are in round 0. Once A-C is watched, it has already shown that C got
// through, so C stays.
test.each<[string, { hidden?: string[]; watched?: string[] }, string[]]>([
  ['nothing is held back while all is shown', {}, ['A-B', 'C-D', 'B-A', 'A-C', 'E-?', 'C-E']],
  ['only the winner of the hidden tie', { hidden: ['A-B'] }, ['A-B', 'C-D', 'B-A', '?-C', 'E-?', 'C-E']],
  ['of each hidden tie', { hidden: ['A-B', 'C-D'] }, ['A-B', 'C-D', 'B-A', '?-?', 'E-?', '?-E']],
  ['in every later round', { hidden: ['C-D'] }, ['A-B', 'C-D', 'B-A', 'A-?', 'E-?', '?-E']],
  ['the finalist after a hidden semi-final', { hidden: ['A-C'] }, ['A-B', 'C-D', 'B-A', 'A-C', 'E-?', '?-E']],
  [
    'not after a later match of theirs was watched',
    { hidden: ['C-D'], watched: ['A-C'] },
    ['A-B', 'C-D', 'B-A', 'A-C', 'E-?', 'C-E'],
  ],
])('who is in the next round has won: %s', (_, { hidden = [], watched = [] }, expected) => {
  // Only the keys of `watched` count, so 0 marks a match as well as any other value.
  const shown = withoutHiddenWinners(cup, {
    hides: ({ id }) => hidden.includes(id),
    watched: Object.fromEntries(watched.map((id) => [id, 0])),
    known: [],
  })
  expect(shown.bracket.flatMap(({ events }) => events).map(named)).toEqual(expected)
  expect(shown.upcoming.map(named)).toEqual([expected.at(-1)])
  // Without a side there is no winner either: only a bye has one.
  const semiFinal = shown.bracket[1]!.events[0]!
  expect(semiFinal.winnerSide).toBe(semiFinal.home && semiFinal.away && 'home')
})

test('a hidden match of the groups holds back who came out of them', () => {
  const knockout = page({ bracket: [{ name: 'Semi-finals', events: [tie('A-C', 8)] }] })
  const shown = (more: Partial<Event> = {}) => {
    const known = [tie('A-B', 1, 'finished', more)]
    return withoutHiddenWinners(knockout, { hides: () => true, watched: {}, known }).bracket[0]!.events
  }
  // A-B is in no round here, so the semi-final follows it by start time, day 8 after day 1. A
  // match of another season leads nowhere in this one.
  expect(shown().map(named)).toEqual(['?-C'])
  expect(shown({ seasonId: 'last' }).map(named)).toEqual(['A-C'])
})

test('without a bracket, only a match that had to be reached tells who got there', () => {
  const hidden = tie('A-B', 1, 'finished')
  const upcoming = [
    tie('A-C', 8),
    tie('A-?', 8),
    tie('D-A', 8, 'scheduled', { sidesDecidedAt: hidden.startTime + DAY }),
    tie('B-D', 8, 'scheduled', { previousMatchId: hidden.id }),
  ]
  const shown = (known: Event[], recent: Event[] = []) =>
    withoutHiddenWinners(page({ upcoming, recent }), { hides: () => true, watched: {}, known }).upcoming.map(
      named,
    )
  // A-C names both sides and nothing links it to A-B, so it may be an ordinary fixture and keeps
  // A. The others each lose the side that played in A-B: one has an open opponent, one had its
  // sides decided a day after A-B began, and one names A-B as its previous match.
  expect(shown([hidden])).toEqual(['A-C', '?-?', 'D-?', '?-D'])
  expect(shown([], [hidden])).toEqual(shown([hidden]))
  expect(shown([{ ...hidden, competitionId: 'fb:lg:2' }])).toEqual(['A-C', 'A-?', 'D-A', 'B-D'])
})
