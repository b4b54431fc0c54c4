/*
 * Drives a ScoreBarWindow against a fake Electron and checks what the person would see: where the
 * bar and its scene window stand, which is on screen, and what their pages are sent. The shared
 * desk holds the displays, the pointer, the focused window, every window made and a log of calls,
 * so a test changes the desk, emits the matching event and reads the result back. Nothing paints
 * or answers by itself: a test emits ready-to-show and calls barPageReady, sceneReady and
 * sceneClosed in the pages' stead. Scenes are numbered by cycle from 1 for each ScoreBarWindow,
 * and a close must name the cycle that plays.
 */
import { nativeTheme, screen } from 'electron'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { BarSceneMessage, WirePresentation } from '../../shared/BarScene'
import type { Corner } from '../../shared/barSizes'
import { sceneNamed } from '../../testing/BarScreen'
import { desk, displayAt, FakeWindow } from '../../testing/FakeWindow'
import { temporaryFolder } from '../../testing/temporaryFolder'
import type { Rectangle } from '../windows/rectangles'
import { WindowStateStore } from '../windows/WindowStateStore'
import { cornerPoint, homeSideOn } from './barPlacement'
import { ScoreBarWindow } from './ScoreBarWindow'

// Vitest lifts this call above the imports, so the factory has to import the fake itself and can't
// use the names imported above.
vi.mock('electron', async () => (await import('../../testing/FakeWindow')).fakeElectron)

/**
 * The scene's title begins with the bar's, so windows have to be looked up by the whole title.
 */
const bar = 'Tallyfin score bar'
const scene = 'Tallyfin score bar scene'

let state: WindowStateStore
let appeared: number
let pagesLost: number

beforeEach(() => {
  // Just these two are faked: tests move time on by hand, while other clocks run on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  desk.clear()
  appeared = 0
  pagesLost = 0
  // A new folder each time, so that no place, scale or intro count is carried over from the test
  // before.
  state = new WindowStateStore(temporaryFolder(), () => {})
})
afterEach(() => {
  vi.useRealTimers()
})

const make = (platform = 'win32', desktops?: string) =>
  new ScoreBarWindow({
    state,
    tips: true,
    platform,
    homeSide: homeSideOn(desktops),
    onAppeared: () => {
      appeared += 1
    },
    onPageLost: () => {
      pagesLost += 1
    },
  })

/** The newest windows of the bar. */
const open = (title: string) => desk.windows.findLast(({ options }) => options.title === title)!

/** The windows that were asked for this, in order. */
const callsOf = (call: string) =>
  desk.calls.flatMap((line) => (line.endsWith(`: ${call}`) ? line.slice(0, -call.length - 2) : []))

/**
 * The scene window paints first on purpose: it has to wait, as the bar isn't visible yet, and is
 * revealed right after the bar. Every hide throws both windows away, so this runs again for each
 * new pair.
 */
function showAll(window: ScoreBarWindow): void {
  window.show()
  for (const title of [scene, bar]) open(title).emit('ready-to-show')
  window.barPageReady()
}

/**
 * Moves the bar by x and y, not to them: the pointer starts at 0, 0, and has to be there before
 * dragStart reads it. The drop may still snap, clamp or align the place.
 */
function drag(window: ScoreBarWindow, x: number, y: number): void {
  desk.pointer = { x: 0, y: 0 }
  window.dragStart()
  desk.pointer = { x, y }
  window.dragMove()
  window.dragEnd()
}

it('shows the bar once its page has painted, and the scene window after it', () => {
  const window = make()
  showAll(window)
  expect([callsOf('show without focus'), appeared]).toEqual([[bar, scene], 1])
  // A second show answers true and neither shows nor makes a window again.
  expect([window.show(), callsOf('show without focus').length, desk.windows.length]).toEqual([true, 2, 2])
  expect(open(bar).bounds).toEqual({ x: 1604, y: 968, width: 300, height: 56 })
  // Both windows end at the same corner: 1604 + 300 and 1424 + 480 are 1904, 968 + 56 and 880 +
  // 144 are 1024.
  expect(open(scene).bounds).toEqual({ x: 1424, y: 880, width: 480, height: 144 })

  window.hide()
  expect([window.window, desk.windows.map((one) => one.isVisible())]).toEqual([undefined, [false, false]])
  // Listeners that stayed would pile up, as each opening adds its own.
  expect(screen.listenerCount('display-removed')).toBe(0)
})

