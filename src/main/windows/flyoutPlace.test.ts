/*
 * Checks with plain rectangles where the flyout goes on a 1920 by 1080 display. The cases build on
 * each other: first which edge holds the taskbar, then whether the tray icon may anchor the
 * flyout, then the bounds that follow from both, and last how it evades rectangles already taken.
 */
import { describe, expect, it, test } from 'vitest'
import { clearOf, flyoutBounds, flyoutCorner, taskbarEdge, trayAnchors } from './flyoutPlace'
import type { Rectangle } from './rectangles'

const rect = (x: number, y: number, width: number, height: number): Rectangle => ({ x, y, width, height })
const display = rect(0, 0, 1920, 1080)
/** With a taskbar of 40 at the bottom. */
const workArea = rect(0, 0, 1920, 1040)

// Gaps between display and work area decide before the icon does. Ties fall to the order bottom,
// top, left, right: an icon centred at (1910, 10) is 10 from the top and 10 from the right, so top
// wins.
test.each([
  ['a bottom taskbar', workArea, undefined, 'bottom'],
  ['equal panels', rect(0, 30, 1920, 1020), undefined, 'bottom'],
  ['a wider panel at the left', rect(60, 30, 1860, 1050), undefined, 'left'],
  ['an auto-hidden taskbar and an icon', display, rect(1890, 0, 20, 20), 'top'],
  ['an icon as near to both', display, rect(1900, 0, 20, 20), 'top'],
  ['nothing to tell by', display, undefined, 'bottom'],
])('the taskbar with %s', (_name, area, tray, edge) => {
  expect(taskbarEdge(display, area, tray)).toBe(edge)
})

test('an icon anchors the flyout only on the taskbar', () => {
  expect(trayAnchors(rect(1800, 1050, 0, 20), display, workArea)).toBe(false)
  expect(trayAnchors(rect(1800, 900, 20, 20), display, workArea)).toBe(false)
  expect(trayAnchors(rect(1800, 1050, 20, 20), display, workArea)).toBe(true)
  const rightTaskbar = rect(0, 0, 1880, 1080)
  // The icon's centre is at x 1880, exactly the work area's right edge, which counts as outside.
  expect(trayAnchors(rect(1870, 500, 20, 20), display, rightTaskbar)).toBe(true)
})

describe('the flyout', () => {
  const size = { width: 360, height: 500 }
  const place = { display, workArea, size, platform: 'win32' }

  it('stands over the icon, as far as the work area allows', () => {
    expect(flyoutBounds({ ...place, tray: rect(1000, 1050, 20, 20) })).toEqual(rect(830, 528, 360, 500))
    // Centring would give 1900 - 180 = 1720; the clamp stops at 1920 - 12 - 360 = 1548.
    expect(flyoutBounds({ ...place, tray: rect(1890, 1050, 20, 20) })).toEqual(rect(1548, 528, 360, 500))
    const narrow = { ...place, display: rect(0, 0, 300, 1080), workArea: rect(0, 0, 300, 1040) }
    expect(flyoutBounds({ ...narrow, tray: rect(200, 1050, 20, 20) }).width).toBe(276)
  })

  it('stands whole beside a score bar and its scenes, the shortest way from where it was', () => {
    const taken = [rect(1424, 880, 480, 144), rect(1604, 968, 300, 56)]
    const beside = (flyout: Rectangle, stands?: Rectangle) => clearOf(flyout, taken, workArea, stands)
    const natural = rect(1548, 528, 360, 500)
    // Above costs a move of 160, left one of 496.
    expect(beside(natural)).toEqual(rect(1548, 368, 360, 500))
    expect(beside({ ...natural, x: 1000 })).toEqual({ ...natural, x: 1000 })
    const tall = rect(1548, 28, 360, 1000)
    const left = rect(1052, 28, 360, 1000)
    expect(beside(tall)).toEqual(left)
    // It has become lower, and stays at that side.
    expect(beside(natural, left)).toEqual(rect(1052, 528, 360, 500))
    // Between the two there is room for the bar alone.
    const narrow = rect(1100, 0, 820, 1040)
    expect(clearOf(tall, taken, narrow)).toEqual(rect(1232, 28, 360, 1000))
    // No side has room even for the bar, so the height shrinks to 968 - 12 - 12 = 944.
    expect(clearOf(tall, taken, rect(1400, 0, 520, 1040))).toEqual(rect(1548, 12, 360, 944))
  })

  it('goes to the corner nearest the notification area without an icon', () => {
    expect(flyoutBounds(place)).toEqual(rect(1548, 528, 360, 500))
    const dock = { ...place, workArea: rect(60, 0, 1860, 1080) }
    expect(flyoutCorner(dock)).toMatchObject({ x: 72, y: 568 })
    // On Linux a dock at the left counts as a bottom edge, which moves the flyout to the right.
    expect(flyoutCorner({ ...dock, platform: 'linux' })).toMatchObject({ x: 1548, y: 568 })
    const panelAndDock = { ...place, workArea: rect(60, 30, 1860, 1050), platform: 'linux' }
    expect(flyoutCorner(panelAndDock)).toMatchObject({ x: 1548, y: 42 })
  })
})
