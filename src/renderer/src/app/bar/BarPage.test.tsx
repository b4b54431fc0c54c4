// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { IslandContent } from '../../../../core/content/IslandContent'
import { RendererRegistry } from '../../../../core/renderers/RendererRegistry'
import { AppSettings } from '../../../../core/settings/AppSettings'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { type BarAnnouncement, type BarChrome, BarScene } from '../../../../shared/BarScene'
import type { ScoreBarView } from '../../../../shared/ScoreBarView'
import { kickOff, match } from '../../../../testing/match'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { appSnapshot } from '../../../../testing/snapshot'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { BarPage } from './BarPage'

/**
 * The score is fixed at 2-1, as plate() finds its button by it.
 */
const live = match('football', 'live', { score: { home: 2, away: 1 } })
const content = IslandContent.make({
  event: live,
  renderer: new RendererRegistry().renderer('football'),
  colours: {},
  artworkKinds: new Set(),
  timeZone: 'UTC',
  now: kickOff,
  hidesScores: false,
})

/** What the page asked of the main process, in order. */
let calls: string[]
/** What the main process tells the page. */
let tell: {
  covered: (on: boolean) => void
  chrome: (to: BarChrome) => void
  say: (it: BarAnnouncement) => void
}
/**
 * Goes on rising across the tests, because the store outlives each of them.
 */
let revision = 0

