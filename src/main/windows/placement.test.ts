/*
 * Checks the geometry behind window placement with plain numbers: the flyout by the taskbar, the
 * score bar with its scene, alignment to device pixels, and the rules that hold for any window.
 * Most cases share one display whose work area ends 40 pixels above its bottom, and replace just
 * the part they are about. Expected values are exact, so a changed gap, rounding or tie rule shows
 * up here.
 */
import { describe, expect, it, test } from 'vitest'
import {
  alignToDevicePixels,
  barAnchor,
  barCorner,
  boundingRect,
  centredIn,
  clampInto,
  clearOfBar,
  flyoutBounds,
  flyoutCorner,
  gripScale,
  keepOnScreen,
  onDevicePixel,
  oppositeCorner,
  type Rectangle,
  sceneBarBounds,
  scoreBarHome,
  snapToWorkArea,
  taskbarEdge,
  trayAnchors,
  workAreaOfFirst,
} from './placement'

const rect = (x: number, y: number, width: number, height: number): Rectangle => ({ x, y, width, height })
const display = rect(0, 0, 1920, 1080)
/** With a taskbar of 40 at the bottom. */
const workArea = rect(0, 0, 1920, 1040)

// With no gap at any edge the icon's centre decides, by its distance to each edge; without an icon
// the answer falls back to bottom.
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
  // The centre (1810, 910) lies inside the work area although a taskbar takes space, so the icon
  // can't be on it.
  expect(trayAnchors(rect(1800, 900, 20, 20), display, workArea)).toBe(false)
  expect(trayAnchors(rect(1800, 1050, 20, 20), display, workArea)).toBe(true)
  const rightTaskbar = rect(0, 0, 1880, 1080)
  expect(trayAnchors(rect(1870, 500, 20, 20), display, rightTaskbar)).toBe(true)
})

describe('the flyout', () => {
  const size = { width: 360, height: 500 }
  const place = { display, workArea, size, platform: 'win32' }

  it('stands over the icon, as far as the work area allows', () => {
    expect(flyoutBounds({ ...place, tray: rect(1000, 1050, 20, 20) })).toEqual(rect(830, 528, 360, 500))
    expect(flyoutBounds({ ...place, tray: rect(1890, 1050, 20, 20) })).toEqual(rect(1548, 528, 360, 500))
    const narrow = { ...place, display: rect(0, 0, 300, 1080), workArea: rect(0, 0, 300, 1040) }
    // The width gives way to a gap on both sides: 300 - 2 * 12 = 276.
    expect(flyoutBounds({ ...narrow, tray: rect(200, 1050, 20, 20) }).width).toBe(276)
  })

  it('makes way for a score bar that it can’t cover', () => {
    const bar = rect(1596, 960, 300, 56)
    const beside = (flyout: Rectangle) => clearOfBar(flyout, bar, workArea)
    expect(beside(rect(1548, 528, 360, 500))).toEqual(rect(1548, 448, 360, 500))
    // Above would start at 960 - 12 - 1000 = -52 and below doesn't fit either, so the left is
    // next: 1596 - 12 - 360 = 1224.
    expect(beside(rect(1548, 28, 360, 1000))).toEqual(rect(1224, 28, 360, 1000))
    expect(beside(rect(1000, 528, 360, 500))).toEqual(rect(1000, 528, 360, 500))
  })

  it('goes to the corner nearest the notification area without an icon', () => {
    expect(flyoutBounds(place)).toEqual(rect(1548, 528, 360, 500))
    const dock = { ...place, workArea: rect(60, 0, 1860, 1080) }
    expect(flyoutCorner(dock)).toMatchObject({ x: 72, y: 568 })
    expect(flyoutCorner({ ...dock, platform: 'linux' })).toMatchObject({ x: 1548, y: 568 })
    const panelAndDock = { ...place, workArea: rect(60, 30, 1860, 1050), platform: 'linux' }
    // The top panel wins over the wider dock on Linux: y is 30 + 12, and x stays at the right.
    expect(flyoutCorner(panelAndDock)).toMatchObject({ x: 1548, y: 42 })
  })
})

