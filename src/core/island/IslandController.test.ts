/*
 * Drives the real controller through feeds, settings, pointer moves and clicks, and checks the
 * short text that shown() makes of the last drawing. The clock, surface, displays, stream window
 * and scene coordinator are simple objects in module variables, made anew before each test. The
 * clock is advanced in seconds, while instants such as kickOff are in milliseconds. Changing the
 * events or the displays tells nobody, so a test runs a pass itself; settings and follows announce
 * their own changes.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { HandClock } from '../../testing/HandClock'
import { display, islandState } from '../../testing/island'
import { kickOff, match, side } from '../../testing/match'
import { memoryFile } from '../../testing/memoryFile'
import { FollowStore } from '../follows/FollowStore'
import { FeatureUse } from '../metrics/FeatureUse'
import type { Event } from '../model/Event'
import type { AppSettings } from '../settings/AppSettings'
import { SettingsStore } from '../settings/SettingsStore'
import type { Route } from '../shell/Route'
import { MINUTE } from '../time/iso'
import { IslandController } from './IslandController'
import { IslandMenu } from './IslandMenu'
import type { IslandScreen } from './IslandScreens'
import { type IslandScene, IslandState } from './IslandState'
import type { IslandAppState } from './IslandView'
import type { IslandCoordinator, IslandDrawing } from './islandSeams'

let clock: HandClock
let settings: SettingsStore
let follows: FollowStore
/**
 * The controller's state reads through this object: a test replaces a list here, and the next pass
 * finds it.
 */
let state: { liveEvents: Event[]; knownEvents: Record<string, Event> }
let appState: IslandAppState
let screens: IslandScreen[]
let scenes: Scenes
let streamWindow: {
  openEventId: string | undefined
  onChange?: () => void
  opened: string[]
  open(id: string): void
}
let opened: Route[]
let bar: IslandController
let drawn: IslandDrawing | undefined

/** Plays what it is told to, and tells of every change at once, as the real one does. */
class Scenes implements IslandCoordinator {
  active?: NonNullable<IslandCoordinator['active']>
  told: string[] = []
  /**
   * Set directly and not through the setters below, since those call bar.refresh() and the new
   * controller doesn't exist yet when this object is made.
   */
  private available = false
  private hidden: ReadonlySet<string> = new Set()

  get notchAvailable() {
    return this.available
  }
  set notchAvailable(value: boolean) {
    this.available = value
    // Losing the notch drops the scene first, so the pass started on the next line already finds
    // none.
    if (!value) this.active = undefined
    bar.refresh()
  }
  get notchHiddenEventIds() {
    return this.hidden
  }
  set notchHiddenEventIds(value: ReadonlySet<string>) {
    this.hidden = value
    bar.refresh()
  }

  /**
   * Starts a scene now and ends it by an absolute deadline: played at kickOff with 3 seconds, it
   * ends at kickOff + 3000. The entry's id adds a suffix to the event's, so the scene of "b" is
   * "b:goal".
   */
  play(eventId: string, seconds = 4, spoilerSafe = false): void {
    const startedAt = clock.now()
    const context = {
      homeName: 'Northgate',
      awayName: 'Southport',
      homeCode: 'NOR',
      awayCode: 'SOU',
      competitionLine: '',
      score: { home: 1, away: 0 },
    }
    const presentation: IslandScene = {
      entry: { id: `${eventId}:goal`, eventId, key: { kind: 'goal', sport: 'football' }, context },
      recipe: { durations: { notchAction: 1.6, compact: 0.8 } },
      variant: 'full',
      startedAt,
      spoilerSafe,
    }
    this.active = { presentation, deadline: startedAt + seconds * 1000, notchStarted: true }
    bar.refresh()
  }

