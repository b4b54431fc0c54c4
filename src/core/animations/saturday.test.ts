/*
 * Plays a busy afternoon of forty followed football matches against the real bar controller and a
 * simulated clock, and compares what the bar showed with a written log. Each test serves new
 * answers and turns the clock. An answer passes through moment detection, the ledger and the
 * eligibility check to the coordinator, whose changes refresh the bar; every drawing ends in note,
 * which writes the log. The current matches, the stage and the log are shared variables, set
 * afresh before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { display, islandState } from '../../testing/island'
import { incident } from '../../testing/MatchStory'
import { kickOff, match } from '../../testing/match'
import { SceneStage } from '../../testing/SceneStage'
import { IslandController } from '../island/IslandController'
import { islandCoordinator } from '../island/islandCoordinator'
import type { IslandDrawing } from '../island/islandSeams'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { AnimationEligibility } from '../moments/AnimationEligibility'
import { MomentDetector } from '../moments/MomentDetector'
import { MomentKind } from '../moments/MomentKind'
import { MomentLedger } from '../moments/MomentLedger'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { SECOND } from '../time/iso'

const registry = new RendererRegistry()

let stage: SceneStage
let bar: IslandController
let matches: Event[]
/** What came onto the bar, behind the second at which it did. */
let log: string[]

beforeEach(() => {
  stage = new SceneStage()
  // The ids run from m10 to m49, so the match at index i is m(i + 10).
  matches = Array.from({ length: 40 }, (_, i) => match('football', 'scheduled', { id: `m${i + 10}` }))
  for (const event of matches) stage.follows.followEvent(event)
  log = []
  // Comes last because drawing writes to the log and reads the stage, both of which must be the
  // new ones by then.
  bar = barOf(stage)
})

test('forty kick-offs at once: all but three are told in 46 seconds, most of them cut short', () => {
  kickOffAll()
  turnTo(70)
  // More than 30 s of scenes, cut short as they are, is too much: the first three are let go.
  expect(stage.coordinator.summary?.line).toBe('3 events skipped their scenes (3 matches)')
  // Forty scenes of 0.8 s would take 32 s, over the limit of 30; 37 take 29.6 s, so m10 to m12 are
  // dropped and m13 opens with 36 waiting. Times are counted in whole tenths and divided later,
  // since 3 * 0.8 gives 2.4000000000000004 and would not match the log.
  const crowd = Array.from(
    { length: 33 },
    (_, i) => `${i * 8} m${i + 13}: Kick-off, cut short, ${36 - i} wait`,
  )
  expect(log.slice(0, 33)).toEqual(crowd.map((line) => line.replace(/^\d+/, (tenths) => `${+tenths / 10}`)))
  // The 33 short scenes end at 33 * 0.8 = 26.4 s, and four scenes of 5 s follow, ending at 46.4 s.
  expect(log.slice(33)).toEqual([
    // Four take no longer than 6 s as designed: no need to hurry.
    '26.4 m46: Kick-off, 3 wait',
    '31.4 m47: Kick-off, 2 wait',
    '36.4 m48: Kick-off, 1 wait',
    '41.4 m49: Kick-off',
    // The last scene's match keeps the bar for a turn of ten seconds.
    '46.4 m49: collapsed, 0–0',
    '56.4 m10: collapsed, 0–0',
    '66.4 m11: collapsed, 0–0',
  ])
})

test('three goals in half a minute, the last taken back while its scene plays', () => {
  kickOffAll()
  // By now the kick-off scenes are long over, so the goals meet an empty queue.
  turnTo(100)
  log = []
  score('m17', [1, 0], incident('goal', 2, 'Lund'))
  turnTo(120)
  score('m19', [0, 1], incident('goal', 2, 'Berg', { side: 'away' }))
  turnTo(123)
  // The goal of m19 plays until 125, so this one has to wait two seconds. The list repeats the
  // first goal because an answer carries all incidents so far, not just the new one.
  score('m17', [2, 0], incident('goal', 2, 'Lund'), incident('goal', 3, 'Dahl'))
  turnTo(127)
  // Leaving Dahl's goal out is what takes it back. Its scene would have run until 130, but the
  // correction cuts in at 127.
  score('m17', [1, 0], incident('goal', 2, 'Lund'))
  turnTo(140)
  expect(log).toEqual([
    '100 m17: Goal',
    '105 m17: collapsed, 1–0',
    '115 m18: collapsed, 0–0',
    '120 m19: Goal',
    '123 m19: Goal, 1 wait',
    '125 m17: Goal',
    // What is wrong by now goes at once.
    '127 m17: Correction',
    '132 m17: collapsed, 1–0',
  ])
})