beforeEach(() => {
  vi.useFakeTimers()
  calls = []
  tell = {} as typeof tell
  // Keeps the page's listener under a short name, so a test can speak as the main process. The
  // parameter is of type never because the three listeners take different arguments, and never
  // fits them all.
  const listen = (name: keyof typeof tell) => (listener: never) => {
    tell[name] = listener
    return () => {}
  }
  vi.stubGlobal('tallyfin', {
    onBarCovered: listen('covered'),
    onBarChrome: listen('chrome'),
    onBarAnnounce: listen('say'),
    // Cuts off the four characters of "bar.", so "bar.open" is noted as "open", with any arguments
    // after it.
    call: async (path: string, args: unknown[]) => void calls.push([path.slice(4), ...args].join(' ')),
  })
  // The store is filled before the page mounts, so the first render already has a match.
  show({})
  render(<BarPage />)
  // Checks the greeting and also takes it off the list, so each test starts with no calls.
  expect(told()).toEqual(['pageReady'])
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/**
 * Empties the list as it reads it. Each expectation therefore sees only what was sent since the
 * one before.
 */
const told = () => calls.splice(0)
const button = (name: string | RegExp) => screen.queryByRole('button', { name })
/**
 * Null when no match is shown, which some tests look for.
 */
const plate = () => button(/^Northgate 2, Southport 1/)
const grip = () => screen.queryByTitle('Drag to change the size')

/**
 * The changes are laid over a visible bar with its match, not over the last call. So show({})
 * takes back an offer that show({ offer: true }) made.
 */
function show(changes: Partial<ScoreBarView>, settings = AppSettings.make()): void {
  revision += 1
  const scoreBar = { ...appSnapshot().scoreBar, visible: true, content, ...changes }
  const state = { ...initialData, liveEvents: [live] }
  const versions = { scoreBar: revision, settings: revision }
  act(() => snapshotStore.receive(appSnapshot({ state, scoreBar, settings }, revision, versions)))
}

/**
 * The vertical position stays 0, so the distance moved is the difference in screenX. A buttons
 * value of 1 means the main button is held and 0 that none is.
 */
function pointer(
  type: 'Down' | 'Move' | 'Up',
  screenX: number,
  buttons = 1,
  on: Element = plate()!,
  pointerId = 1,
): void {
  fireEvent[`pointer${type}`](on, { pointerId, button: 0, buttons, screenX, screenY: 0 })
}

/** A press that moves so far, and the click that the browser makes of it. */
function press(distance: number): string[] {
  pointer('Down', 0)
  pointer('Move', distance)
  pointer('Up', distance, 0)
  fireEvent.click(plate()!)
  return told()
}

// The limit is 4 pixels: 3.9 is still a click, 4 is a drag, and the click after a drag is
// swallowed. The last press shows that only that one click is lost.
it('opens the match by a click, and moves by a drag', () => {
  expect(press(3.9)).toEqual(['open'])
  expect(press(4)).toEqual(['dragStart', 'dragMove', 'dragEnd'])
  expect(press(0)).toEqual(['open'])
})

// The move and the release land on the document's root, outside the page's own element, so only
// listeners on the window can hear them.
it('follows a pointer that has left it at once', () => {
  pointer('Down', 0)
  pointer('Move', 500, 1, document.documentElement)
  pointer('Up', 500, 0, document.documentElement)
  expect(told()).toEqual(['dragStart', 'dragMove', 'dragEnd'])
})

it('follows whatever pointer moves while one is pressed, as in virtual machines', () => {
  const other = (type: 'Move' | 'Up', screenX: number, buttons: number) =>
    pointer(type, screenX, buttons, plate()!, 2)
  pointer('Down', 0)
  // One that only lies about.
  other('Move', 50, 0)
  // The second pointer moves with a button held and so carries on the press of the first. Its
  // earlier move to 50 had no button down and started nothing.
  other('Move', 60, 1)
  expect(told()).toEqual(['dragStart', 'dragMove'])
  pointer('Up', 60, 0)
  expect(told()).toEqual(['dragEnd'])

  pointer('Down', 0)
  other('Move', 50, 1)
  // A release by either pointer ends the drag. The first pointer's move to 60 after it adds no
  // call.
  other('Up', 50, 0)
  pointer('Move', 60)
  expect(told()).toEqual(['dragStart', 'dragMove', 'dragEnd'])

  // The release was lost.
  pointer('Down', 0)
  other('Move', 50, 1)
  // Once the second pointer has dragged, its move without a button means that the release went
  // unheard, so dragLost comes before dragEnd.
  other('Move', 60, 0)
  expect(told()).toEqual(['dragStart', 'dragMove', 'dragLost', 'dragEnd'])
})

it('ends a drag whose release was lost at the next move, or else at the next press', () => {
  const loseDrag = () => {
    pointer('Down', 0)
    pointer('Move', 50)
    expect(told()).toEqual(['dragStart', 'dragMove'])
  }
  loseDrag()
  // No button is down any more, which gives the lost release away. The click after it must not
  // open the match.
  pointer('Move', 60, 0)
  fireEvent.click(plate()!)
  expect(told()).toEqual(['dragLost', 'dragEnd'])
  loseDrag()
  // With no move in between, the new press itself finds the old drag open, closes it first and
  // then counts as an ordinary click.
  expect(press(0)).toEqual(['dragLost', 'dragEnd', 'open'])
})

it('offers the pin only where the bar leaves by itself', () => {
  fireEvent.click(button('Keep the score bar on screen')!)
  show({ kept: true })
  // The button keeps its name in both states, and only its title tells what a press would do.
  expect(button('Keep the score bar on screen')!.title).toBe('Let it leave')
  show({ mode: 'always' })
  expect(button('Keep the score bar on screen')).toBeNull()
  fireEvent.click(button('Watch later')!)
  fireEvent.click(button('Hide the score bar')!)
  fireEvent.contextMenu(plate()!)
  expect(told()).toEqual(['keep', 'watchLater', 'hide', 'showMenu'])
})

it('shows whether its match is watched later', () => {
  const isOn = () => button('Watch later')!.getAttribute('aria-pressed')
  const before = isOn()
  const settings = AppSettings.make()
  // The button's state comes from the settings, by the id of the match, and not from the press
  // itself.
  settings.shield.events.add(live.id)
  show({}, settings)
  expect([before, isOn()]).toEqual(['false', 'true'])
})

it('is resized by its grip alone, also when that goes from under the pointer', () => {
  act(() => tell.chrome({ grip: 'topLeft', intro: false }))
  pointer('Down', 0, 1, grip()!)
  pointer('Move', 50, 1, grip()!)
  // Covering the bar removes the grip in mid-drag, yet resizeEnd is still sent. No dragStart
  // appears, so the page did not take the gesture for a move of the bar.
  act(() => tell.covered(true))
  expect([told(), grip()]).toEqual([['resizeStart', 'resizeMove', 'resizeEnd'], null])
  // The click that follows a resize falls on the plate and must not open the match.
  fireEvent.click(plate()!)
  expect(told()).toEqual([])
  act(() => tell.covered(false))
  // Only the main button resizes.
  fireEvent.pointerDown(grip()!, { pointerId: 1, button: 2 })
  expect(told()).toEqual([])
})

it('shows a newcomer its grip for eight seconds', () => {
  const isShown = () => plate()!.parentElement!.hasAttribute('data-grip')
  act(() => tell.chrome({ grip: 'topLeft', intro: true }))
  act(() => vi.advanceTimersByTime(5000))
  // New chrome without the intro, 5000 ms in, does not cut the eight seconds short: at 7999 ms the
  // grip is still marked, at 8000 no longer.
  act(() => tell.chrome({ grip: 'topRight', intro: false }))
  act(() => vi.advanceTimersByTime(2999))
  expect(isShown()).toBe(true)
  act(() => vi.advanceTimersByTime(1))
  expect(isShown()).toBe(false)

  act(() => tell.chrome({ grip: 'topLeft', intro: true }))
  act(() => vi.advanceTimersByTime(8000))
  // An offer takes the match away and gives it back. The intro must not start again with it.
  show({ offer: true })
  show({})
  expect(isShown()).toBe(false)
})

it('keeps the match under a scene, without its controls', () => {
  act(() => tell.covered(true))
  // There is nothing left to show, but the last match stays for as long as the scene covers it.
  // Uncovered, it goes at once.
  show({ visible: false })
  expect([plate() !== null, button('Hide the score bar')]).toEqual([true, null])
  act(() => tell.covered(false))
  expect(plate()).toBeNull()
})

it('makes its offer in place of the match', () => {
  show({ offer: true })
  expect([plate(), screen.getAllByRole('status')[0]!.textContent]).toEqual([null, 'Hidden in full screen'])
  // The page's menu is not offered here, so showThisTime is the only call.
  fireEvent.contextMenu(button('Show this time')!)
  fireEvent.click(button('Show this time')!)
  expect(told()).toEqual(['showThisTime'])
})

it('says what a scene shows, the same words twice too', () => {
  const { entry } = BarScene.wire(presentation(moment('goal', { side: 'home' })))
  const said = () => document.querySelector('[aria-live]')!.firstElementChild
  act(() => tell.say({ entry, spoilerSafe: false }))
  const first = said()!
  // A screen reader speaks when the live region changes, so the same words need a new element to
  // be heard twice.
  act(() => tell.say({ entry, spoilerSafe: false }))
  expect([said()!.textContent, said() === first]).toEqual([first.textContent, false])
  // The same goal without its score or scorer, for someone who is not to know yet.
  act(() => tell.say({ entry, spoilerSafe: true }))
  expect(said()!.textContent).toBe('Update, Northgate v Southport')

  // By now "Watch later" may hide the score that was said.
  act(() => vi.advanceTimersByTime(5000))
  expect(said()).toBeNull()
})