  /**
   * Leaves the active scene in place, so tests can see that the controller itself remembers which
   * scene has ended.
   */
  surfaceFinished(id: string): void {
    this.told.push(`finished ${id}`)
    bar.refresh()
  }
  holdNotch(): void {}
  /**
   * Notes both instants in seconds from kickOff, as in "hold 1.6 to 3.1". The deadline isn't
   * moved; only the asking is checked.
   */
  extendHold(_id: string, until: number): void {
    this.told.push(`hold ${(clock.now() - kickOff) / 1000} to ${(until - kickOff) / 1000}`)
  }
  dismissActive(): void {
    this.active = undefined
    bar.refresh()
  }
}

const live = (id: string, home = 0) =>
  match('football', 'live', { id, score: { home, away: 0 }, status: { clock: "10'" } })

/**
 * Replaces the whole list, so a match left out is gone and feed() without matches empties it.
 */
function feed(...events: Event[]): void {
  state.liveEvents = events
  bar.refresh()
}

/**
 * Assigns a new object, because it is the assignment that tells the controller, which then runs a
 * pass by itself.
 */
function change(fields: Partial<AppSettings>): void {
  settings.settings = { ...settings.settings, ...fields }
}

/** What is on the bar: "collapsed a 1–0". */
function shown(): string {
  if (!drawn) return 'hidden'
  const { kind, content } = drawn.state
  // A countdown is told by its time, such as "30m" or "KO", and the other kinds by their score,
  // which reads "vs" while it is withheld.
  return `${kind} ${content.eventId} ${kind === 'countdown' ? content.clockText : content.score}`
}

beforeEach(() => {
  clock = new HandClock(kickOff)
  settings = new SettingsStore(memoryFile, kickOff)
  follows = new FollowStore(memoryFile, kickOff)
  state = { liveEvents: [], knownEvents: {} }
  appState = islandState(state)
  screens = [display()]
  scenes = new Scenes()
  opened = []
  drawn = undefined
  streamWindow = { openEventId: undefined, opened: [], open: (id) => streamWindow.opened.push(id) }
  bar = new IslandController({
    state: appState,
    settings,
    follows,
    coordinator: scenes,
    streamWindow,
    surface: {
      draw: (drawing) => {
        drawn = drawing
      },
      hide: () => {
        drawn = undefined
      },
    },
    now: clock.now,
    schedule: clock.schedule,
    // Read anew on each pass, so a test takes the display away by assigning another array.
    screens: () => screens,
    open: (route) => opened.push(route),
    openSettings: () => {},
    systemTimeZone: () => 'UTC',
    menuHint: IslandMenu.barHint,
  })
  // The first pass makes the notch available, and that setter calls back into bar, so bar must be
  // assigned before this.
  bar.start()
})

