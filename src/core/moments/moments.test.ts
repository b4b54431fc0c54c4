/*
 * Checks the pieces that the detectors of moments share: the order of priorities, the kinds that
 * each sport supports, names of keys, ids, contexts, copies and the schedule. Events come from the
 * match helper with a few fields overridden, and a test that needs a registry or a ledger makes
 * its own, so no state passes from one test to the next. The longest path is the last one: matches
 * go through ScheduleMoments.due, one moment is accepted into the ledger, and a second call shows
 * what the ledger then holds back.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { compareStrings, sameScore, suffix } from '../happenings/momentValues'
import { allSport } from '../model/Sport'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { MINUTE } from '../time/iso'
import { MomentContext } from './MomentContext'
import { MomentIdentity } from './MomentIdentity'
import { MomentKey } from './MomentKey'
import { allMomentKind, MomentKind } from './MomentKind'
import { MomentLedger } from './MomentLedger'
import { allMomentPriority, MomentPriority } from './MomentPriority'
import { ScheduleMoments } from './ScheduleMoments'
import { SportsMoment } from './SportsMoment'

describe('kinds of moment', () => {
  it('sort by how much they matter', () => {
    // Starts from the reversed list, because an already sorted one would pass even with a
    // comparator that returns 0 for each pair.
    expect([...allMomentPriority].reverse().sort(MomentPriority.compare)).toEqual(allMomentPriority)
  })

  it('each happen in some sport, and are listed for it in a list that the caller may change', () => {
    const supported = new Set(allSport.flatMap((sport) => MomentKind.supported(sport)))
    // A kind that is added without a sport to support it shows up by name in this list.
    expect(allMomentKind.filter((kind) => !supported.has(kind))).toEqual([])
    // The pop takes 'update' off the returned list. Were that list shared, the next call would end
    // in another kind.
    MomentKind.supported('cricket').pop()
    expect(MomentKind.supported('cricket').at(-1)).toBe('update')
  })

  // The rows pin the fallbacks. The variant 'assist' renames a football goal but is dropped for a
  // rugby try, and a basketball goal ends as the sport's update. In esports the title decides:
  // 'fifa' stays in the name, while a series result without a title becomes 'esports.update'.
  it.each<[MomentKey, string]>([
    [{ sport: 'football', kind: 'goal', variant: 'assist' }, 'football.assist'],
    [{ sport: 'football', kind: 'touchdown' }, 'football.touchdown'],
    [{ sport: 'basketball', kind: 'goal' }, 'basketball.update'],
    [{ sport: 'rugby', kind: 'try', variant: 'assist' }, 'rugby.try'],
    [{ sport: 'esports', kind: 'series_result', title: 'fifa' }, 'esports.fifa.series_result'],
    [{ sport: 'esports', kind: 'map_result', title: 'CS-GO' }, 'esports.update'],
    [{ sport: 'esports', kind: 'update', title: 'cs-go' }, 'esports.update'],
    [{ sport: 'esports', kind: 'series_result' }, 'esports.update'],
    [{ sport: 'formula-1', kind: 'correction' }, 'formula-1.update'],
  ])('%j goes by %s', (key, name) => expect(MomentKey.eventKey(key)).toBe(name))
})

it('a missing score is no 0, and texts sort alike in every locale', () => {
  // Zero is the edge case: a plain slice(-0) would return the whole list instead of nothing.
  expect([suffix([1, 2, 3], 0), suffix([1, 2, 3], 2)]).toEqual([[], [2, 3]])
  expect(['b', 'a', 'B'].sort(compareStrings)).toEqual(['B', 'a', 'b'])
  expect(sameScore({}, { home: 0 })).toBe(false)
})

// The missing away score is written as 0 here, although sameScore keeps a missing score and 0
// apart.
it('a score in an id has both sides', () =>
  expect(MomentIdentity.score('fb:1', 'correction', { home: 2 })).toBe('fb:1:correction:2-0'))

it('of a match without a running score only the result is shown', () => {
  const registry = new RendererRegistry()
  // Builds the same 1-1 draw each time, so that a difference between two contexts can come only
  // from the flag.
  const shown = (resultOnly: boolean) => {
    const score = { home: 1, away: 1 }
    const event = match('football', 'finished', {
      resultOnly,
      score,
      winnerSide: 'draw',
      round: 'Regular Season - 8',
    })
    return MomentContext.make(event, registry, '')
  }
  expect(shown(true)).toEqual({
    homeName: 'Northgate',
    awayName: 'Southport',
    homeCode: 'NOR',
    awayCode: 'SOU',
    competitionLine: 'First League, matchweek 8',
    score: {},
    minuteText: '',
    resultOnly: true,
    endedInDraw: true,
  })
  expect(shown(false)).toMatchObject({ score: { home: 1, away: 1 } })
  // toMatchObject ignores extra keys, so the absence of the flag needs a check of its own.
  expect(Object.keys(shown(false))).not.toContain('resultOnly')
})

it('a copy of a moment can be changed by itself', () => {
  // The side is given as undefined on purpose: the check with 'in' below proves that the key
  // itself is left out.
  const moment = SportsMoment.make({
    id: 'm',
    eventId: 'fb:m:1',
    key: { sport: 'football', kind: 'goal' },
    side: undefined,
    evidence: 'snapshotDelta',
    observedAt: 1,
    context: MomentContext.make(match(), new RendererRegistry()),
  })
  // Both changes below go into nested values, which a shallow copy would still share with the
  // first moment.
  const copy = SportsMoment.copy(moment)
  copy.key.variant = 'assist'
  copy.aliases.push('a')
  expect([moment.key, moment.aliases, 'side' in moment]).toEqual([
    { sport: 'football', kind: 'goal' },
    [],
    false,
  ])
  expect(SportsMoment.decode(SportsMoment.encode(moment))).toEqual(moment)
})

it('a match is announced once, when its confirmed or foreseen start is at most a quarter of an hour away', () => {
  const at = (id: string, startTime: number, more: Parameters<typeof match>[2] = {}) =>
    match('esports', 'scheduled', { ...more, id, startTime })
  // With this clock kickOff lies exactly on the limit and still counts, while kickOff + 1 is
  // already too late.
  const now = kickOff - 15 * MINUTE
  const estimated = (startTime: number) => ({
    estimate: { startTime, confidence: 'high', basis: 'predecessor', at: now } as const,
  })
  // An estimate outweighs the stated start: 'es:waits' is foreseen 45 minutes from now and drops
  // out, while 'es:nears' has a stated start in the past and comes in.
  const matches = [
    at('es:b', kickOff),
    at('es:a', kickOff),
    at('es:now', now),
    at('es:later', kickOff + 1),
    at('es:past', now - 1),
    at('es:tbd', kickOff, { status: { detail: 'Time TBD' } }),
    at('es:waits', kickOff, estimated(kickOff + 30 * MINUTE)),
    at('es:nears', now - 15 * MINUTE, estimated(kickOff)),
    at('es:told', kickOff),
  ]
  const ledger = MomentLedger.make()
  const due = (listed: typeof matches) => ScheduleMoments.due(listed, ledger, new RendererRegistry(), now)
  // Only 'es:told' is accepted here, which is why the next call leaves it out.
  for (const moment of due(matches.slice(-1))) MomentLedger.accept(ledger, moment)
  // The earliest start comes first, and equal starts go by id, so 'es:a' precedes 'es:b' although
  // it is listed after it.
  expect(due(matches).map(({ id }) => id)).toEqual(
    ['es:now', 'es:a', 'es:b', 'es:nears'].map((id) => `${id}:starting_soon`),
  )
  expect(due(matches)[0]?.key).toEqual({ sport: 'esports', title: 'counter-strike', kind: 'starting_soon' })
  const session = { stageName: 'Monaco Grand Prix', round: 'Qualifying', startTime: kickOff }
  const [moment] = due([match('formula-1', 'scheduled', session)])
  expect(moment?.context.competitionLine).toBe('First League')
})
