/*
 * Checks how new football moments are settled against each other and against what the ledger
 * already holds. Most tests go through `play`, which feeds successive copies of one match to
 * `MomentDetector` and records each result before the next copy, so an expectation depends on the
 * whole sequence and not just on the last two copies. One test calls `MomentReconciler` directly,
 * to hand it a pair of moments made in separate plays.
 */
import { describe, expect, it } from 'vitest'
import { incident } from '../../../testing/MatchStory'
import { match } from '../../../testing/match'
import type { Event } from '../../model/Event'
import type { Incident } from '../../model/Incident'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentDetector } from '../MomentDetector'
import { MomentLedger } from '../MomentLedger'
import type { SportsMoment } from '../SportsMoment'
import { MomentReconciler } from './MomentReconciler'

const registry = new RendererRegistry()
/**
 * Moe is the assister of the shared `goal`, which is what gives that goal its `assist` variant.
 */
const follows = { players: [{ id: 'Moe' }] }

function copy(home: number, away: number, ...incidents: Incident[]): Event {
  return match('football', 'live', { score: { home, away }, incidents })
}

/** Plays the copies one after the other; gives the last tick's moments and aliases, with their ledger. */
function play(...copies: Event[]) {
  // One ledger serves the whole play; with a new one per tick, no goal could be linked to what was
  // told before.
  const ledger = MomentLedger.make()
  // Stays as it is when there is just one copy, since the first copy is a starting point and tells
  // nothing.
  let last: ReturnType<typeof MomentDetector.detect> = { moments: [], aliases: [] }
  copies.slice(1).forEach((current, index) => {
    // `slice(1)` shifts the index by one, so `copies[index]` is the copy before `current`. The
    // index also serves as the time.
    last = MomentDetector.detect([copies[index]!], [current], follows, registry, ledger, index)
    for (const alias of last.aliases) MomentLedger.addAlias(ledger, alias)
    for (const moment of last.moments) MomentLedger.accept(ledger, moment)
  })
  return { ...last, ledger }
}
const kinds = (...copies: Event[]) => play(...copies).moments.map(({ key }) => key.kind)
const idOf = (kind: string, { id }: Incident) => `fb:m:1:${kind}:${id}`

const goal = incident('goal', 30, 'Lund', { assist: 'Moe', assistId: 'Moe' })

describe('a second booking', () => {
  const yellow = incident('yellow', 60, 'Berg')
  const red = incident('red', 60, 'Berg')

  it('takes in the yellow card of its minute', () => {
    // The red card comes first in the list and is still matched, since the search for the booking
    // runs over the moments of the tick regardless of order.
    const { moments, ledger } = play(copy(0, 0), copy(0, 0, red, yellow))
    expect(moments).toMatchObject([
      {
        id: idOf('second_yellow', red),
        key: { kind: 'second_yellow' },
        aliases: [idOf('yellow_card', yellow)],
      },
    ])
    expect(MomentLedger.isAccepted(ledger, idOf('yellow_card', yellow))).toBe(true)
  })

  // A yellow card is taken in once, so a second dismissal stays a `red_card`. Minute and added
  // time must both agree, and an unknown player matches nobody, not even another unknown one.
  it.each<[string, Incident[], string[]]>([
    ['one yellow card for two dismissals', [yellow, red, { ...red, id: 'x' }], ['second_yellow', 'red_card']],
    ['in added time', [yellow, { ...red, extra: 1 }], ['yellow_card', 'red_card']],
    ['of somebody else', [{ ...yellow, playerId: 'Dahl' }, red], ['yellow_card', 'red_card']],
    ['of nobody known', [yellow, red].map(({ playerId: _, ...row }) => row), ['yellow_card', 'red_card']],
  ])('but not %s', (_, rows, expected) => expect(kinds(copy(0, 0), copy(0, 0, ...rows))).toEqual(expected))
})

