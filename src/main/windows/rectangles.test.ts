/*
 * Checks the placement functions with plain numbers on two displays side by side, one with 40
 * pixels kept for a taskbar and one that begins at x 1920.
 */
import { describe, expect, it } from 'vitest'
import {
  boundingRect,
  centredIn,
  clampInto,
  keepOnScreen,
  type Rectangle,
  workAreaOfFirst,
} from './rectangles'

const rect = (x: number, y: number, width: number, height: number): Rectangle => ({ x, y, width, height })
const display = rect(0, 0, 1920, 1080)
/** With a taskbar of 40 at the bottom. */
const workArea = rect(0, 0, 1920, 1040)

describe('any window', () => {
  const second = rect(1920, 0, 1280, 1024)

  it('is kept on the display that holds most of it', () => {
    // The window overlaps the first area by 120 x 140 = 16800 and the second by 380 x 124 = 47120,
    // so the second wins; y then comes up to 1024 - 400 = 624.
    expect(keepOnScreen(rect(1800, 900, 500, 400), [workArea, second], display)).toEqual(
      rect(1920, 624, 500, 400),
    )
    const both = [rect(0, 0, 100, 100), rect(100, 0, 100, 100)]
    // Both overlaps are 800, and a tie stays with the earlier area, so x is held at 100 - 40 = 60.
    expect(keepOnScreen(rect(80, 0, 40, 40), both, display)).toEqual(rect(60, 0, 40, 40))
    expect(keepOnScreen(rect(9000, 0, 500, 400), [workArea], display)).toBe(display)
    expect(clampInto(rect(50, 50, 3000, 100), workArea)).toEqual(rect(0, 50, 1920, 100))
  })

  it('is centred, halves going up', () => {
    expect(centredIn(rect(0, 0, 900, 600), { width: 960, height: 680 })).toEqual(rect(0, 0, 900, 600))
    // -200 + 99 / 2 is -150.5, which goes up to -150.
    expect(centredIn(rect(-200, 0, 200, 100), { width: 101, height: 50 }).x).toBe(-150)
    // The runtime refuses a place of -0.
    expect(centredIn(rect(-50, 0, 200, 100), { width: 101, height: 50 }).x).toBe(0)
  })

  it('goes to the display of the first target found on one', () => {
    const displays = [
      { bounds: display, workArea },
      { bounds: second, workArea: second },
    ]
    expect(workAreaOfFirst([undefined, rect(2000, 10, 1, 1)], displays)).toBe(second)
    expect(workAreaOfFirst([rect(5000, 10, 1, 1)], displays)).toBeUndefined()
    expect(boundingRect([workArea, second])).toEqual(rect(0, 0, 3200, 1040))
    expect(boundingRect([])).toBeUndefined()
  })
})
