/*
 * Builds ledgers by sending small moments through the real `accept` and then looks at both the
 * answers and the raw lists. Each case spells out just the fields it is about, since `moment`
 * fills in the rest with one handball match and one kind. The order of the calls matters
 * throughout: the lists are oldest first, so whatever was accepted first is what leaves or what an
 * incident points to.
 */
import { describe, expect, it } from 'vitest'
import type { Score } from '../model/Event'
import type { Sport } from '../model/Sport'
import type { MomentKind } from './MomentKind'
import { MomentLedger } from './MomentLedger'
import { SportsMoment } from './SportsMoment'
import type { ScoreTrail } from './sports/ScoreTrail'

interface Fields {
  id: string
  eventId?: string
  sport?: Sport
  kind?: MomentKind
  incidentId?: string
  aliases?: string[]
  scoreAfter?: Score
}

/**
 * `accept` reads neither the evidence nor the context, so those can stay the same for all cases.
 */
const moment = ({ eventId = 'hb:m:1', sport = 'handball', kind = 'lead_change', ...fields }: Fields) =>
  SportsMoment.make({
    ...fields,
    eventId,
    key: { sport, kind },
    evidence: 'snapshotDelta',
    observedAt: 1000,
    context: { homeName: 'A', awayName: 'B', homeCode: 'A', awayCode: 'B', competitionLine: 'C', score: {} },
  })
const trail = (seenAt: number): ScoreTrail => ({ at: {}, runGoals: 0, runPlayed: false, seenAt })
/**
 * The answers of `accept` are dropped here, so a repeated id would go unnoticed and leave the
 * ledger shorter than the arguments suggest.
 */
const ledgerOf = (...moments: Fields[]) => {
  const ledger = MomentLedger.make()
  for (const fields of moments) MomentLedger.accept(ledger, moment(fields))
  return ledger
}

describe('a moment is accepted once', () => {
  it('by its id and by every alias', () => {
    const ledger = MomentLedger.make()
    const answers = [
      { id: 'm', aliases: ['a', 'a', 'm'], scoreAfter: { home: 1, away: 0 } },
      { id: 'm' },
      { id: 'new', aliases: ['a'] },
    ].map((fields) => MomentLedger.accept(ledger, moment(fields)))
    expect(answers).toEqual([true, false, false])
    // The alias `a` comes twice and `m` names itself, yet each id is listed once, because every
    // alias is checked against the ids just added.
    expect(ledger.accepted.map(({ id }) => id)).toEqual(['m', 'a'])
    // Counts go up per accepted moment, not per id, so the alias adds nothing.
    expect(MomentLedger.occurrences(ledger, 'hb:m:1', 'lead_change')).toBe(1)
    expect(ledger.history).toEqual([
      {
        id: 'm',
        eventKey: 'handball.lead_change',
        eventId: 'hb:m:1',
        kind: 'lead_change',
        observedAt: 1000,
        scoreAfter: { home: 1, away: 0 },
      },
    ])
  })

  it('and keeps the incident it was first read from, also under a later id', () => {
    const ledger = ledgerOf({ id: 'm', incidentId: 'i' }, { id: 'n', incidentId: 'i' })
    MomentLedger.addAlias(ledger, { momentId: 'm', aliasMomentId: 'm2', incidentId: 'i2' })
    MomentLedger.addAlias(ledger, { momentId: 'gone', aliasMomentId: 'm3', incidentId: 'i3' })
    // `i2` leads to `m` and not to the alias `m2`, since an alias entry carries the moment it
    // stands for. `gone` was never accepted, so its alias and `i3` are ignored.
    expect(['i', 'i2', 'i3'].map((id) => MomentLedger.acceptedId(ledger, id))).toEqual(['m', 'm', undefined])
    expect(ledger.accepted).toEqual([
      { id: 'm', eventId: 'hb:m:1', incidentId: 'i' },
      { id: 'n', eventId: 'hb:m:1' },
      { id: 'm2', eventId: 'hb:m:1', incidentId: 'i2', momentId: 'm' },
    ])
  })
})