test('the pointer rests on the bar: a goal elsewhere waits for it, and a scene stays under it for a while', () => {
  kickOffAll()
  turnTo(100)
  // With an empty log the next drawing is noted even if nothing changed, which is why m14 appears
  // at 100 although its turn began at 96.4.
  log = []
  bar.hover(true)
  turnTo(110)
  score('m17', [1, 0], incident('goal', 2, 'Lund'))
  turnTo(200)
  bar.hover(false)
  turnTo(202)
  bar.hover(true)
  turnTo(220)
  expect(log).toEqual([
    '100 m14: collapsed, 0–0',
    '100.15 m14: expanded, 0–0',
    '200 m17: Goal',
    // Five seconds, and three for the pointer.
    '208 m17: expanded, 1–0',
  ])
})

// --- the afternoon ---

function turnTo(second: number): void {
  // Takes a point in time counted from kick-off, not a span: from 100, turnTo(120) advances by 20
  // seconds.
  stage.clock.advance(second - seconds(stage.clock.now()))
}

function kickOffAll(): void {
  const status = { phase: 'live', clock: "1'" } as const
  // One call for all forty, so that the kick-offs arrive in a single answer and compete for the
  // bar at the same instant.
  serve(...matches.map((event) => ({ ...event, status, score: { home: 0, away: 0 } })))
}

/** The service tells a match's score and its goals. */
function score(id: string, [home, away]: [number, number], ...incidents: Incident[]): void {
  // Builds on the latest copy of the match, so it stays live, while score and incidents are
  // replaced as a whole.
  serve({ ...matches.find((event) => event.id === id)!, score: { home, away }, incidents })
}

/** A new answer of the service, as synchronisation hands it on. */
function serve(...changed: Event[]): void {
  const now = stage.clock.now()
  const answer = matches.map((event) => changed.find(({ id }) => id === event.id) ?? event)
  const { moments: ledger } = stage.snapshot.state
  // Detection compares the old matches with the answer, so it has to run before matches is
  // overwritten below.
  const { moments, aliases } = MomentDetector.detect(matches, answer, { players: [] }, registry, ledger, now)
  for (const alias of aliases) MomentLedger.addAlias(ledger, alias)
  // Replaced before the coordinator hears of the moments, so that a redraw it sets off already
  // finds the new score.
  matches = answer
  stage.know(...answer)
  const book = AppSettings.alertLevelBook(stage.settings.settings)
  const accepted = moments
    .filter((moment) => MomentLedger.accept(ledger, moment))
    .map((moment) => {
      const event = answer.find(({ id }) => id === moment.eventId)!
      return { moment, reasons: AnimationEligibility.reasons(moment, event, stage.follows.active, {}, book) }
    })
  stage.coordinator.accept(accepted, now)
}

// --- the bar ---

function barOf({ clock, coordinator, follows, settings }: SceneStage): IslandController {
  const controller = new IslandController({
    state: islandState({
      // A getter, because serve puts a new array into matches each time; a plain value would stay
      // with the scheduled matches of the beginning, none of them live.
      get liveEvents() {
        return matches.filter(({ status }) => status.phase === 'live')
      },
      get knownEvents() {
        return stage.knownEvents
      },
    }),
    settings,
    follows,
    coordinator: islandCoordinator(coordinator),
    streamWindow: { openEventId: undefined, open: () => {} },
    surface: { draw: note, hide: () => {} },
    now: clock.now,
    schedule: clock.schedule,
    screens: () => [display()],
    open: () => {},
    openSettings: () => {},
    systemTimeZone: () => 'UTC',
  })
  // Without this link a scene that starts or ends in the coordinator would not reach the bar by
  // itself.
  coordinator.onChange(() => controller.refresh())
  controller.start()
  return controller
}

function note({ state }: IslandDrawing): void {
  const { active, badgeCount } = stage.coordinator
  const { eventId, score } = state.content
  const second = seconds(stage.clock.now())
  // Parts that do not apply become false and are filtered out when the line is joined, which
  // leaves just "Goal" for a full scene with nothing waiting.
  const scene = active && [
    MomentKind.title(active.presentation.entry.key.kind),
    active.presentation.variant === 'compact' && 'cut short',
    badgeCount > 0 && `${badgeCount} wait`,
  ]
  const shown = state.kind === 'scene' && scene ? scene.filter(Boolean).join(', ') : `${state.kind}, ${score}`
  const line = `${eventId}: ${shown}`
  // The leading time is cut from the last entry before comparing, so "100 m17: Goal" counts as
  // "m17: Goal" and a redraw that shows the same thing adds no line.
  if (log.at(-1)?.replace(/^\S+ /, '') !== line) log.push(`${second} ${line}`)
}

function seconds(instant: number): number {
  return (instant - kickOff) / SECOND
}