describe('live matches', () => {
  it('take turns of ten seconds, a pinned one first, all in wings of one width', () => {
    change({ pinnedEventIds: ['b'] })
    // Without the pin, a would start as the first in the feed. The longer 12–0 needs more room
    // than 0–0, yet the width must hold when the turn passes on.
    feed(live('a'), live('b', 12))
    expect(shown()).toBe('collapsed b 12–0')
    const width = drawn?.state.content.leftWingWidth
    clock.advance(9.999)
    expect(shown()).toBe('collapsed b 12–0')
    clock.advance(0.001)
    expect(shown()).toBe('collapsed a 0–0')
    expect(drawn?.state.content.leftWingWidth).toBe(width)
    clock.advance(10)
    expect(shown()).toBe('collapsed b 12–0')
  })

  it('rest under the pointer, and for a whole turn after it left', () => {
    feed(live('a'), live('b'))
    // The pointer comes 9 s into the turn and leaves at 69 s. The turn starts over there, so the
    // switch falls at 79 s and not 1 s after leaving.
    clock.advance(9)
    bar.hover(true)
    clock.advance(60)
    expect(shown()).toBe('expanded a 0–0')
    bar.hover(false)
    clock.advance(9.999)
    expect(shown()).toBe('collapsed a 0–0')
    clock.advance(0.001)
    expect(shown()).toBe('collapsed b 0–0')
  })

  it('make room for a pinned one to come, with its start', () => {
    change({ pinnedEventIds: ['a'] })
    // Returns the time drawn for a start: bare on the current day, with the weekday on the next.
    // Months count from 0 in Date.UTC, so 9 is October.
    const clockOf = (startTime: number) => {
      feed(match('football', 'scheduled', { id: 'a', startTime }))
      return drawn?.state.content.clockText
    }
    expect(clockOf(kickOff)).toBe('15:00')
    expect(clockOf(Date.UTC(2026, 9, 18, 0, 56))).toBe('Sun 00:56')
  })

  it('leave with the final whistle, pinned or not, and without a display', () => {
    change({ pinnedEventIds: ['a'] })
    feed(live('a'))
    // With no display there is no placement: the bar hides and the coordinator loses the notch,
    // though the match is still live and pinned.
    screens = []
    bar.refresh()
    expect([shown(), scenes.notchAvailable]).toEqual(['hidden', false])
    screens = [display()]
    bar.refresh()
    expect([shown(), scenes.notchAvailable]).toEqual(['collapsed a 0–0', true])
    feed(match('football', 'finished', { id: 'a' }))
    expect(shown()).toBe('hidden')
  })

  it('keep their score to themselves while the person hides it, or the results of one of their players', () => {
    feed(live('a', 1))
    settings.setShield(true, 'a')
    expect(shown()).toBe('collapsed a vs')
    settings.setShield(false, 'a')
    const teams = [{ id: 'fb:tm:1', name: 'Northgate' }]
    follows.followPlayer({ id: 'ada', name: 'Ada', sport: 'football', teams }, [])
    expect(shown()).toBe('collapsed a 1–0')
    // A plain id shields one match; this form shields a player and reaches the match through the
    // followed player's team.
    settings.setShield(true, { kind: 'player', id: 'ada' })
    expect(shown()).toBe('collapsed a vs')
  })

  it('tell what is new of their players and badges, though nothing else of them is', () => {
    const badge = '/v1/img/teams/1'
    feed({ ...live('a'), home: { ...side('fb:tm:1', 'Northgate'), artwork: { badge } } })
    // Changes the app's state while the event stays the same object. Content kept for that event
    // must not outlive such news.
    const drawnAfter = (news: Partial<IslandAppState>) => {
      Object.assign(appState, news)
      bar.refresh()
      const { playerLine, homeCrest } = drawn!.state.content
      return [playerLine, homeCrest]
    }
    // A line-up alone gives no line: the player has to be followed as well.
    expect(drawnAfter({ playerStatus: { a: { ada: 'bench' } } })).toEqual([undefined, undefined])
    const teams = [{ id: 'fb:tm:1', name: 'Northgate' }]
    follows.followPlayer({ id: 'ada', name: 'Ada', sport: 'football', teams }, [])
    expect(drawnAfter({})).toEqual(['Ada bench', undefined])
    expect(drawnAfter({ playerStatus: { a: { ada: 'starting' } } })).toEqual(['Ada starting', undefined])
    expect(drawnAfter({ artworkKinds: ['teams'] })).toEqual(['Ada starting', badge])
  })
})

