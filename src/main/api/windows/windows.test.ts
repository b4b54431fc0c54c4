/*
 * Tests the window handlers by calling them by path with loose arguments, as a page would, so that
 * wrong types can be sent too. Each test gets a new ApiStage, which notes the calls that reach the
 * shell and gives access to the environment and its seams. Time moves only when a test runs the
 * stage's clock, which is how the score bar's coming and going is checked. Some tests replace a
 * shell method to decide what it answers.
 */
import { beforeEach, expect, it } from 'vitest'
import { AlertKind } from '../../../core/model/AlertKind'
import { ApiStage } from '../../../testing/ApiStage'
import { match } from '../../../testing/match'
import { moment } from '../../../testing/moment'
import type { TrayMenuItem } from '../../menus/TrayMenuItem'

let stage: ApiStage
/**
 * 201 characters, used as a presentation id that sceneStarted has to pass over.
 */
const long = 'x'.repeat(201)
/**
 * Reading also empties the list, so an expectation sees only what was told since the last one.
 */
const told = () => stage.told.splice(0)

beforeEach(() => {
  stage = new ApiStage()
})

// Each key holds the words of a refusal, and each entry a path with its arguments. A path alone
// tests the missing argument.
it('refuses what no window offers', () =>
  stage.expectRefusals({
    'an alarm action it does not offer': [['alarm.act', 'stop'], ['alarm.act']],
    'a fix it does not offer now': [['banners.fixHealth', 'retryNow']],
    'a choice it cannot read': [['bar.setShows', 'never']],
    'a switch it cannot read': [['bar.setHidesOverFullScreen', 1]],
    'a size it cannot read': [['bar.setScale', '1.2'], ['bar.setScale', Number.NaN], ['bar.setScale']],
    'the mute switch': [['stream.setMuted', 'true']],
    'the pin switch': [['stream.setPinned', 1]],
    'a stream window size it does not offer': [['stream.setSize', 'S']],
  }))

// These handlers ignore a bad value instead of refusing it. 2.5 is a number but no whole count,
// and the ids are empty or too long.
it('passes over what its own pages report late or badly', async () => {
  for (const [path, ...args] of [
    ['bar.sceneReady', '3'],
    ['bar.sceneClosed', 2.5],
    ['bar.sceneStarted', 1, ''],
    ['bar.sceneStarted', 1, long],
    ['bar.hover', 'yes'],
    ['shell.flyoutHeight', '300'],
    ['shell.previewSound', 'Horn'],
    ['shell.previewSound', '../horn'],
  ] as const) {
    expect(await stage.call(path, ...args)).toBeUndefined()
  }
  // A link always gets an answer, so here the bad value gives false and not undefined.
  expect(await stage.call('shell.openExternal', 7)).toBe(false)
  // The quiet answers alone would not show that the shell was left out of it; the empty list does.
  expect(told()).toEqual([])
})

it('takes the flyout away before the main window comes, whatever was asked for', async () => {
  const show = (route: string) => ['hideFlyout', `openApp {"how":"show","route":${route}}`]
  await stage.call('shell.openApp')
  expect(told()).toEqual(['hideFlyout', 'openApp'])
  // A tab's route is built from its kind alone, so the id of 7 does not arrive.
  await stage.call('shell.openApp', { kind: 'competitions', id: 7 })
  expect(told()).toEqual(show('{"kind":"competitions"}'))
  await stage.call('shell.openMatch', 'fb:m:1')
  expect(told()).toEqual(show('{"kind":"event","id":"fb:m:1"}'))

  const refused = [
    [{ kind: 'team', id: 'a' }, 'Tallyfin refused a page it does not know.'],
    [{ kind: 'event', id: '' }, 'Tallyfin refused an id.'],
  ] as const
  for (const [route, words] of refused)
    await expect(stage.call('shell.openApp', route)).rejects.toThrow(words)
  // Both routes were refused after the flyout had gone and before openApp was reached: two calls
  // to hide, none to open.
  expect(told()).toEqual(['hideFlyout', 'hideFlyout'])
})

it('offers the crash, and answers without one', async () => {
  // A wait of 0 is the handler's own fallback for when there is no offer.
  expect(await stage.call('crash.offer')).toEqual({ waitMs: 0 })
  expect(await stage.call('crash.settle')).toBeUndefined()
})

it("runs a fix that is offered, and hides the service's notice until it says something else", async () => {
  const { environment, seams } = stage
  seams.notifier.permission = 'notDetermined'
  // The fix must be among the current issues when it is asked for, so health has to look again
  // after the permission was changed.
  await stage.call('settings.recheckHealth')
  await stage.call('banners.fixHealth', 'askNotifications')
  expect(seams.notifier.timesAsked).toBe(1)

  // With no notice in the state, dismissing returns early and stores nothing.
  await stage.call('banners.dismissNotice')
  expect(stage.settings.dismissedNotice).toBeUndefined()
  environment.state.notice = { message: 'Back at noon' }
  await stage.call('banners.dismissNotice')
  expect(stage.settings.dismissedNotice).toBe('Back at noon')
})

// --- the score bar ---

/** A person whose team plays, with the bar drawn and held back by the "moments" mode. */
function playing() {
  const { followStore, state, island } = stage.environment
  const live = match('football', 'live')
  followStore.followTeam(live.home!, 'football', undefined, AlertKind.defaults('football'))
  state.liveEvents = [live]
  // Refreshed last, once the followed team and its live match are both in place.
  island.refresh()
}