// Ending a scene merely asks its page to close it. The window stays until sceneClosed, and a bar
// page that loads again in between mustn't hide it early.
it('has the scene window on screen on Linux only while a scene plays', () => {
  const window = make('linux')
  showAll(window)
  window.sceneReady(1)
  for (const cycle of [1, 2]) {
    expect([cycle, open(scene).isVisible()]).toEqual([cycle, false])
    window.playScene(sceneNamed('goal') as WirePresentation)
    window.endScene()
    // The bar's page has loaded again meanwhile.
    window.barPageReady()
    expect([cycle, open(scene).isVisible()]).toEqual([cycle, true])
    window.sceneClosed(cycle)
  }
  expect(open(scene).isVisible()).toBe(false)
  expect(callsOf('show without focus')).toEqual([bar, scene, scene])

  // On Wayland the pointer that drags the bar from under a scene is lost with the scene's window.
  window.playScene(sceneNamed('goal') as WirePresentation)
  // The scene closes in the middle of the drag, so its window has to outlast the close and goes
  // when the drop places it again.
  window.dragStart()
  window.sceneClosed(3)
  window.dragMove()
  expect(open(scene).isVisible()).toBe(true)
  window.dragEnd()
  expect(open(scene).isVisible()).toBe(false)

  // The other order: the drag is over before the scene closes, so the close itself hides the
  // window.
  window.playScene(sceneNamed('goal') as WirePresentation)
  window.dragStart()
  window.dragEnd()
  window.sceneClosed(4)
  expect(open(scene).isVisible()).toBe(false)
})

it('says a scene in the bar, and in the program’s window that is in front', () => {
  const window = make()
  const main = new FakeWindow({ title: 'Tallyfin' })
  const { entry } = sceneNamed('goal')
  const heardBy = ({ sent }: FakeWindow) => sent.filter(([channel]) => channel === 'bar:announce').length
  showAll(window)
  window.announce({ entry, spoilerSafe: false })
  desk.focused = main
  window.announce({ entry, spoilerSafe: false })
  // With the bar itself in front, the announcement mustn't reach it twice: it hears three for
  // three calls, and the main window just the one made while it had the focus.
  desk.focused = open(bar)
  window.announce({ entry, spoilerSafe: false })
  expect([heardBy(open(bar)), heardBy(main)]).toEqual([3, 1])
})

it('hears only the page of the scene window that is there', () => {
  const window = make()
  showAll(window)
  const play = () => open(scene).sent.length
  window.playScene(sceneNamed('goal') as WirePresentation)
  // The crash makes a second scene window, of generation 2. The scene asked for before it is kept,
  // and plays once that page is ready; the late word of generation 1 is passed over.
  open(scene).webContents.emit('render-process-gone', {}, { reason: 'crashed' })
  open(scene).emit('ready-to-show')
  window.sceneReady(1)
  expect(play()).toBe(0)
  window.sceneReady(2)
  expect(open(scene).sent).toMatchObject([['bar:scene', { kind: 'play', cycle: 1 }]])
  // The lost window's own end comes later, and concerns nobody.
  desk.windows.find(({ options }) => options.title === scene)!.emit('closed')
  // The bar, the lost scene window and its successor: the late closed event has made no fourth.
  expect(desk.windows).toHaveLength(3)
})

