/*
 * Runs a local service, the client that talks to it, the sync engine and the island in one process
 * and follows goals through all of them. Before the first test a season is searched for a match
 * that stays quiet, and the time found there is where the tests begin. Each test starts its own
 * service and its own Home, orders goals or faults from the service and lets the engine tick. The
 * service reads its time from the clock of the Home, so both sides move together when ticks
 * advance it.
 */
import { afterEach, beforeAll, beforeEach, expect, it } from 'vitest'
import type { Fault } from '../../../service/Fault'
import { LocalService } from '../../../service/LocalService'
import { display } from '../../testing/island'
import { SyncStage } from '../../testing/SyncStage'
import type { MomentPresenter } from '../animations/MomentPresenter'
import { PresentationCoordinator } from '../animations/PresentationCoordinator'
import type { ScenePresentation } from '../animations/ScenePresentation'
import { sameValue } from '../base/values'
import { FollowedTeam } from '../follows/FollowedTeam'
import { IslandController } from '../island/IslandController'
import { IslandState } from '../island/IslandState'
import { islandCoordinator } from '../island/islandCoordinator'
import type { Event } from '../model/Event'
import { FetchAPIClient } from '../networking/FetchAPIClient'
import { DAY, MINUTE } from '../time/iso'

// From the service to the score bar: every part is the real one, only the screen and the clock are not.

const seed = 'a quiet hour'

/**
 * Moved by quietMatch during its search and left at the moment of the match it found. Every Home
 * starts its clock from here.
 */
let now: number
let service: LocalService
/** In play, and nothing happens in it for the next 40 minutes but what a test orders. */
let match: Event
let home: Home

// Working out days of a whole season takes a moment on a busy machine.
const patience = 300_000

// Has to be over before any Home is made, as its constructor takes the team from the match and the
// time from now.
beforeAll(async () => {
  match = await quietMatch()
}, patience)

beforeEach(async () => {
  // The clock is a function and is asked anew each time; now fills in as long as there is no Home
  // yet.
  service = await LocalService.start({ seed, clock: () => home?.clock.now() ?? now })
  home = new Home()
  await home.begin()
}, patience)

afterEach(async () => {
  home.engine.stop()
  await service.stop()
})

/** A program that runs in somebody's home, with its scenes and its score bar. */
class Home {
  /**
   * Survives a restart, as do the two records below, so a scene or score that came again after it
   * would show up as a second entry.
   */
  readonly stage: SyncStage
  /** The scenes that began on the bar. */
  readonly played: string[] = []
  /** Each new score that the bar showed. */
  readonly scores: string[] = []
  private island?: IslandController
  private coordinator?: PresentationCoordinator

  constructor() {
    const side = match.home!
    const team = FollowedTeam.make({
      id: side.id,
      name: side.name,
      sport: 'football',
      alertKinds: new Set(['goal']),
      level: 'everyMoment',
    })
    // The furnishing works on the stage it is handed, because this.stage has no value until the
    // constructor of the stage has returned.
    this.stage = new SyncStage({ teams: [team] }, (stage) => this.furnish(stage), now)
    this.stage.change({ sportSounds: { football: 'whistle' } })
  }

  get clock() {
    return this.stage.clock
  }
  get engine() {
    return this.stage.engine
  }

  /** What the person heard, each notification once: "title | body | sound". */
  get heard(): string[] {
    // Silent deliveries are left out, so a notification that is only brought up to date does not
    // count as heard again.
    return this.stage.notifier.delivered
      .filter(({ silent }) => !silent)
      .map(({ title, body, sound }) => [title, body, sound].join(' | '))
  }

  async begin(): Promise<void> {
    // The promise is made before the engine starts, so that the first tick cannot end unnoticed.
    const ticked = this.nextTick()
    this.engine.start()
    await ticked
  }

  async restart(): Promise<void> {
    // The old island and presenter are cut off first. Otherwise they could go on writing into the
    // same records beside the new ones.
    this.island?.stop()
    this.coordinator?.setPresenter(undefined)
    this.stage.restart()
    await this.begin()
  }

  /** So many ticks, each when the loop wants it. */
  async ticks(count: number): Promise<void> {
    for (let tick = 0; tick < count; tick++) {
      const ticked = this.nextTick()
      // The engine decides how far time moves, so the length of a number of ticks depends on what
      // it knows, for instance on a match in play.
      this.clock.advance(this.engine.currentInterval())
      await ticked
    }
  }

  private nextTick(): Promise<void> {
    return new Promise((resolve) => {
      // There is a single place for the callback, so only one tick can be waited for at a time; a
      // second call would leave the first promise open.
      this.engine.onTickCompleted = resolve
    })
  }

  private furnish(stage: SyncStage) {
    const { settings, follows, snapshot, state, clock } = stage
    // Adds to the state object itself and returns it, so the listener on state below and the parts
    // built with known share one object.
    const known = Object.assign(state, { colours: () => ({}) })
    const coordinator = new PresentationCoordinator({
      settings,
      follows,
      snapshot,
      state: known,
      now: clock.now,
      schedule: clock.schedule,
      announce: () => {},
      readReduceMotion: () => false,
    })
    const island = new IslandController({
      state: known,
      follows,
      settings,
      coordinator: islandCoordinator(coordinator),
      streamWindow: { openEventId: undefined, open: () => {} },
      surface: {
        draw: ({ state: shown }) => {
          // Redraws with the same score are dropped by comparing with the last entry only; a score
          // that came back after another one would be recorded again.
          const score = IslandState.content(shown)?.score
          if (score !== undefined && score !== this.scores.at(-1)) this.scores.push(score)
        },
        hide: () => {},
      },
      now: clock.now,
      schedule: clock.schedule,
      screens: () => [display()],
      open: () => {},
      openSettings: () => {},
    })
    coordinator.setPresenter(new Recorder(this.played))
    coordinator.start()
    coordinator.onChange(() => island.refresh())
    state.onChange(() => island.refresh())
    island.start()
    this.island = island
    this.coordinator = coordinator
    // Read at the time of furnishing, so the service has to be running before a Home is made.
    return { client: new FetchAPIClient(service.url, fetch), coordinator }
  }
}