describe('a followed fixture', () => {
  // Starts 61 minutes after kickOff, one minute outside the hour in which it is counted down to.
  const fixture = match('football', 'scheduled', { id: 'soon', startTime: kickOff + 3_660_000 })

  beforeEach(() => {
    state.knownEvents = { soon: fixture }
    follows.followEvent(fixture)
  })

  it('is counted down to while the person wants that, and then due', () => {
    expect(shown()).toBe('hidden')
    change({ islandCountdown: true })
    // 3660 s less 90 leaves 3570 s, or 59.5 minutes, drawn rounded up as "1h 0m". After 3570 s
    // more the start has come, and 21 minutes later the bar has let go of it.
    clock.advance(90)
    expect(shown()).toBe('countdown soon 1h 0m')
    clock.advance(3570)
    expect(shown()).toBe('countdown soon KO')
    clock.advance(1260)
    expect(shown()).toBe('hidden')
  })

  it('is the next one to begin, also where a start is estimated', () => {
    // The estimate moves the late match from 10 to 50 minutes after kickOff, so the other one, at
    // 30 minutes, is nearer. By startTime alone the late one would win.
    const expected = { startTime: kickOff + 50 * MINUTE, at: kickOff }
    const late = match('esports', 'scheduled', {
      id: 'late',
      startTime: kickOff + 10 * MINUTE,
      estimate: { ...expected, confidence: 'high', basis: 'predecessor' },
    })
    const next = match('esports', 'scheduled', { id: 'next', startTime: kickOff + 30 * MINUTE })
    state.knownEvents = { late, next }
    for (const event of [late, next]) follows.followEvent(event)
    change({ islandCountdown: true })
    expect(shown()).toBe('countdown next 30m')
  })

  it('has the bar from its start before a Test that rests overnight, unless that is pinned', () => {
    const test = match('cricket', 'break', { id: 'test', startTime: 0, status: { periodLabel: 'Stumps' } })
    feed(test)
    // The pass comes before the clock moves, so that the wake it sets can fire during the advance.
    const after = (seconds: number) => {
      bar.refresh()
      clock.advance(seconds)
      return drawn?.state.content.eventId
    }
    // The sums are 120, 3600 and 3660 s, and the last is exactly the fixture's start.
    expect([120, 3480, 60].map(after)).toEqual(['test', 'test', 'soon'])
    change({ pinnedEventIds: ['test'] })
    expect(after(0)).toBe('test')
    change({ pinnedEventIds: [] })
    // 1260 s is 21 minutes after the start: the fixture is no longer due, and the resting match
    // comes back.
    expect([0, 1260].map(after)).toEqual(['soon', 'test'])
    feed(live('a'), test)
    expect([10, 10].map(after).toSorted()).toEqual(['a', 'test'])
  })

  it('shows as due at its start with the countdown off, by a timer of its own, until it is hidden', () => {
    clock.advance(120)
    bar.refresh()
    // The start is the only instant waited for, as no half-minute wake runs with the countdown
    // off. The 120 s before and the 3540 s after this make up the 3660 s to it.
    expect(clock.due).toEqual([fixture.startTime])
    clock.advance(3540)
    expect(shown()).toBe('countdown soon KO')
    bar.click()
    expect(opened).toEqual([{ kind: 'event', id: 'soon' }])
    bar.hideMatch('soon')
    expect(shown()).toBe('hidden')
  })
})

