/*
 * Runs the whole program on its test seams and checks the score bar by the commands its windows
 * were told and by the environment's own view of it. A shared setup starts the program with one
 * followed live football match and lets a minute pass. Each test then changes a setting, a moment
 * or the service's answer, and mostly lets time run before it looks. Looking empties the log of
 * commands, so an expectation covers just what came since the look before.
 */
import { beforeEach, expect, it } from 'vitest'
import { AlertKind } from '../../core/model/AlertKind'
import type { Event } from '../../core/model/Event'
import type { MomentKind } from '../../core/moments/MomentKind'
import { kickOff, match } from '../../testing/match'
import { moment } from '../../testing/moment'
import type { TestSeams } from '../../testing/seamsOver'
import { TestProgram } from '../../testing/TestProgram'
import { testSeams } from '../../testing/testSeams'
import { SnapshotPublisher } from '../SnapshotPublisher'
import type { AppEnvironment } from './AppEnvironment'
import { snapshotSections } from './snapshotSections'

let program: TestProgram
let environment: AppEnvironment
let seams: TestSeams

/**
 * The start is set 1,800,000 ms, thirty minutes, before kickOff. A test that needs a goal passes
 * another home score.
 */
const live = (home = 0): Event =>
  match('football', 'live', { score: { home, away: 0 }, startTime: kickOff - 1_800_000 })

/** The score bar of a person whose team has played for half an hour. */
beforeEach(async () => {
  program = new TestProgram(testSeams())
  ;({ environment, seams } = program)
  const { followStore, settingsStore } = environment
  settingsStore.setDefaultAlertLevel('everyMoment')
  followStore.followTeam(live().home!, 'football', undefined, AlertKind.defaults('football'))
  // The match is in place before the program starts, so that whatever the start fetches already
  // has it at 0–0.
  seams.service.live = [live()]
  await program.start()
  await program.pass(60)
  // Drops what the start itself told the bar, so that each test begins with an empty log.
  told()
})

/** What the bar's windows were told since the last look. */
const told = () => seams.scoreBar.told.splice(0).join(', ')
/**
 * Hands moments straight to the coordinator, with no change of score at the service. The kind
 * doubles as the moment's id, so one call should name a kind once.
 */
const happens = (...kinds: MomentKind[]) =>
  environment.coordinator.accept(
    kinds.map((kind) => ({ moment: moment(kind, { id: kind }), reasons: new Set(['matchFollow' as const]) })),
    seams.clock.now(),
  )

// --- scenes ---

it('plays each scene for its length from its first frame, and the next one in its place', async () => {
  // Both moments arrive together, but only the first is played; the red card has to wait for its
  // turn.
  happens('goal', 'red_card')
  expect(told()).toBe('announce, play goal, show')
  // These two seconds pass before the window reports a first frame. They don't count towards the
  // scene, whose length runs from that report.
  await program.pass(2)
  environment.scoreBarSceneStarted('goal')
  expect(told()).toBe('refresh')
  await program.pass(4.9)
  expect(told()).toBe('')
  // After 4.9 seconds the goal still plays; 0.2 more make 5.1, and the red card has followed. The
  // goal's scene therefore ends between those two points.
  await program.pass(0.2)
  expect(told()).toBe('announce, play red_card')

  // A drag ends it.
  environment.endScoreBarScene()
  expect([told(), environment.scoreBar.kind]).toEqual(['end', 'collapsed'])
  // A window's report that comes after the end of its scene must not start anything again.
  environment.scoreBarSceneStarted('goal')
  expect(told()).toBe('')
})

it('sends the scene of a goal before the snapshot with its score', async () => {
  // The publisher writes the scores it sends into the same log as the bar's commands, so that one
  // string shows the order of both.
  const publisher = new SnapshotPublisher(
    {
      sections: () => snapshotSections(environment),
      onChange: (listener) => environment.onChange(listener),
      send: ({ state }) => {
        const [shown] = state?.liveEvents ?? []
        if (shown) seams.scoreBar.told.push(`${shown.score.home}–${shown.score.away} in the snapshot`)
      },
    },
    {
      now: seams.now,
      // The publisher counts its delay in milliseconds, the seams in seconds: 500 becomes 0.5.
      setTimer: (run, delay) => seams.schedule(delay / 1000, run),
      clearTimer: (cancel) => (cancel as () => void)(),
      immediate: setImmediate,
    },
  )
  const { state, scoreBar, streamWindow } = publisher.current()
  expect([state.liveEvents, scoreBar.visible, streamWindow]).toMatchObject([
    [{ id: 'fb:m:1' }],
    true,
    { muted: false, pinned: true, size: 'medium' },
  ])
  seams.service.live = [live(1)]
  await program.pass(12)
  // The pattern is tied to the beginning only, so later snapshots may follow without failing the
  // test.
  expect(told()).toMatch(/^announce, play goal, show, 1–0 in the snapshot/)
})