it('makes the bar anew when its window is lost, but not once it is to be hidden', () => {
  const window = make()
  showAll(window)
  open(bar).webContents.emit('render-process-gone')
  expect(pagesLost).toBe(1)
  open(bar).destroy()
  expect(window.window).toBeUndefined()
  // The renewal waits on a timer even when it is due at once, so time has to be moved on by 0 for
  // the new pair to be made.
  vi.advanceTimersByTime(0)
  open(bar).emit('ready-to-show')
  expect([desk.windows.length, window.isVisible]).toEqual([4, true])
  open(bar).destroy()
  // The window is gone already, but hiding also withdraws the wish for a bar, so the renewal that
  // is pending opens nothing.
  window.hide()
  vi.advanceTimersByTime(60_000)
  expect(desk.windows).toHaveLength(4)
})

it('tells the first three bars to show their grip', () => {
  const window = make()
  const intros = [1, 2, 3, 4].map(() => {
    showAll(window)
    // The first chrome message counts: the intro is told once per bar, and later messages to the
    // same page say false.
    const [, chrome] = open(bar).sent.find(([channel]) => channel === 'bar:chrome')!
    window.hide()
    return (chrome as { intro: boolean }).intro
  })
  expect(intros).toEqual([true, true, true, false])
})

describe('its place', () => {
  it('is remembered for each display, and the last one holds', () => {
    const window = make()
    showAll(window)
    drag(window, 500, -905)
    expect(open(bar).bounds).toMatchObject({ x: 2104, y: 62 })
    window.hide()
    showAll(window)
    expect([open(bar).bounds.x, window.displayId]).toEqual([2104, '2'])

    // Nothing was remembered for display 1, as the drag was dropped on display 2. The bar
    // therefore falls back to its first place there.
    desk.displays = desk.displays.slice(0, 1)
    screen.emit('display-removed')
    expect([open(bar).bounds, window.displayId]).toEqual([{ x: 1604, y: 968, width: 300, height: 56 }, '1'])
  })

  it.each([
    ['was unplugged', 'display-removed', 'display-added', [displayAt(1, 0)]],
    [
      'slept as a small one',
      'display-metrics-changed',
      'display-metrics-changed',
      [displayAt(1, 0), displayAt(2, 1920, { scaleFactor: 1.5, width: 640 })],
    ],
  ])('is taken again after its display %s', (_what, goes, comes, meanwhile) => {
    // The place taken meanwhile mustn't overwrite the remembered one, or the bar couldn't return
    // to the very same bounds. In the second case the display ends at 1920 + 640 = 2560, which is
    // left of the bar's right edge, so it has to move.
    const window = make()
    showAll(window)
    window.setScale(1.5)
    drag(window, 900, -500)
    const { bounds } = open(bar)
    const { displays } = desk
    desk.displays = meanwhile
    screen.emit(goes)
    expect(open(bar).bounds).not.toEqual(bounds)
    desk.displays = displays
    screen.emit(comes)
    expect(open(bar).bounds).toEqual(bounds)
  })

  it('follows the display that is chosen, and a later drag', () => {
    const window = make()
    showAll(window)
    window.showOn({ kind: 'display', id: '2', name: 'Second' })
    // The first place on display 1, moved by its width: 1604 + 1920 = 3524.
    expect(open(bar).bounds).toEqual({ x: 3524, y: 968, width: 300, height: 56 })
    expect(open(scene).bounds).toMatchObject({ x: 3344, y: 880 })
    drag(window, -1920, 0)
    window.hide()
    showAll(window)
    expect(window.displayId).toBe('1')
  })

  it('keeps its corner at another size, on screen or not', () => {
    const window = make()
    showAll(window)
    // Takes the right edge from 1904 to 1920, the edge of the display, so the bar lies nearest its
    // bottom right corner, which has to stay put.
    drag(window, 16, -100)
    const corner = ({ x, y, width, height }: Rectangle) => [x + width, y + height]
    const before = corner(open(bar).bounds)
    window.setScale(1.5)
    expect([open(bar).bounds.width, corner(open(bar).bounds)]).toEqual([452, before])
    window.hide()
    // Without a window the remembered place itself is recalculated, before the new scale is
    // stored: the old scale is needed to find the corner.
    window.setScale(0.8)
    showAll(window)
    expect([open(bar).bounds.width, corner(open(bar).bounds), window.scale]).toEqual([240, before, 0.8])
    window.reset()
    expect(open(bar).bounds).toEqual({ x: 1604, y: 968, width: 300, height: 56 })
  })

  it('is first between the start menu and the notifications on KDE', () => {
    const window = make('linux', 'KDE')
    showAll(window)
    const home = { x: 1063, y: 968, width: 300, height: 56 }
    expect(open(bar).bounds).toEqual(home)
    // Scenes open to the left.
    expect(open(scene).bounds).toMatchObject({ x: 883, width: 480 })
    drag(window, 500, 0)
    window.hide()
    showAll(window)
    expect(open(bar).bounds.x).toBe(1563)
    window.reset()
    expect(open(bar).bounds).toEqual(home)
    expect(homeSideOn('ubuntu:GNOME')).toBe('right')
  })

  it('is on whole device pixels', () => {
    desk.displays = [displayAt(1, 0, { scaleFactor: 1.5 })]
    const window = make()
    showAll(window)
    // An odd distance, since at a scale of 1.5 an odd coordinate falls between pixels: 101 gives
    // 151.5, while 102 gives 153.
    drag(window, -101, -101)
    const { x, y } = open(bar).bounds
    expect([(x * 1.5) % 1, (y * 1.5) % 1]).toEqual([0, 0])
  })
})