describe('a scene', () => {
  it('shows its own match, ends on its deadline and leaves the bar on the match for a turn', () => {
    feed(live('a'), live('b', 1))
    // The scene takes the bar from a at 0 s and ends at 4 s. Its match then has a full turn, so a
    // returns at 14 s.
    scenes.play('b')
    expect(shown()).toBe('scene b 1–0')
    clock.advance(4)
    expect([shown(), scenes.told]).toEqual(['collapsed b 1–0', ['finished b:goal']])
    // The coordinator still lists it: it never comes back.
    bar.refresh()
    expect(shown()).toBe('collapsed b 1–0')
    clock.advance(9.999)
    expect(shown()).toBe('collapsed b 1–0')
    clock.advance(0.001)
    expect(shown()).toBe('collapsed a 0–0')
  })

  it('has the newest score of its match above it', () => {
    // An older copy that stays at 0–0: the 1–0 at the end can't have come from it.
    state.knownEvents = { b: live('b') }
    feed(live('a'), live('b'))
    scenes.play('b')
    feed(live('a'), live('b', 1))
    expect(shown()).toBe('scene b 1–0')
  })

  it('follows the coordinator: a moved end, a score it may not tell, another scene', () => {
    feed(live('a', 1))
    // The scene is marked spoilerSafe, which withholds the score although no shield is set.
    scenes.play('a', 4, true)
    expect(shown()).toBe('scene a vs')
    // Moves the end from 4 s to 6 s, so the scene must still stand at 5.999 s.
    scenes.active = { ...scenes.active!, deadline: kickOff + 6000 }
    bar.refresh()
    clock.advance(5.999)
    expect(shown()).toBe('scene a vs')
    // Here the coordinator leaves the scene before its deadline, so nothing may be reported back
    // to it as finished.
    scenes.active = undefined
    bar.refresh()
    expect([shown(), scenes.told]).toEqual(['collapsed a 1–0', []])
    // Neither list holds this match, so its score comes from the context that the scene carries.
    scenes.play('gone')
    expect(shown()).toBe('scene gone 1–0')
  })

  it('waits while the pointer is on another match', () => {
    feed(live('a'))
    bar.hover(true)
    scenes.play('b')
    expect(shown()).toContain('a 0–0')
    clock.advance(1)
    bar.hover(false)
    // hover() only redraws; it takes a pass to look at the waiting scene again.
    bar.refresh()
    expect(shown()).toBe('scene b 1–0')
  })

  it('is asked to stay while the pointer rests on it, from the end of its action', () => {
    feed(live('a'))
    // The action lasts 1.6 s, so the pointer's arrival at 1 s asks for nothing yet. Wakes ask at
    // 1.6 s and 2.1 s, each time for 1.5 s from then, and the test stops at 2.5 s.
    scenes.play('a', 3)
    clock.advance(1)
    bar.hover(true)
    clock.advance(1.5)
    expect(scenes.told).toEqual(['hold 1.6 to 3.1', 'hold 2.1 to 3.6'])
  })

  it('opens its match and ends with a click, but a preview has no match to open', () => {
    feed(live('a'), live('b'))
    scenes.play('b')
    // The click also ends the scene, after which the bar stays on that scene's match with its live
    // score.
    bar.click()
    expect([shown(), opened]).toEqual(['collapsed b 0–0', [{ kind: 'event', id: 'b' }]])
    // The prefix marks a match that doesn't exist, so the hide and the click below must leave the
    // hidden ids and the opened routes as they are.
    scenes.play('preview:goal')
    bar.hideMatch('preview:goal')
    const titles = bar.menu().map((item) => item.kind !== 'separator' && item.title)
    expect(titles).not.toContain('Hide this match')
    bar.click()
    expect(opened).toHaveLength(1)
    expect(scenes.notchHiddenEventIds.size).toBe(0)
  })
})

describe('a hide', () => {
  it('for an hour ends by itself, and with the bar being switched off', () => {
    feed(live('a'))
    bar.hide()
    expect([shown(), scenes.notchAvailable, bar.quickToggleAction()]).toEqual(['hidden', false, 'show'])
    clock.advance(3600)
    expect(shown()).toBe('collapsed a 0–0')
    bar.hideForToday()
    // An hour has passed since 15:00, and today ends at 4 in the morning of 18 October. That is
    // the only wake set, since a hidden bar has no turns.
    expect(clock.due).toEqual([Date.UTC(2026, 9, 18, 4)])
    // Switching the bar off drops the timed hide, so switching it on again shows the match long
    // before 4.
    change({ islandEnabled: false })
    change({ islandEnabled: true })
    expect(shown()).toBe('collapsed a 0–0')
  })

  it('until shown ends when there is nothing left to hide, never during a scene', () => {
    feed(live('a'))
    expect(bar.quickToggle()).toBe('hide')
    expect(shown()).toBe('hidden')
    // Nothing is left to hide, so the hide ends in this pass, and the next match shows without
    // being asked for.
    feed()
    expect([bar.quickToggle(), shown()]).toEqual(['nothing', 'hidden'])
    feed(live('b'))
    expect(shown()).toBe('collapsed b 0–0')
  })

  it('of one match moves the bar on, and counts only while the match would show', () => {
    feed(live('a'), live('b'))
    bar.hideMatch('a')
    expect([shown(), [...scenes.notchHiddenEventIds]]).toEqual(['collapsed b 0–0', ['a']])
    // b is on the bar, yet the toggle offers "show", because the hidden a would be there too. Once
    // a has finished, nothing hidden waits and it offers "hide".
    expect(bar.quickToggleAction()).toBe('show')
    feed(match('football', 'finished', { id: 'a' }), live('b'))
    expect(bar.quickToggleAction()).toBe('hide')
    // The hide of a is still kept, although the match had finished in between, until the toggle in
    // the middle of this array clears it.
    feed(live('a'))
    expect([shown(), bar.quickToggle(), shown()]).toEqual(['hidden', 'show', 'collapsed a 0–0'])
  })

  it('ends when the quick toggle turns the bar on, with one write', () => {
    feed(live('a'))
    bar.hideMatch('a')
    // Switching off doesn't end the hide of a single match, so the toggle has to clear it along
    // with the setting. The hides aren't stored in settings and add no write.
    change({ islandEnabled: false })
    let writes = 0
    settings.onChange(() => {
      writes += 1
    })
    expect([bar.quickToggle(), writes, shown()]).toEqual(['turnOn', 1, 'collapsed a 0–0'])
  })
})

