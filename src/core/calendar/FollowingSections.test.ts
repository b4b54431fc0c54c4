/*
 * Puts followed matches through the sorting into live, next and recent rows, then asks when the
 * tab counts as empty, what a waiting follow offers, and when the source of esports data is
 * credited. The matches are made at offsets from one kick-off, so their order is known beforehand.
 * A local helper folds them into a single team page and cuts the three resulting lists down to
 * ids, which the expectations compare.
 */
import { describe, expect, it, test } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowsState } from '../follows/FollowsState'
import type { Event, Phase } from '../model/Event'
import { MINUTE } from '../time/iso'
import { FollowingSections } from './FollowingSections'

const copy = (id: string, phase: Phase, minutes = 0) =>
  match('football', phase, { id, startTime: kickOff + minutes * MINUTE })
const byId = (...matches: Event[]) => Object.fromEntries(matches.map((event) => [event.id, event]))
/**
 * Each match starts a minute after the one before, so a higher number in the id means a later
 * start.
 */
const many = (count: number, phase: Phase) =>
  Array.from({ length: count }, (_, i) => copy(`${phase} ${i}`, phase, i))

type Input = Partial<Parameters<typeof FollowingSections.make>[0]> & { next?: Event[]; last?: Event[] }

describe('the followed matches', () => {
  // The rest of the input is spread last, so a case can replace the followed teams set here as
  // well as add known or live matches.
  function sections({ next = [], last = [], ...input }: Input) {
    const made = FollowingSections.make({
      liveEvents: [],
      teamDetails: [{ next, last }],
      followedTeamIds: new Set(['fb:tm:1']),
      ...input,
    })
    const ids = (matches: Event[]) => matches.map(({ id }) => id)
    return { live: ids(made.live), next: ids(made.next), recent: ids(made.recent) }
  }

  it('stand in one list each, by their newest copy', () => {
    const last = [copy('a', 'finished')]
    // The live row claims the id first, so the finished copy on the page is kept out of recent.
    expect(sections({ last, liveEvents: [copy('a', 'live')] })).toEqual({ live: ['a'], next: [], recent: [] })
    const next = [copy('a', 'scheduled')]
    expect(sections({ next, liveEvents: [copy('a', 'finished')] }).recent).toEqual(['a'])
    // The known copy is further along and replaces the scheduled one, but live rows come from the
    // live answer alone, so the match stands in no list until that answer has it.
    expect(sections({ next, knownEvents: byId(copy('a', 'live')) })).toEqual({
      live: [],
      next: [],
      recent: [],
    })
    // Progress 0 of the scheduled copy is below 2 of the finished one, so the page's copy stays.
    expect(sections({ last, knownEvents: byId(copy('a', 'scheduled')) }).recent).toEqual(['a'])
  })

  it('are the ten soonest and the ten latest', () => {
    const { next, recent } = sections({ next: many(11, 'scheduled'), last: many(12, 'finished') })
    expect([next.length, next[0], next[9]]).toEqual([10, 'scheduled 0', 'scheduled 9'])
    // Recent runs backwards from the latest start, so of twelve matches numbers 1 and 0 fall off.
    expect([recent.length, recent[0], recent[9]]).toEqual([10, 'finished 11', 'finished 2'])
  })

  it('hold a match followed by itself from its known copy alone, and none that was filtered out', () => {
    // With no team followed, only the ids lead to matches. One without a known copy yields
    // nothing, and a cancelled one fits neither next nor recent.
    const input = {
      followedTeamIds: new Set<string>(),
      followedEventIds: new Set(['a', 'b', 'unknown']),
      knownEvents: byId(copy('a', 'postponed'), copy('b', 'cancelled')),
    }
    expect(sections(input)).toEqual({ live: [], next: ['a'], recent: [] })
    expect(sections({ ...input, keep: () => false }).next).toEqual([])
  })
})

test('the empty state is for who follows nothing at all', () => {
  // One entry but a notice of 2: the notice goes by its own stored count, not by the length of the
  // list.
  const waiting = FollowsState.decodeOrThrow({
    unmatched: [{ kind: 'player', oldId: 'x', name: 'Ines', sport: 'football' }],
    unmatchedNotice: 2,
  })
  const nothing = FollowsState.make()
  expect(FollowingSections.showsEmptyState(nothing, [], [])).toBe(true)
  // Follows that still wait to be matched count as follows here, so the tab keeps its blocks.
  expect(FollowingSections.showsEmptyState(waiting, [], [])).toBe(false)
  expect(FollowingSections.showsEmptyState(nothing, [{ event: match() }], [])).toBe(false)
  expect(FollowingSections.showsEmptyState(nothing, [], ['tennis'])).toBe(false)

  expect(FollowingSections.needsRefollow(nothing)).toBeUndefined()
  expect(FollowingSections.needsRefollow(waiting)).toEqual({
    entries: waiting.unmatched,
    notice: expect.stringContaining('2 could not be matched'),
  })
  const [entry] = waiting.unmatched
  expect(FollowingSections.refollowSearch(entry!)).toEqual({
    query: 'Ines',
    sport: 'football',
    scope: 'players',
  })
  // Player, football and generation 2 must all hold; each of the two cases below changes one of
  // them and gets the search back.
  expect(FollowingSections.refollowUnavailable(entry!, 2)).toBe(FollowingSections.playerRefollowUnavailable)
  expect(FollowingSections.refollowUnavailable(entry!, 1)).toBeUndefined()
  expect(FollowingSections.refollowUnavailable({ ...entry!, sport: 'tennis' }, 2)).toBeUndefined()
})

test('esports data is credited where it is shown or followed', () => {
  const moment = { kind: 'grandFinals', scope: 'dota-2', name: 'Dota 2' }
  const credits = (follows: object, shown: 'football' | 'esports') =>
    FollowingSections.creditsPandaScore(FollowsState.decodeOrThrow(follows), new Set([shown]))
  const league = { id: 'es:lg:1', name: 'Masters', sport: 'esports' }
  // A followed competition alone earns no credit, since only its rows on display count, whereas a
  // moment counts by its sport even when just football is shown.
  expect(credits({ competitions: [league] }, 'football')).toBe(false)
  expect(credits({ competitions: [league] }, 'esports')).toBe(true)
  expect(credits({ moments: [moment] }, 'football')).toBe(true)
})