it('lies over the taskbar of Windows only while it is kept on top', () => {
  const window = make()
  showAll(window)
  // The work area ends at 1040 and the display at 1080, so a bar at 1024 lies wholly in reach of
  // the taskbar. Once it isn't kept on top it has to go back to 1040 - 56 = 984.
  drag(window, 0, 56)
  expect(open(bar)).toMatchObject({ bounds: { y: 1024 }, level: 'pop-up-menu' })
  vi.advanceTimersByTime(4100)
  // Two rounds within 4.1 seconds, each raising the bar before the scene, so that the scene stays
  // over it.
  expect(callsOf('top')).toEqual([bar, scene, bar, scene])
  window.setKeepOnTop(false)
  expect(open(bar)).toMatchObject({ bounds: { y: 984 }, level: undefined })
  vi.advanceTimersByTime(4100)
  expect(callsOf('top')).toHaveLength(4)
})

it('keeps to the work area on Linux', () => {
  const window = make('linux')
  showAll(window)
  drag(window, 0, 56)
  expect(open(bar)).toMatchObject({ bounds: { y: 984 }, level: 'floating' })
  vi.advanceTimersByTime(4100)
  expect(callsOf('top')).toEqual([])
})

/** The widths in pixels and the scales of two displays side by side, the first one on the left. */
it.each([
  [1920, 1, 1920, 1.5],
  [1920, 1, 2560, 1.75],
  [1920, 1.1, 2560, 1.5],
  [1920, 1.25, 1920, 1.1],
  [1920, 1.25, 3840, 1.5],
  [1920, 1.5, 1920, 1],
  [2560, 1.5, 2560, 1.5],
  [2560, 1.5, 1920, 1.25],
  [2880, 1.75, 3840, 1.5],
  [3840, 2, 2560, 1.75],
])(
  'plays scenes to the pixel on %i pixels at a scale of %d beside %i at %d',
  (width, scale, nextWidth, nextScale) => {
    // Pixels become logical units, rounded outwards. For 1920 at 1 beside 1920 at 1.5, the first
    // display ends at 1920, the second at 3840 / 1.5 = 2560 on its own scale, and its width is
    // 2560 - 1280 = 1280.
    const [end, nextEnd] = [Math.ceil(width / scale), Math.ceil((width + nextWidth) / nextScale)]
    const next = { scaleFactor: nextScale, firstPixel: width, width: nextEnd - Math.floor(width / nextScale) }
    desk.displays = [displayAt(1, 0, { scaleFactor: scale, width: end }), displayAt(2, end, next)]
    const window = make()
    showAll(window)
    window.sceneReady(1)
    const [over, under] = [open(scene), open(bar)]
    for (let step = 0; step < 40; step += 1) {
      // Over both displays and back, in their upper and lower halves.
      const to = { x: 20 + ((step * 331) % (end + next.width - 340)), y: step % 2 === 0 ? 100 : 900 }
      // The difference to where the bar is now, as drag takes a distance.
      drag(window, to.x - under.bounds.x, to.y - under.bounds.y)
      const { pixels } = under
      // Nothing has really changed, so placing the bar again mustn't shift it by even a pixel;
      // rounding would otherwise add up.
      screen.emit('display-metrics-changed')
      expect([step, under.pixels]).toEqual([step, pixels])
      over.sent.length = 0
      window.playScene(sceneNamed(`goal ${step}`) as WirePresentation)
      const [, played] = over.sent[0] ?? []
      expect([step, played]).toMatchObject([step, { kind: 'play' }])
      const { corner } = (played as { scene: { corner: Corner } }).scene
      // Compared in device pixels, not logical units, where two windows could agree and still be
      // drawn a pixel apart.
      expect([step, cornerPoint(over.pixels, corner)]).toEqual([step, cornerPoint(under.pixels, corner)])
      const { scaleFactor } = screen.getDisplayMatching(under.bounds)
      expect(Math.abs(under.pixels.width - 300 * scaleFactor)).toBeLessThanOrEqual(1)
      window.endScene()
      // Cycles count from 1 and steps from 0.
      window.sceneClosed(step + 1)
    }
  },
)

