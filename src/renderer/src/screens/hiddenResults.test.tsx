// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { Season } from '../../../../service/season/Season'
import { SeasonClock } from '../../../../service/season/SeasonClock'
import { World } from '../../../../service/season/World'
import { FollowedEvent } from '../../../core/follows/FollowedEvent'
import { FollowsState } from '../../../core/follows/FollowsState'
import { type Event, Phase } from '../../../core/model/Event'
import type { Incident } from '../../../core/model/Incident'
import { allSport, type Sport } from '../../../core/model/Sport'
import { AppSettings } from '../../../core/settings/AppSettings'
import { initialData } from '../../../core/snapshot/AppStateData'
import { DAY } from '../../../core/time/iso'
import { appSnapshot } from '../../../testing/snapshot'
import { snapshotStore } from '../app/snapshot/SnapshotStore'
import { FollowingScreen } from './following/FollowingScreen'
import { MatchScreen } from './match/MatchScreen'

/**
 * A fixed moment keeps the season's matches the same on each run. Date.UTC counts months from 0,
 * so 9 is October.
 */
const now = Date.UTC(2026, 9, 17, 19, 50)
const season = new Season(
  'tallyfin',
  new World(0),
  new SeasonClock(() => now, 1, { season: now, clock: now }),
)
/** What the followed player did. */
const cameOn: Incident = { id: 'on', type: 'sub', minute: 1, side: 'home', playerId: 'ada' }
/**
 * Has to keep rising from one rendering to the next, as they all feed the same snapshot store.
 */
let revision = 0

// Needed besides the cleanup in pagesOf, which is not reached when a rendering throws. It also
// takes back the fake timers and the stubbed bridge.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each(allSport)('while the results of %s are hidden, no page tells how a match went', async (sport) => {
  for (const match of begun(sport)) {
    // Each match is drawn three times. With results hidden, the page must be the same whether or
    // not the match has a result, so nothing of it shows through. With results shown, the page
    // must differ, which proves that the comparison could have noticed something.
    const played = await pagesOf(match, true)
    expect(await pagesOf(withoutResult(match), true)).toBe(played)
    expect(await pagesOf(match, false)).not.toBe(played)
  }
})

/** The latest match in play, where there is one, the latest that is over, and one that stands in "Recent" by now. */
function begun(sport: Sport): Event[] {
  const competitions = season.world.competitions.filter((competition) => competition.sport === sport)
  // The six days up to now are searched, from which the first finished match serves as the one in
  // "Recent".
  const matches = season.between(competitions, now - 6 * DAY, now)
  const isPlayed = ({ status }: Event) => Phase.isInPlay(status.phase)
  const isOver = ({ status }: Event) => status.phase === 'finished'
  // A search that finds nothing gives undefined, which becomes an empty list and vanishes. The
  // substitution is added to a copy, so the season's own match is left alone.
  return [matches.findLast(isPlayed), matches.findLast(isOver), matches.find(isOver)].flatMap((match) =>
    match ? { ...match, incidents: [...match.incidents, cameOn] } : [],
  )
}

/**
 * The fields named in the parameter are taken out and not put back, so they are absent from the
 * copy rather than emptied.
 */
function withoutResult({ winnerSide, stats, results, lineScore, serving, ...match }: Event): Event {
  const { phase, periodLabel } = match.status
  // A break keeps its label, since that may be shown while results are hidden. Any other phase is
  // cut down to the phase itself, without period or minute.
  const status = phase === 'break' && periodLabel ? { phase, periodLabel } : { phase }
  return { ...match, status, score: { home: 0, away: 0 }, segments: [], incidents: [] }
}

/** The Following tab and the match's own page, as a follower of the match, its home side and a player sees them. */
async function pagesOf(match: Event, spoilerMode: boolean): Promise<string> {
  vi.useFakeTimers({ now })
  const load = async () => ({ data: match, updatedAt: now, stale: false, sources: [], artwork: [] })
  // The match page gets the very match under test when it loads, so a version without its result
  // stays without it. Other calls resolve with undefined.
  vi.stubGlobal('tallyfin', { call: async (path: string) => (path === 'match.load' ? load() : undefined) })
  const { id, sport, home, status } = match
  // A match with no home side leaves both lists empty, and then only the match itself is followed.
  // The player's id is the one in the added incident, which ties the substitution to a followed
  // player.
  const follows = FollowsState.decodeOrThrow({
    teams: home ? [{ ...home, sport }] : [],
    players: home ? [{ id: cameOn.playerId, name: 'Ada Quick', sport, teamIds: [home.id] }] : [],
  })
  const liveEvents = Phase.isInPlay(status.phase) ? [match] : []
  const sections = {
    settings: { ...AppSettings.make(), timeZoneId: 'UTC', spoilerMode },
    follows: { ...follows, events: [FollowedEvent.from(match)] },
    state: { ...initialData, knownEvents: { [id]: match }, liveEvents },
  }
  revision += 1
  const changed = ['settings', 'follows', 'state.knownEvents', 'state.liveEvents']
  // Marks each of the four changed sections with the new revision, alongside the snapshot's own.
  const versions = Object.fromEntries(changed.map((name) => [name, revision]))
  act(() => snapshotStore.receive(appSnapshot(sections, revision, versions)))
  const { container } = render(
    <>
      <FollowingScreen covered={false} />
      <MatchScreen route={{ kind: 'event', id }} covered={false} />
    </>,
  )
  // Advancing by no time at all still lets the promise of the stubbed load settle, so the markup
  // is read with the match in place.
  await act(() => vi.advanceTimersByTimeAsync(0))
  // Read before the cleanup, which unmounts the screens and empties the container.
  const html = container.innerHTML
  cleanup()
  // React numbers the ids that it makes.
  return html.replaceAll(/_r_\w+_/g, '')
}