it('shows the score bar when it was asked for', async () => {
  const { environment } = stage
  // Counts the changes that the store reports; choose sets it back to 0 before each choice.
  let writes = 0
  environment.settingsStore.onChange(() => writes++)
  const choose = async (choice: string) => {
    writes = 0
    await stage.call('bar.setShows', choice)
    const { islandEnabled, islandScenesOnly } = stage.settings
    return [islandEnabled, islandScenesOnly, environment.scoreBarMode, writes]
  }
  // No change is reported, as both flags already had these values and the mode is not counted
  // among the settings.
  expect(await choose('always')).toEqual([true, false, 'always', 0])
  expect(await choose('off')).toEqual([false, false, 'always', 1])
  expect(await choose('off')).toEqual([false, false, 'always', 0])
  expect(await choose('moments')).toEqual([true, false, 'moments', 1])
  // While only animations show, the mode reads 'always', yet the stored choice stays 'moments', as
  // the next line checks.
  expect(await choose('animations')).toEqual([true, true, 'always', 1])
  expect(stage.seams.scoreBarQuickAccess.stored).toBe('moments')
  expect(await choose('moments')).toEqual([true, false, 'moments', 1])
})

it('counts a scene from the first frame that its window drew, and ends it for a drag', async () => {
  const { environment, seams } = stage
  const reasons = new Set(['matchFollow' as const])
  await stage.program.start()
  environment.settingsStore.setDefaultAlertLevel('everyMoment')
  playing()
  environment.coordinator.accept([{ moment: moment('goal', { id: 'goal' }), reasons }], seams.clock.now())
  const toldScene = () => seams.scoreBar.told.splice(0).filter((word) => word !== 'show')
  expect(toldScene()).toEqual(['announce', 'play goal'])

  // The stage's shell answers undefined here, so the handler does not report the scene as started.
  await stage.call('bar.sceneStarted', 1, 'goal')
  expect(toldScene()).toEqual([])
  // From now on the shell confirms the scene by giving its id back, and the same report gets
  // through to the bar.
  stage.shell.barSceneStarted = (_cycle, id) => id
  await seams.clock.run(1)
  await stage.call('bar.sceneStarted', 2, 'goal')
  expect(toldScene()).toEqual(['refresh'])
  await stage.call('bar.dragStart')
  // Starting a drag ends the running scene before the bar is marked as busy.
  expect(toldScene()).toEqual(['end'])
  expect(told().at(-1)).toBe('barDragStart')

  // The move between the two waits reports the drag as busy again. The bar is still there after 18
  // on the clock and goes as soon as the drag ends.
  await seams.clock.run(9)
  await stage.call('bar.dragMove')
  await seams.clock.run(9)
  expect(environment.scoreBar.onScreen).toBe(true)
  await stage.call('bar.dragEnd')
  expect(environment.scoreBar.onScreen).toBe(false)
})

it('shows itself at its new size', async () => {
  playing()
  // Long enough for the bar to have left the screen, so that what shows it next is the new size.
  await stage.seams.clock.run(60)
  expect(stage.environment.scoreBar.onScreen).toBe(false)
  // Neither size is taken as sent: 5 reaches the shell as 2, and 0.83 as 0.85.
  for (const scale of [5, 0.83]) await stage.call('bar.setScale', scale)
  expect([told(), stage.environment.scoreBar.onScreen]).toEqual([['barSetScale 2', 'barSetScale 0.85'], true])
  await stage.seams.clock.run(8.1)
  expect(stage.environment.scoreBar.onScreen).toBe(false)
})

it('stays on screen while its menu is open, and no longer when none could open', async () => {
  playing()
  await stage.seams.clock.run(60)
  let items: readonly TrayMenuItem[] = []
  let close = () => {}
  // Keeps the items and the callback, so the test decides when the menu closes.
  stage.shell.barMenu = (menu, closed) => {
    items = menu
    close = closed
  }
  // Open on screen first: a menu is opened on what shows.
  await stage.call('bar.reset')
  await stage.call('bar.showMenu')
  // Longer than the 8.1 after which a mere peek is over, so it is the open menu that holds the
  // bar.
  await stage.seams.clock.run(20)
  expect(stage.environment.scoreBar.onScreen).toBe(true)
  const label = (item: TrayMenuItem) => ('label' in item ? item.label : '---')
  expect(items.map(label)).toEqual([
    'Keep on screen',
    '---',
    'Open match',
    'Watch later',
    '---',
    'Hide this match',
    'Hide for 1 hour',
    'Hide for today',
    'Turn off the score bar',
    '---',
    'Only for animations',
    '---',
    'Settings…',
    '---',
    'Drag the bar to move it, and drag its corner to change its size.',
  ])
  expect(items.at(-1)).toMatchObject({ enabled: false })
  // Asked for again, it ends as the next one takes its place.
  const closeFirst = close
  await stage.call('bar.showMenu')
  // The first menu carries number 1 while the count stands at 2, so its late end is ignored. Only
  // the second one's close lets the bar go.
  closeFirst()
  expect(stage.environment.scoreBar.onScreen).toBe(true)
  close()
  expect(stage.environment.scoreBar.onScreen).toBe(false)

  await stage.call('bar.setShows', 'always')
  await stage.call('bar.showMenu')
  // With the bar always shown, 'Keep on screen' and the line below it are left out.
  expect(items.map(label).slice(0, 2)).toEqual(['Open match', 'Watch later'])
  close()
  await stage.call('bar.setShows', 'moments')
  await stage.seams.clock.run(8.1)

  // A menu that fails to open never calls back. The handler ends the hold itself before it passes
  // the error on, so the bar leaves once the peek from the reset is over.
  stage.shell.barMenu = () => {
    throw new Error('no menu')
  }
  await stage.call('bar.reset')
  await expect(stage.call('bar.showMenu')).rejects.toThrow('no menu')
  await stage.seams.clock.run(8.1)
  expect(stage.environment.scoreBar.onScreen).toBe(false)
})