class Recorder implements MomentPresenter {
  /**
   * Set by play and cleared only by stop: a scene never ends by itself here, and isPlaying stays
   * true until the coordinator ends it.
   */
  activePresentationId: string | undefined

  constructor(private readonly played: string[]) {}

  get isPlaying(): boolean {
    return this.activePresentationId !== undefined
  }
  play({ entry }: ScenePresentation): void {
    this.activePresentationId = entry.id
    this.played.push(entry.key.kind)
  }
  refresh(): void {}
  stop(): void {
    this.activePresentationId = undefined
  }
  setBacklog(): void {}
}

/** Looks into the future of the season for a match that will be left alone. */
async function quietMatch(): Promise<Event> {
  // A service of its own, whose clock reads now directly, so that changing the variable is enough
  // to look at another hour.
  const season = await LocalService.start({ seed, clock: () => now })
  const client = new FetchAPIClient(season.url, fetch)
  const playing = async () =>
    (await client.live([], [])).data.filter(
      ({ sport, status }) => sport === 'football' && status.phase === 'live' && status.periodLabel === '2H',
    )
  try {
    // Searches from 18:00 UTC on 13 October, for up to 30 days, in steps of 20 minutes. It takes
    // only football in the second half, both now and 40 minutes on.
    for (now = Date.UTC(2026, 9, 13, 18); now < Date.UTC(2026, 9, 13) + 30 * DAY; now += 20 * MINUTE) {
      const before = await playing()
      now += 40 * MINUTE
      const after = new Map((await playing()).map((match) => [match.id, match]))
      // Put back before anything is returned: the tests have to start at the earlier moment, with
      // the quiet 40 minutes still ahead.
      now -= 40 * MINUTE
      // Some leagues list no incidents.
      const quiet = before.find(({ id, incidents, score }) => {
        // A match that is no longer in play by then gives undefined here, and so does not count as
        // quiet.
        const later = after.get(id)
        return later?.incidents.length === incidents.length && sameValue(later.score, score)
      })
      if (quiet) return quiet
    }
    throw new Error('the season has no quiet match')
  } finally {
    await season.stop()
  }
}

/**
 * Counts goals for the home side only and joins the numbers with an en dash, as the titles and the
 * bar do.
 */
function scoreAfter(goals: number): string {
  return `${match.score.home! + goals}–${match.score.away}`
}

it(
  'takes a goal from the service to the person, once',
  async () => {
    // Lets the bar show the score before the goal, which the list of scores expects as its first
    // entry.
    await home.ticks(1)
    service.script({ match: match.id, after: 5, score: 'home', player: 'Nobody', scorerAfter: 15 })
    await home.ticks(1)
    const goal = `⚽ GOAL — ${match.home!.name} ${scoreAfter(1)} ${match.away!.name}`
    expect(home.heard).toEqual([expect.stringContaining(goal)])
    expect(home.heard[0]).toMatch(/\| whistle$/)

    // The scorer comes to a program that has just started.
    await home.restart()
    // Enough ticks for the scorer's name to arrive. It may change the notification but not sound
    // again, add a second one or replay the scene.
    await home.ticks(6)
    expect(home.heard).toHaveLength(1)
    expect(home.stage.notifier.showing.size).toBe(1)
    expect(home.played).toEqual(['goal'])
    expect(home.scores).toEqual([scoreAfter(0), scoreAfter(1)])
  },
  patience,
)

it(
  'loses nothing while the service is down for ten minutes',
  async () => {
    await home.ticks(1)
    service.fault({ down: true })
    service.script({ match: match.id, after: 240, score: 'home' })
    // The goal falls in this time, unseen. The state has to become stale, and nothing may be told
    // from what is merely old.
    await home.ticks(60)
    const { state } = home.stage
    expect([state.isStale, home.heard]).toEqual([true, []])
    service.fault({})
    await home.ticks(1)
    // One tick brings the goal and clears both stale and error. The spaces around the score keep
    // 1–0 from matching inside 11–0.
    expect(home.heard).toEqual([expect.stringContaining(` ${scoreAfter(1)} `)])
    expect([state.isStale, state.lastError, home.scores.at(-1)]).toEqual([false, undefined, scoreAfter(1)])
  },
  patience,
)

it(
  'still ticks after a hundred broken answers of every kind',
  async () => {
    await home.ticks(1)
    const faults: Fault[] = [
      { status: 503 },
      { status: 404 },
      { status: 429 },
      { brokenJSON: true },
      { down: true },
      { slow: 0.001, status: 500 },
      { unknownSport: true, brokenJSON: true },
    ]
    // The seven faults take turns, so 100 ticks make 14 rounds and two more. Each tick has to
    // complete, or the wait for it would never end.
    for (let answer = 0; answer < 100; answer++) {
      service.fault(faults[answer % faults.length]!)
      await home.ticks(1)
    }
    // This fault stays on for the goal: a sport the program does not know must not cost it the
    // rest of the answer.
    service.fault({ unknownSport: true })
    await home.ticks(1)
    service.script({ match: match.id, after: 5, score: 'away' })
    await home.ticks(1)
    expect(home.heard).toHaveLength(1)
    expect(home.played).toEqual(['goal'])
  },
  patience,
)
