/*
 * Checks how cricket moments are derived from two snapshots of one match. The helper innings
 * builds a snapshot from short texts, and detect runs the detector on a pair of them; most
 * expectations compare the ids, which carry side, innings and place. The readers of innings texts
 * and the choice of the final kind are also called directly.
 */
import { expect, it } from 'vitest'
import { match } from '../../../testing/match'
import type { Event, Phase } from '../../model/Event'
import type { Side } from '../../model/Incident'
import type { Segment } from '../../model/Segment'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentLedger } from '../MomentLedger'
import { CricketMomentDetector } from './CricketMomentDetector'

/**
 * Each call gets a new ledger, so the outcome depends on the two snapshots alone.
 */
const detect = (previous: Event, current: Event) =>
  CricketMomentDetector.detect(previous, current, new RendererRegistry(), MomentLedger.make(), 1)

/** "live | Day 2" with the texts of each innings, "171/3 v 20/1". */
function innings(status: string, ...texts: string[]): Event {
  const [phase, periodLabel] = status.split(' | ') as [Phase, string?]
  const segments = texts.map((line, index): Segment => {
    // A text such as ' v 90/2' leaves an empty home part, which is then left out, as for a side
    // that hasn't batted.
    const [home, away] = line.split(' v ')
    return {
      index: index + 1,
      label: `${index + 1}`,
      status: index === texts.length - 1 ? 'live' : 'finished',
      text: { ...(home && { home }), ...(away && { away }) },
    }
  })
  return match('cricket', phase, { segments, status: { periodLabel } })
}

// The last column holds the ids without the match's prefix, in the order of detection. Wickets
// count from 0, so going from 171/3 to 171/5 gives places 3 and 4. A bare 205 after 198/9 means
// all out, which yields the tenth wicket, the 200 and the end of the innings in one tick.
it.each<[string, [Event, Event], string[]]>([
  [
    'two wickets',
    [innings('live', '171/3'), innings('live', '171/5')],
    ['wicket:cr:m:1|wicket|home|1|3', 'wicket:cr:m:1|wicket|home|1|4'],
  ],
  [
    'the newest three of five',
    [innings('live', '40/0'), innings('live', '52/5')],
    [2, 3, 4].map((order) => `wicket:cr:m:1|wicket|home|1|${order}`),
  ],
  [
    'all out',
    [innings('live', '198/9'), innings('live', '205')],
    ['wicket:cr:m:1|wicket|home|1|9', 'runs_milestone:home/1/200', 'innings_end:home/1'],
  ],
  ['declared', [innings('live', '336/8'), innings('live', '336/8d')], ['innings_end:home/1']],
  [
    'the highest hundred',
    [innings('live', '180/2'), innings('live', '320/2')],
    ['runs_milestone:home/1/300'],
  ],
  ['the other side bats', [innings('live', '150/6'), innings('live', '150/6 v 0/0')], ['innings_end:home/1']],
  ['a break', [innings('live', '150/6'), innings('break | Innings break', '150/6')], ['innings_end:home/1']],
  [
    'the end of a day',
    [innings('live | Day 2', '150/6', ' v 90/2'), innings('break | Stumps', '150/6', ' v 90/2')],
    ['stumps:Stumps|Day 2|2'],
  ],
  ['rain', [innings('live', '1/0'), innings('break | Delayed', '1/0')], ['interrupted#1']],
])('%s', (_, [previous, current], expected) =>
  expect(detect(previous, current).map(({ id }) => id)).toEqual(expected.map((tail) => `cr:m:1:${tail}`)),
)

it('a wicket is the same before and after the feed names the batter', () => {
  const named = innings('live', '10/1')
  const wicket = { type: 'wicket', minute: 0, period: 1 } as const
  // The away wicket is listed first and in the same period, so Rao is found only if the side is
  // filtered before the place is used.
  named.incidents = [
    { ...wicket, id: 'v', side: 'away', clock: '2.1', player: 'Moss' },
    { ...wicket, id: 'w', side: 'home', clock: '5.5', player: 'Rao', detail: 'lbw' },
  ]
  const before = innings('live', '10/0')
  const unnamed = innings('live', '10/1')
  const [moment] = detect(before, named)
  expect(moment?.id).toBe(detect(before, unnamed)[0]?.id)
  // The text stays at 10/1, so a name that arrives later isn't a second wicket.
  expect(detect(unnamed, named)).toEqual([])
  expect(moment).toMatchObject({
    incidentId: 'w',
    actorName: 'Rao',
    beneficiarySide: 'away',
    context: { minuteText: '5.5 ov', detailText: 'lbw' },
  })
})

it('innings texts that make no sense count for nothing', () => {
  const texts = ['171/3', ' 336/8d ', '205', '200/11', '–', '20/', '9223372036854775808', undefined]
  // Without a slash the side is all out, hence 10 for '205'. Eleven wickets, a missing count and a
  // number that is too large are refused.
  expect(texts.map(CricketMomentDetector.wickets)).toEqual([3, 8, 10, ...Array(5).fill(undefined)])
  expect(['171/3', 'x', '9223372036854775808/1'].map(CricketMomentDetector.runs)).toEqual([
    171,
    undefined,
    undefined,
  ])
})

// 'No result' outweighs a stated winner, and a stated winner outweighs a tie. The row with 'tiedé'
// shows that the word has to end there, accented letters included.
it.each<[string, Event['winnerSide'], string]>([
  ['No result', 'home', 'abandoned'],
  ['Match tied (Northgate won the super over)', 'home', 'result'],
  ['match drawn.', undefined, 'draw'],
  ['Match tied', undefined, 'tie'],
  ['Match tiedé', undefined, 'result'],
  ['', 'draw', 'draw'],
])('the report %j with the winner %s is a %s', (detail, winnerSide, kind) =>
  expect(
    CricketMomentDetector.finishKind(match('cricket', 'finished', { winnerSide, status: { detail } })),
  ).toBe(kind),
)

it('a correction of the result shows no score', () => {
  // Both snapshots are finished and only the winner differs, so the single moment is a correction.
  const won = (winnerSide: Side) => match('cricket', 'finished', { winnerSide })
  const [moment] = detect(won('home'), won('away'))
  expect(moment).toMatchObject({ side: 'away', supersedesMomentId: 'cr:m:1:result' })
  expect(moment).not.toHaveProperty('scoreAfter')
})