describe('the menu', () => {
  // Runs a menu item by its title and returns its check mark as it was before the choice, since
  // the item was built before run(). A missing item gives undefined.
  const choose = (title: string) => {
    const item = bar.menu().find((each) => each.kind === 'item' && each.title === title)
    if (item?.kind !== 'item') return undefined
    item.run()
    return item.checked
  }

  it('opens the stream only while it can play', () => {
    const streams = [{ url: 'https://twitch.tv/channel', official: true, main: true }]
    feed({ ...live('a'), streams })
    // Keeps an item built while the match was live and runs it after the end, as with a menu left
    // open.
    const item = bar.menu().find((each) => each.kind === 'item' && each.title === 'Open stream window')
    feed(match('football', 'finished', { id: 'a', streams }))
    if (item?.kind === 'item') item.run()
    expect(streamWindow.opened).toEqual([])
    feed({ ...live('a'), streams })
    choose('Open stream window')
    expect(streamWindow.opened).toEqual(['a'])
    feed(live('a'))
    expect(choose('Open stream window')).toBeUndefined()
  })

  it('shields a match that the app knows, and counts turning it on', () => {
    const uses: FeatureUse[] = []
    bar.recordFeature = (use) => uses.push(use)
    feed(live('a', 1))
    expect([choose('Watch later'), shown()]).toEqual([false, 'collapsed a vs'])
    // The second choice turns the shield off, which isn't counted: one use for two choices.
    expect([choose('Watch later'), shown()]).toEqual([true, 'collapsed a 1–0'])
    expect(uses).toEqual([FeatureUse.shieldOn])
    scenes.play('gone')
    expect(choose('Watch later')).toBeUndefined()
  })

  it('leaves the bar to the scenes alone', () => {
    feed(live('a'))
    expect([choose('Only for animations'), shown()]).toEqual([false, 'hidden'])
    scenes.play('a')
    expect(shown()).toBe('scene a 0–0')
    // The mark returned is the one from before this choice. With the setting off again, the bar
    // goes on presenting.
    expect([choose('Only for animations'), IslandState.isPresenting(bar.state)]).toEqual([true, true])
  })
})

describe('a quiet hour with one live match', () => {
  beforeEach(() => {
    feed(live('a'))
    // Wakes set while preparing must not count, only those of the hour itself.
    clock.timersSet = 0
  })

  it('sets no timer: nothing on the bar moves with the clock', () => {
    clock.advance(3600)
    expect([clock.timersSet, clock.due]).toEqual([0, []])
  })

  it('sets 120 with the countdown on, one each half minute: a fixture may come within its hour', () => {
    change({ islandCountdown: true })
    clock.timersSet = 0
    clock.advance(3600)
    // One wake each 30 s makes 3600 / 30 = 120. The first was set by change() before the count
    // began; the passes from 30 s up to 3600 s each set the next.
    expect(clock.timersSet).toBe(120)
  })
})

it('leaves nothing behind when it stops', () => {
  feed(live('a'), live('b'))
  bar.stop()
  change({ islandEnabled: false })
  // The last drawing stays, because stop() ends the listening and the wake but doesn't hide the
  // surface.
  expect([shown(), clock.due, streamWindow.onChange]).toEqual(['collapsed a 0–0', [], undefined])
})
