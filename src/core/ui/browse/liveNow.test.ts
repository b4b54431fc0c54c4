/*
 * Checks how long a live answer may be shown, what a failed one does to it, and which matches make
 * up the Live now rows and in what order. The feed tests load an answer at a given time, fold it
 * into the held state with `taking`, and ask `visibleLive` what may be seen at a later time. Time
 * is passed in throughout, so no test waits or depends on the clock. The row tests call the
 * sorting and labelling directly with made-up matches.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../../testing/match'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import { APIError } from '../../networking/APIError'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { AppState } from '../../snapshot/AppState'
import { MINUTE, SECOND } from '../../time/iso'
import { BrowseDiscover } from './BrowseDiscover'
import { BrowseLiveModel } from './BrowseLiveModel'
import { FootballFame } from './popular/FootballFame'

const registry = new RendererRegistry()
const ids = (matches: readonly Event[]) => matches.map(({ id }) => id)

describe('Browse’s live feed', () => {
  const noon = Date.UTC(2026, 9, 17, 12)
  const playing = match('football', 'live')
  const read = (now: number, live: () => Event[]) => {
    // `live` is called inside the async function, so an error that it throws arrives as a rejected
    // promise, just as a failed request would.
    const answer = async () => ({ data: live(), updatedAt: now, stale: false, sources: [], artwork: [] })
    return BrowseLiveModel.load({ live: answer }, new AppState(), now)
  }

  it('shows nothing old as live after the list was covered for long', async () => {
    const held = BrowseLiveModel.taking(BrowseLiveModel.nothing, await read(noon, () => [playing]))
    const shown = (now: number, isOffline = false) => ids(BrowseLiveModel.visibleLive(held, now, isOffline))
    // An answer is good for less than 150 seconds: at 149 it still shows, at 150 it is gone. Being
    // offline hides it at once, whatever its age.
    expect(shown(noon + 149 * SECOND)).toEqual([playing.id])
    expect(shown(noon + 149 * SECOND, true)).toEqual([])
    expect(shown(noon + 150 * SECOND)).toEqual([])

    const uncovered = noon + 50 * MINUTE
    // The old match must not flash up before the next answer has arrived.
    expect(shown(uncovered)).toEqual([])
    const next = match('football', 'live', { id: 'fb:m:2' })
    const fresh = BrowseLiveModel.taking(held, await read(uncovered, () => [next]))
    expect(ids(BrowseLiveModel.visibleLive(fresh, uncovered, false))).toEqual(['fb:m:2'])
  })

  it('shows nothing after a failure, until the next good answer', async () => {
    const held = await read(noon, () => [playing])
    const failure = await read(noon + MINUTE, () => {
      throw APIError.invalidResponse
    })
    expect(failure).toEqual({ events: [], isStale: false, error: 'Invalid server response' })
    const failed = BrowseLiveModel.taking(held, failure)
    // One minute is well within the time that an answer lasts, so it is the failure and not the
    // age that empties the list.
    expect(BrowseLiveModel.visibleLive(failed, noon + MINUTE, false)).toEqual([])
    expect(BrowseLiveModel.taking(failed, held)).toBe(held)
  })
})

describe('the Live now rows', () => {
  // With no catalogue there are no tiers, and football's fame rests on the ids alone.
  const live = (matches: Event[], sport: Sport, follows = FollowsState.make()) =>
    BrowseDiscover.live(matches, sport, follows, BrowseDiscover.tiers([]), [], () => FootballFame.make([]))

  it('are a sport’s matches in play with known sides, the followed first, then the famous', () => {
    const at = (id: string, competitionId: string, changes: Parameters<typeof match>[2] = {}) =>
      match('football', 'live', { id, competitionId, ...changes })
    // Given in nearly the reverse of the expected order, so that sorting has to do the work.
    const matches = [
      at('9', 'fb:lg:7777'),
      at('10', 'fb:lg:7777'),
      at('early', 'fb:lg:7777', { startTime: 0 }),
      at('championship', 'fb:lg:40'),
      at('undecided', 'fb:lg:39', { away: undefined }),
      at('la-liga', 'fb:lg:140', { status: { phase: 'break' } }),
      at('premier', 'fb:lg:39'),
      at('followed', 'fb:lg:7777', { home: { id: 'fb:tm:8', name: 'Eastwick' } }),
      match('football', 'finished', { id: 'over' }),
      match('tennis', 'live'),
    ]
    const team = { id: 'fb:tm:8', name: 'Eastwick', sport: 'football' as const, alertKinds: new Set<never>() }
    const follows = FollowsState.make({ teams: [FollowedTeam.make(team)] })
    const rows = live(matches, 'football', follows)
    // A break in play still counts as live, while the match without an away side, the finished one
    // and the tennis one are dropped. The last three are equally famous, so the earlier start goes
    // first, and then "10" precedes "9" because ids compare as text.
    expect(ids(rows)).toEqual(['followed', 'premier', 'la-liga', 'championship', 'early', '10', '9'])
  })

  it('need no sides in Formula 1', () => {
    const session = match('formula-1', 'live')
    expect(live([session], 'formula-1')).toEqual([session])
  })

  // Up to three matches need no button. Expanding shows at most 30, so with 31 the button promises
  // the top 30 and one match stays out of reach.
  it.each([
    [3, true, undefined, 3],
    [4, false, 'Show all 4 live', 3],
    [30, true, 'Show fewer', 30],
    [31, false, 'Show top 30 of 31 live', 3],
    [31, true, 'Show fewer', 30],
  ])('of %i matches, expanded: %s, come with the button %j', (total, isExpanded, title, shown) => {
    const rows = Array.from({ length: total }, () => match())
    expect(BrowseDiscover.liveToggle(total, isExpanded)?.title).toBe(title)
    expect(BrowseDiscover.shownLive(rows, isExpanded)).toHaveLength(shown)
  })

  it('say "Live" once', () => {
    const playing = match('football', 'live', { score: { home: 2, away: 1 }, status: { clock: "63'" } })
    const label = (hidesScores: boolean) =>
      BrowseDiscover.liveRowLabel(playing, registry.football, 'UTC', kickOff, hidesScores)
    expect(label(false)).toBe('Live, Football, Northgate 2, Southport 1, 63 minutes, First League')
    // Hiding the score hides the clock too, and "Live" moves behind the sides.
    expect(label(true)).toBe('Football, Northgate v Southport, Live, First League')
  })
})