it('plays scenes of a large bar anywhere on a small display', () => {
  const scaleFactor = 1.25
  desk.displays = [displayAt(1, 0, { scaleFactor, width: 1092 })]
  state.setBarScale(2)
  const window = make()
  showAll(window)
  window.sceneReady(1)
  const [over, under] = [open(scene), open(bar)]
  // 492 leaves 600 of the 1092, twice the standard width of 300.
  for (let x = 0; x <= 492; x += 7) {
    drag(window, x - under.bounds.x, 300 - under.bounds.y)
    over.sent.length = 0
    window.playScene(sceneNamed(`goal ${x}`) as WirePresentation)
    const [, message] = over.sent[0] ?? []
    expect([x, message]).toMatchObject([x, { kind: 'play' }])
    const { cycle, scene: placed } = message as Extract<BarSceneMessage, { kind: 'play' }>
    const [inner, outer] = [under, over].map(({ pixels }) => cornerPoint(pixels, placed.corner).x)
    // The scene window can't keep the bar's corner everywhere here, so the message carries the gap
    // in logical units: an inset of 8 would be 10 pixels at 1.25.
    expect([x, Math.abs(inner! - outer!)]).toEqual([x, placed.inset! * scaleFactor])
    window.endScene()
    window.sceneClosed(cycle)
  }
})

it('lets every click on Linux through to the bar, whatever changes', () => {
  const window = make('linux')
  showAll(window)
  const over = open(scene)
  window.sceneReady(1)
  const changes = {
    moved: () => drag(window, -100, -100),
    theme: () => nativeTheme.emit('updated'),
    display: () => screen.emit('display-metrics-changed'),
    shown: () => window.playScene(sceneNamed('goal') as WirePresentation),
  }
  for (const [change, run] of Object.entries(changes)) {
    run()
    const atOnce = over.takesClicks
    // Some changes come to their end a little later.
    over.takesClicks = true
    vi.advanceTimersByTime(200)
    expect([change, atOnce, over.takesClicks]).toEqual([change, false, false])
  }
  window.destroy()
  // The scene still plays here, so quitting has to clear timers that are running, not just idle
  // ones.
  expect([nativeTheme.listenerCount('updated'), vi.getTimerCount()]).toEqual([0, 0])
})
