/*
 * Checks how the application state takes in answers, what it derives from them and when it tells
 * its listeners. Changes go through setters that compare by identity, and the first real change
 * queues one notice for the whole run. The `apply` methods compare contents first, so that an
 * equal answer neither replaces a value nor causes a notice. Tests that count notices therefore
 * have to let the queue run before they look.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../testing/match'
import { FollowsState } from '../follows/FollowsState'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import type { Sport } from '../model/Sport'
import type { SportInfo } from '../model/SportInfo'
import { MyWeekSection } from '../ui/following/MyWeekSection'
import { AppState } from './AppState'

/**
 * The notice waits in a microtask queued at the first change. Awaiting this settled promise
 * resumes in a later microtask, so the notice has gone out by then.
 */
const endOfRun = () => Promise.resolve()

function listening(state: AppState): { notices: number } {
  // An object, so that the caller sees the count go up after this function has returned.
  const heard = { notices: 0 }
  state.onChange(() => {
    heard.notices += 1
  })
  return heard
}

const info = (key: Sport): SportInfo => ({ key, name: key, titles: [] })

describe('AppState', () => {
  it('tells listeners once after a run of changes, and nothing when nothing changed', async () => {
    const state = new AppState()
    const heard = listening(state)
    const live = [match('football', 'live')]

    // Five members change in these two statements, but only the first change queues a notice.
    state.applyLive({ data: live, updatedAt: 5, stale: true, sources: ['a'] })
    state.isOffline = true
    expect(heard.notices).toBe(0)
    await endOfRun()
    expect(heard.notices).toBe(1)

    // Assigning the very same array or flag stops at the setter, and the `apply` calls find equal
    // contents, so no notice is queued.
    state.liveEvents = live
    state.isOffline = true
    state.applyArtwork([])
    state.applyNotice(undefined)
    state.applyGeneration({})
    await endOfRun()
    expect(heard.notices).toBe(1)

    // A direct assignment is judged by identity alone: a new array counts as a change even with
    // the same match in it.
    state.liveEvents = [...live]
    await endOfRun()
    expect(heard.notices).toBe(2)
  })

  it('keeps the value that windows have drawn where the next one holds the same', () => {
    const state = new AppState()
    const live = match('football', 'live')
    // Each call makes new outer objects around the same match. The nested `playerStatus` is new at
    // both levels, so it is kept only by a comparison in depth.
    const known = () => ({ baseline: { [live.id]: live }, catchUpCopies: {}, playerStatus: { a: {} } })
    const drawn: unknown[][] = []
    for (const events of [[live], [live], [match('football', 'live')]]) {
      state.applyLive({ data: events, updatedAt: 5, stale: false, sources: [] })
      state.applySnapshot(known())
      drawn.push([state.liveEvents, state.knownEvents, state.playerStatus])
    }
    const [first, second, third] = drawn
    expect(second!.map((value, place) => value === first![place])).toEqual([true, true, true])
    // The third live list holds a newly made match, so it replaces the old list, while the
    // baseline still holds the first match.
    expect(third!.map((value, place) => value === first![place])).toEqual([false, true, true])
  })

  it('tells of a change that a listener makes in a notice of its own', async () => {
    const state = new AppState()
    const seen: boolean[] = []
    state.onChange(() => {
      seen.push(state.isStale)
      // The flag for a due notice is cleared before listeners run, so this change queues a second
      // notice. There it assigns the same value again, which ends the chain.
      state.isStale = true
    })
    state.isOffline = true
    await endOfRun()
    await endOfRun()
    expect(seen).toEqual([false, true])
  })

  it('keeps two states apart', () => {
    // The accessors sit on a shared prototype, but each instance keeps its own values.
    const [one, other] = [new AppState(), new AppState()]
    one.lastError = 'Network error: down'
    expect(other.lastError).toBeUndefined()
  })

  it('clears the last error with a live answer, which may still be stale', () => {
    const state = new AppState()
    state.lastError = 'Server error 503'
    state.applyLive({ data: [], updatedAt: 5, stale: true, sources: [] })
    expect([state.lastError, state.isStale, state.updatedAt]).toEqual([undefined, true, 5])
  })

  it('serves football and esports always, and the other sports as listed', () => {
    const state = new AppState()
    expect(state.servedSports).toEqual(['football', 'esports'])
    state.sports = [info('tennis'), info('basketball')]
    // The order is that of the fixed list of sports, not that of the service, which named tennis
    // first here.
    expect(state.servedSports).toEqual(['football', 'esports', 'basketball', 'tennis'])
  })

  it('keeps its renderers while the list of sports says the same', () => {
    const state = new AppState()
    state.sports = [info('tennis')]
    const { registry } = state
    // A new but equal list. The getter compares contents and hands back the registry it has
    // already built.
    state.sports = [info('tennis')]
    expect(state.registry).toBe(registry)
    state.sports = [{ ...info('esports'), titles: [{ slug: 'new-game', name: 'New Game' }] }]
    expect(state.registry).not.toBe(registry)
  })

  it('finds a competition by its first row, and why a list is missing', () => {
    const row = (id: string, name: string) => ({ id, name }) as CompetitionSummary
    const state = new AppState()
    // Rows enter the index from last to first, so the first row of a repeated id is written last
    // and wins. The index is rebuilt only when the catalogue is another object, so a catalogue
    // must be replaced, not changed in place.
    state.catalog = { football: [row('fb:lg:1', 'First'), row('fb:lg:1', 'Second')] }
    expect(state.catalogEntry('fb:lg:1', 'football')?.name).toBe('First')
    expect(state.catalogEntry('fb:lg:1', 'tennis')).toBeUndefined()
    state.catalog = { football: [row('fb:lg:1', 'Renamed')] }
    expect(state.catalogEntry('fb:lg:1', 'football')?.name).toBe('Renamed')

    state.catalogSportErrors = { tennis: 'Server error 500' }
    expect(state.catalogErrorFor('tennis')).toBe('Server error 500')
    // An error for the whole catalogue goes before that of a single sport.
    state.catalogError = 'Network error: down'
    expect(state.catalogErrorFor('tennis')).toBe('Network error: down')
  })

  it('holds a replay link for a day', async () => {
    const now = 1_800_000_000_000
    const replay = { url: 'https://www.twitch.tv/videos/1', platform: 'twitch', at: now }
    const state = new AppState()
    // Both links share one replay, so only `fetchedAt` tells them apart. At exactly 86,400,000 ms,
    // one day, the old one is no longer held.
    const links = { old: { replay, fetchedAt: now - 86_400_000 }, fresh: { replay, fetchedAt: now } }
    state.replays = links
    expect(state.replaysAt(now)).toEqual({ fresh: replay })

    // Lets the notice for the assignment above go out first, so that the count covers only the
    // dropping.
    await endOfRun()
    const heard = listening(state)
    // A millisecond earlier the old link is still held, nothing is dropped and the same object
    // stays in place.
    state.dropExpiredReplays(now - 1)
    expect(state.replays).toBe(links)
    state.dropExpiredReplays(now)
    expect(Object.keys(state.replays)).toEqual(['fresh'])
    await endOfRun()
    expect(heard.notices).toBe(1)
  })

  it('keeps the football generation until another is named, and ends a notice that is no longer sent', () => {
    const state = new AppState()
    state.applyGeneration({ football: 2 })
    // A missing generation means no news and keeps 2, whereas a missing notice below means that it
    // has ended.
    state.applyGeneration(undefined)
    expect(state.footballGeneration).toBe(2)
    state.applyNotice({ message: 'Maintenance tonight' })
    state.applyNotice(undefined)
    expect(state.notice).toBeUndefined()
  })

  it('is what the week reads', () => {
    const state = new AppState()
    const live = match('football', 'live', { competitionId: 'fb:lg:39' })
    state.liveEvents = [live]
    const none = FollowsState.make()
    expect(MyWeekSection.events(state, none, [], live.startTime)).toEqual([])
    // The match shows up through its followed id alone; without follows, the same live match gives
    // an empty week.
    const follows = { ...none, events: [{ id: live.id } as FollowsState['events'][number]] }
    expect(MyWeekSection.events(state, follows, [], live.startTime)).toEqual([live])
  })
})