// --- when the bar is on screen ---

it.each<[string, () => void, string]>([
  ['comes up for a break', () => {}, 'show'],
  ['but not of a muted match', () => environment.settingsStore.mute('fb:m:1', seams.now()), ''],
  ['nor where its result is hidden', () => environment.settingsStore.setShield(true, 'fb:m:1'), ''],
])('%s', async (_, choose, expected) => {
  environment.settingsStore.setDefaultAlertLevel('startAndResult')
  choose()
  await program.pass(60)
  // The choice has had a minute to take effect, and what it told is dropped here. The expected
  // text is then the doing of the break alone.
  told()
  seams.service.live = [{ ...live(), status: { phase: 'break', periodLabel: 'HT' } }]
  await program.pass(12)
  expect(told()).toBe(expected)
})

it('keeps the bar, or lets it go, by the shortcut, the tray and its pin', () => {
  expect(environment.scoreBarToggle).toMatchObject({ label: 'show', enabled: true })
  // The shortcut and then the tray go through the same round. Each leaves the bar hidden and not
  // kept, which is where the next one has to begin.
  for (const press of [() => environment.quickToggleScoreBar(), () => environment.toggleScoreBarKeep()]) {
    press()
    expect([told(), environment.scoreBar.kept]).toEqual(['show', true])
    press()
    expect([told(), environment.scoreBar.kept]).toEqual(['hide', false])
  }

  environment.setScoreBarMode('always')
  expect([told(), seams.scoreBarQuickAccess.stored]).toEqual(['show', 'always'])
  // Even in the mode "always" the shortcut hides the bar and leaves it without content; a second
  // press brings it back.
  environment.quickToggleScoreBar()
  expect([told(), environment.scoreBar.visible, environment.scoreBar.content]).toEqual([
    'hide',
    false,
    undefined,
  ])
  environment.quickToggleScoreBar()
  expect([told(), environment.scoreBar.visible]).toEqual(['show', true])
})

it('comes for every scene while it shows only those, and then as it was chosen', () => {
  const { island } = environment
  island.setOnlyAnimations(true)
  // The mode reads "always" while the bar is hidden, because only a scene may bring it up now.
  expect([environment.scoreBarMode, environment.scoreBar.visible]).toEqual(['always', false])
  told()
  happens('goal')
  expect(told()).toBe('announce, play goal, show')
  const { settingsStore } = environment
  // The setting is written directly, not through the island. The mode then reads "moments", so the
  // "always" above lasted only as long as the setting.
  settingsStore.settings = { ...settingsStore.settings, islandScenesOnly: false }
  expect(environment.scoreBarMode).toBe('moments')
})

it('steps aside for a full-screen application, and comes back for this time or for good', async () => {
  seams.scoreBarQuickAccess.offersOn = true
  environment.setScoreBarMode('always')
  seams.fullScreenProbe.window = { x: 0, y: 0, width: 1920, height: 1080 }
  await program.pass(2)
  // The first full-screen window brings an offer instead of hiding the bar at once.
  expect(environment.scoreBar).toMatchObject({ offer: true, heldBack: false })
  environment.showScoreBarThisTime()
  expect(environment.scoreBar).toMatchObject({ offer: false, onScreen: true })

  // The next one after a while is another.
  seams.fullScreenProbe.window = undefined
  // With 130 seconds free of a full-screen window, the consent given above has run out, and the
  // same rectangle counts as a new case.
  await program.pass(130)
  seams.fullScreenProbe.window = { x: 0, y: 0, width: 1920, height: 1080 }
  await program.pass(10)
  expect(environment.scoreBar).toMatchObject({ heldBack: true, onScreen: false })
  environment.setHidesOverFullScreen(false)
  expect(environment.scoreBar).toMatchObject({ heldBack: false, onScreen: true })

  // A probe that fails has seen nothing.
  environment.setHidesOverFullScreen(true)
  seams.fullScreenProbe.fullScreenWindow = () => {
    throw new Error('no display')
  }
  await program.pass(4)
  // The bar stays although hiding is on again and the last rectangle the probe gave filled a
  // screen.
  expect(environment.scoreBar.onScreen).toBe(true)
})