describe('what is oldest leaves', () => {
  it('with the counts of a match once nothing of it is left', () => {
    const ledger = ledgerOf({ id: 'x', eventId: 'hb:m:9', incidentId: 'i' }, { id: 'first' })
    // 2 + 1998 entries fill the capacity of 2000 exactly, so `x` is still there. The two after the
    // check push out `x` and `first`.
    for (let i = 0; i < 1998; i++) MomentLedger.accept(ledger, moment({ id: `m${i}` }))
    expect(MomentLedger.isAccepted(ledger, 'x')).toBe(true)
    for (const id of ['y', 'z']) MomentLedger.accept(ledger, moment({ id }))
    expect(['x', 'first', 'm0'].map((id) => MomentLedger.isAccepted(ledger, id))).toEqual([
      false,
      false,
      true,
    ])
    expect(MomentLedger.acceptedId(ledger, 'i')).toBeUndefined()
    // `first` has left, but its match has other entries, so the count keeps all 1 + 1998 + 2
    // moments. The only entry of `hb:m:9` is gone and its count with it.
    expect(ledger.occurrenceCounts).toEqual({ 'hb:m:1|lead_change': 2001 })
    expect(ledger.history).toHaveLength(500)
  })

  it('among the presentations and among the trails', () => {
    const ledger = MomentLedger.make()
    for (let i = 0; i <= 500; i++) MomentLedger.markStarted(ledger, `p${i % 501}`)
    expect([ledger.started.length, ledger.startedIds.has('p0')]).toEqual([500, false])
    // 65 trails are one too many. The first two share the lowest `seenAt`, so the smaller id,
    // `hb:m:8`, goes although it was set after `hb:m:9`.
    for (let i = 0; i < 65; i++) MomentLedger.setTrail(ledger, trail(i < 2 ? 5 : 10 + i), `hb:m:${9 - i}`)
    expect(MomentLedger.trail(ledger, 'hb:m:8')).toBeUndefined()
    expect(MomentLedger.trail(ledger, 'hb:m:9')).toEqual(trail(5))
  })
})

// History is read newest first. In the first case `b` says away, but `a` has no incident and so
// decides.
it.each<[string, Fields[], string | undefined]>([
  [
    'the score goes before a later play',
    [
      { id: 'a', scoreAfter: { home: 2, away: 1 } },
      { id: 'b', incidentId: 'i', scoreAfter: { home: 1, away: 2 } },
    ],
    'home',
  ],
  [
    'a tie tells nothing',
    [
      { id: 'a', incidentId: 'i', scoreAfter: { home: 1, away: 2 } },
      { id: 'b', incidentId: 'j', scoreAfter: { home: 2, away: 2 } },
    ],
    'away',
  ],
  [
    'nobody led',
    [
      { id: 'a', scoreAfter: { home: 1, away: 1 } },
      { id: 'b', eventId: 'hb:m:2', scoreAfter: { home: 1, away: 0 } },
    ],
    undefined,
  ],
])('who led last: %s', (_, moments, leader) => {
  expect(MomentLedger.lastLeader(ledgerOf(...moments), 'hb:m:1')).toBe(leader)
})

it('football is forgotten, the rest stays and reads back the same', () => {
  const football: Fields = {
    id: 'fb:m:1:goal:i',
    eventId: 'fb:m:1',
    sport: 'football',
    kind: 'goal',
    incidentId: 'i',
  }
  const ledger = ledgerOf(football, { id: 'hb:m:1:x', incidentId: 'j' })
  MomentLedger.markStarted(ledger, 'fb:m:1:goal:i')
  MomentLedger.setTrail(ledger, trail(1), 'hb:m:1')
  MomentLedger.dropFootball(ledger)

  const kept = ledgerOf({ id: 'hb:m:1:x', incidentId: 'j' })
  MomentLedger.setTrail(kept, trail(1), 'hb:m:1')
  // Equality also covers the id sets and the incident map, so dropping must rebuild those too, not
  // just filter the lists.
  expect(ledger).toEqual(kept)
  const written = MomentLedger.encode(ledger) as Record<string, unknown>
  expect(Object.keys(written)).toEqual(['accepted', 'history', 'occurrenceCounts', 'started', 'trails'])
  expect(MomentLedger.decode(written)).toEqual(kept)
  // One unreadable record fails the whole ledger, while absent lists take their defaults.
  expect(MomentLedger.decode({ ...written, history: [{ ...kept.history[0], kind: 'Goal' }] })).toBeUndefined()
  expect(MomentLedger.decode({})).toEqual(MomentLedger.make())
})