describe('a goal taken back', () => {
  const ruledOut = incident('var', 32, 'Lund', { subtype: 'goalCancelled' })
  const awayGoal = incident('goal', 28, 'Away', { side: 'away' })

  // The target is a withdrawn goal that the ledger has accepted, or else a goal earlier in the
  // same tick. Without either, the correction is still told but names no goal. In the last case
  // the away goal is one that the new score counts, so the fall of the home score can't take it
  // back.
  it.each<[string, Event[], string | undefined]>([
    ['withdrawn by a decision', [copy(0, 0), copy(1, 0, goal), copy(0, 0, ruledOut)], idOf('goal', goal)],
    ['by the score', [copy(0, 0), copy(1, 1, goal, awayGoal), copy(0, 1, awayGoal)], idOf('goal', goal)],
    ['told in the same tick', [copy(0, 0), copy(0, 0, awayGoal, goal, ruledOut)], idOf('goal', goal)],
    ['never told', [copy(1, 0), copy(0, 0, ruledOut)], undefined],
    ['of the other side only, which stands', [copy(1, 0), copy(0, 1, awayGoal)], undefined],
  ])('%s', (_, copies, target) => {
    const corrector = play(...copies).moments.find(({ certainty }) => certainty === 'corrected')
    expect([corrector !== undefined, corrector?.supersedesMomentId]).toEqual([true, target])
  })

  it('reaches those who follow its players, also after the end', () => {
    const finished = (event: Event): Event => ({ ...event, status: { phase: 'finished' } })
    const ticks = [copy(0, 0), copy(1, 0, goal), finished(copy(1, 0, goal)), finished(copy(0, 0))]
    // The correction already supersedes the full-time moment and keeps that link; from the
    // withdrawn goal it takes over just the players.
    expect(play(...ticks).moments).toMatchObject([
      { supersedesMomentId: 'fb:m:1:full_time', involvedPlayerIds: ['Lund', 'Moe'] },
    ])
  })
})

describe('a goal whose score was told before', () => {
  it('adds its details to that moment', () => {
    // The rise to 1-0 is told in the second copy. The goal row then arrives with the score
    // unchanged, so it adds to that update instead of being news.
    const { moments } = play(copy(0, 0), copy(1, 0), copy(1, 0, goal))
    expect(moments).toMatchObject([
      {
        isDetailUpdate: true,
        scorePending: false,
        supersedesMomentId: 'fb:m:1:score_update:1-0',
        key: { kind: 'goal', variant: 'assist' },
      },
    ])
  })

  it('has nothing to add to when nobody was told', () => {
    const [detail] = play(copy(1, 0), copy(1, 0, goal)).moments
    expect(detail?.isDetailUpdate).toBe(true)
    // The play starts at 1-0, so no score update was ever accepted. The key itself must be
    // missing, not merely undefined.
    expect(detail).not.toHaveProperty('supersedesMomentId')
  })

  it('may also be one more goal, ahead of its score', () => {
    const second = incident('goal', 31, 'Dahl')
    // The running tally reaches 2 while the score still says 1, which leaves the second goal
    // pending.
    expect(play(copy(0, 0), copy(1, 0, goal), copy(1, 0, goal, second)).moments).toMatchObject([
      { isDetailUpdate: false, scorePending: true },
    ])
  })
})

it('a score update gives way to the goal that explains it', () => {
  const before = copy(0, 0)
  const after = copy(2, 0, goal)
  const [update] = play(before, copy(2, 0)).moments
  // Starts from 1-0 so that the goal carries 2-0, the same score as the update. From 0-0 it would
  // stand at 1-0 and wouldn't explain the update.
  const [explained] = play(copy(1, 0), after).moments
  const ledger = MomentLedger.make()
  const settle = (...moments: SportsMoment[]) =>
    MomentReconciler.reconcile(moments, before, after, follows, ledger).moments.map(({ key }) => key.kind)
  expect(settle(explained!, update!)).toEqual(['goal'])
  // A goal that comes in already marked as a detail is a change of credit, not a new goal, so it
  // doesn't remove the score update.
  expect(settle({ ...explained!, isDetailUpdate: true }, update!)).toEqual(['goal', 'score_update'])
})

it('a corrected incident stays the moment that it was', () => {
  const corrected = { ...goal, id: 'new', minute: 31 }
  const { moments, aliases, ledger } = play(copy(0, 0), copy(1, 0, goal), copy(1, 0, corrected))
  // Same players under a new id and minute: no moment, just an alias, through which the ledger
  // leads the new id back to the first one. With another scorer there is no alias.
  expect([moments, aliases]).toEqual([
    [],
    [{ momentId: idOf('goal', goal), aliasMomentId: 'fb:m:1:goal:new', incidentId: 'new' }],
  ])
  expect(MomentLedger.acceptedId(ledger, 'new')).toBe(idOf('goal', goal))
  expect(play(copy(0, 0), copy(1, 0, goal), copy(1, 0, { ...corrected, playerId: 'Dahl' })).aliases).toEqual(
    [],
  )
})