describe('the score bar', () => {
  const bar = (x: number, y: number) => rect(x, y, 300, 56)

  it('starts at the bottom right, and its scene opens from there', () => {
    const home = scoreBarHome(workArea, { width: 300, height: 56 })
    expect(home).toEqual(bar(1604, 968))
    // Both share the bottom right corner (1904, 1024), so the scene starts at 1904 - 480 and 1024
    // - 144.
    expect(sceneBarBounds(home, workArea, { width: 480, height: 144 })).toEqual({
      bounds: rect(1424, 880, 480, 144),
      corner: 'bottomRight',
    })
    expect(barAnchor(home, workArea).point).toEqual({ x: 1904, y: 1024 })
    expect(oppositeCorner('bottomRight')).toBe('topLeft')
    // This bar's centre is exactly the area's centre (960, 520); only a centre beyond the middle
    // counts as right or bottom.
    expect(barCorner(bar(810, 492), workArea)).toBe('topLeft')
  })

  it('snaps to an edge it is dropped near', () => {
    // The snap distance of 12 is inclusive: 10 snaps and 13 doesn't. The far edge is measured from
    // the bar's end, here 1930 against 1920.
    expect(snapToWorkArea(bar(10, 500), workArea)).toEqual(bar(0, 500))
    expect(snapToWorkArea(bar(13, 500), workArea)).toEqual(bar(13, 500))
    expect(snapToWorkArea(bar(1630, 500), workArea)).toEqual(bar(1620, 500))
    // Where the bar may sit over the taskbar.
    expect(snapToWorkArea(bar(500, 974), workArea, 12, display)).toEqual(bar(500, 984))
    // The bar ends at 1064, which is 24 from the work area's edge and 16 from the display's, so it
    // stays over the taskbar.
    expect(snapToWorkArea(bar(500, 1008), workArea, 12, display)).toEqual(bar(500, 1008))
    expect(snapToWorkArea(bar(500, 1020), workArea, 12, display)).toEqual(bar(500, 1024))
  })

  it('grows with the distance of the pointer from its anchor', () => {
    const anchor = { x: 0, y: 0 }
    // The pointer's distance goes from 50 to 100, which doubles the scale; the last argument caps
    // it.
    expect(gripScale(1, anchor, { x: 30, y: 40 }, { x: 60, y: 80 }, 2)).toBe(2)
    expect(gripScale(1, anchor, { x: 30, y: 40 }, { x: 60, y: 80 }, 1.4)).toBe(1.4)
    // A press on the anchor itself has distance 0, and the starting scale is kept instead of
    // dividing by it.
    expect(gripScale(1.2, anchor, anchor, { x: 60, y: 80 }, 2)).toBe(1.2)
  })
})

// Steps of up to 3 are tried, nearest first and down before up: 102 * 1.25 = 127.5 isn't whole,
// but 100 * 1.25 = 125 is. At 1.1 nothing within 3 of 105 fits, so it stays. A scaling of 0 or NaN
// leaves plain rounding, with halves going up.
test.each([
  [301, 1.5, 300],
  [300, 1.5, 300],
  [102, 1.25, 100],
  [105, 1.1, 105],
  [10.5, 0, 11],
  [10.4, Number.NaN, 10],
])('%d at a scaling of %d goes to %i', (value, scale, place) => {
  expect(onDevicePixel(value, scale)).toBe(place)
})

test('a place stays inside its area when it is aligned', () => {
  // The nearest whole pixel for x 1 is 0, outside the area, so the search turns inward and finds 2
  // * 1.5 = 3.
  expect(alignToDevicePixels(rect(1, 10, 300, 56), 1.5, rect(1, 0, 1000, 1000))).toEqual(rect(2, 10, 300, 56))
  expect(alignToDevicePixels(rect(2000, 10, 300, 56), 1.5, rect(0, 0, 1001, 1000)).x).toBe(700)
})

describe('any window', () => {
  const second = rect(1920, 0, 1280, 1024)

  it('is kept on the display that holds most of it', () => {
    // The overlap is 120 * 140 on the first display and 380 * 124 on the second, so the window
    // moves wholly onto the second.
    expect(keepOnScreen(rect(1800, 900, 500, 400), [workArea, second], display)).toEqual(
      rect(1920, 624, 500, 400),
    )
    const both = [rect(0, 0, 100, 100), rect(100, 0, 100, 100)]
    // Both overlaps are 20 * 40; the first area of equals is kept.
    expect(keepOnScreen(rect(80, 0, 40, 40), both, display)).toEqual(rect(60, 0, 40, 40))
    expect(keepOnScreen(rect(9000, 0, 500, 400), [workArea], display)).toBe(display)
    expect(clampInto(rect(50, 50, 3000, 100), workArea)).toEqual(rect(0, 50, 1920, 100))
  })

  it('is centred, halves going up', () => {
    expect(centredIn(rect(0, 0, 900, 600), { width: 960, height: 680 })).toEqual(rect(0, 0, 900, 600))
    // The exact middle is -150.5, and half up means towards the larger number, also below zero.
    expect(centredIn(rect(-200, 0, 200, 100), { width: 101, height: 50 }).x).toBe(-150)
    // The runtime refuses a place of -0.
    expect(centredIn(rect(-50, 0, 200, 100), { width: 101, height: 50 }).x).toBe(0)
  })

  it('goes to the display of the first target found on one', () => {
    const displays = [
      { bounds: display, workArea },
      { bounds: second, workArea: second },
    ]
    // Targets without a rectangle are skipped, and `toBe` expects the display's own work area
    // object back.
    expect(workAreaOfFirst([undefined, rect(2000, 10, 1, 1)], displays)).toBe(second)
    expect(workAreaOfFirst([rect(5000, 10, 1, 1)], displays)).toBeUndefined()
    // Width runs from 0 to 1920 + 1280, and height follows the taller of the two.
    expect(boundingRect([workArea, second])).toEqual(rect(0, 0, 3200, 1040))
    expect(boundingRect([])).toBeUndefined()
  })
})
