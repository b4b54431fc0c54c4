// @vitest-environment happy-dom
import { cleanup, render } from '@testing-library/react'
import { afterEach, describe, expect, test, vi } from 'vitest'
import { surfaceOf } from '../../testing/RecordingSurface'
import { SceneHandClock } from '../../testing/SceneHandClock'
import { CGRect } from '../CGRect'
import { Color } from '../Color'
import { Path } from '../Path'
import { SceneTimeline } from '../time/SceneTimeline'
import { sceneNow } from '../time/sceneTime'
import { canvasPixels } from './canvasPixels'
import { SceneCanvas } from './SceneCanvas'
import { SceneScaleFactor } from './SceneScaleFactor'
import { ShapeCanvas } from './ShapeCanvas'

// Checks two canvas components and the pixel arithmetic under them, with a clock stepped by hand
// and a surface that records marks and clears. Recorded rectangles are in canvas pixels, so the
// expected numbers include scale and margin, while the count of clears tells how often a shape was
// drawn. Pages are unmounted and spies restored between tests.
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

const canvasIn = (page: ReturnType<typeof render>) => page.container.querySelector('canvas')!

describe('a scene canvas', () => {
  test('is drawn anew at every frame, from the corner of its box, as sharp as it is shown', () => {
    const clock = new SceneHandClock()
    vi.stubGlobal('devicePixelRatio', 2)
    const page = render(
      <SceneScaleFactor value={1.5}>
        <SceneCanvas
          style={{ width: 150, height: 76 }}
          draw={(context, { width, height }) =>
            context.fill(Path.rect(new CGRect(sceneNow(), 0, width, height)), Color.white)
          }
        />
      </SceneScaleFactor>,
    )
    const canvas = canvasIn(page)
    // A density of 2 times a factor of 1.5 gives 3 pixels a point, and the default margin of 32
    // points takes 96 pixels on each side: 150 × 3 + 192 = 642 and 76 × 3 + 192 = 420.
    expect([canvas.width, canvas.height]).toEqual([642, 420])
    const shown = () => surfaceOf(canvas).marks.map(({ path }) => path.boundingRect)
    expect(shown()).toEqual([new CGRect(96, 96, 450, 228)])
    clock.frame(10)
    // The clock's step of 10 moves the rectangle by 10 points, which is 30 pixels: from 96 to 126.
    // The earlier rectangle is gone because the canvas is cleared before it is drawn again.
    expect(shown()).toEqual([new CGRect(126, 96, 450, 228)])
    page.unmount()
    expect(clock.waiting).toBe(0)
  })

  test('is painted once at each reading, also where the view around it follows the clock', () => {
    const clock = new SceneHandClock()
    const dates: number[][] = []
    render(
      <SceneTimeline>
        {({ date }) => (
          <SceneCanvas
            style={{ width: 10, height: 10 }}
            draw={(_context, _size, own) => dates.push([date, own])}
          />
        )}
      </SceneTimeline>,
    )
    // Drops the readings taken while mounting, so that only the two frames below count.
    dates.length = 0
    clock.frame(10)
    clock.frame(10)
    // One pair a frame shows that the timeline's render and the canvas's own frame don't both
    // paint; equal numbers in a pair show that both read the same date.
    expect(dates).toEqual([
      [10, 10],
      [20, 20],
    ])
  })

  test('lies pixel on pixel of the screen, wherever its box begins', () => {
    vi.stubGlobal('devicePixelRatio', 1)
    // The stage's box and everything else get different corners, 254.4 and 4.3 apart, so there is
    // a fraction of a pixel to make up for.
    vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockImplementation(function (this: HTMLElement) {
      return this.dataset.stage ? new DOMRect(354.4, 24.3) : new DOMRect(100, 20)
    })
    const page = render(
      <div data-frame>
        <SceneScaleFactor value={0.8}>
          <SceneCanvas stage="net" style={{ width: 151, height: 78 }} draw={() => {}} />
        </SceneScaleFactor>
      </div>,
    )
    const canvas = canvasIn(page)
    const { width, height, transform } = canvas.style
    expect([width, height]).toEqual([`${canvas.width}px`, `${canvas.height}px`])
    // The style is in the frame's units, so each number is multiplied by the factor to get screen
    // pixels: a scale of 1.25 comes out as 1, one canvas pixel to one of the screen.
    const [x, y, scale] = transform.match(/[-\d.]+/g)!.map((number) => 0.8 * Number(number))
    // 26 pixels of room around the box's corner, which is drawn at 254 and 4.
    expect([x, y, scale]).toEqual([228, -22, 1].map((pixels) => expect.closeTo(pixels)))
  })

  test('stays clear without room', () => {
    const draw = vi.fn()
    const canvas = canvasIn(render(<SceneCanvas style={{ width: 0, height: 0 }} draw={draw} />))
    // Only the margin is left: 0 + 2 × 32, at one pixel a point.
    expect([canvas.width, canvas.height]).toEqual([64, 64])
    expect(draw).not.toHaveBeenCalled()
  })
})

test('a density or a factor that can’t be counts as 1', () => {
  const size = { width: 10, height: 0 }
  // No margin is passed, so 10 points stay 10 pixels, while the height of 0 is raised to 1.
  expect(canvasPixels(size, Number.NaN, 0)).toMatchObject({ width: 10, height: 1, scale: 1 })
  expect(canvasPixels(size, 0, Infinity)).toMatchObject({ width: 10, height: 1, scale: 1 })
})

describe('a shape canvas', () => {
  const plate = (rect: CGRect) => Path.roundedRect(rect, 4)
  // The canvas's own size: its box's and the room for the stroke.
  const size = { width: 64, height: 34 }

  test('has room for its stroke and draws only when its look changes', () => {
    const look = { fill: Color.black, stroke: Color.white, strokeStyle: 2, style: size }
    const page = render(<ShapeCanvas {...look} shape={plate} />)
    const surface = surfaceOf(canvasIn(page))
    const [fill, stroke] = surface.marks
    // A stroke of 2 gives an outset of 2 / 2 + 1 = 2 on each side, which leaves 60 by 30 of the
    // canvas's 64 by 34.
    expect(fill!.path.boundingRect).toEqual(new CGRect(2, 2, 60, 30))
    expect(stroke).toMatchObject({ kind: 'stroke', line: { width: 2 } })

    const before = surface.clears
    // A new function with an equal path must not draw: the comparison is by the path's elements,
    // not by the function.
    page.rerender(<ShapeCanvas {...look} shape={(rect) => plate(rect)} />)
    expect(surface.clears).toBe(before)
    page.rerender(<ShapeCanvas {...look} shape={plate} fill={Color.white} />)
    expect(surface.clears).toBe(before + 1)
  })

  test('draws a region at every render', () => {
    const ring = (rect: CGRect) => Path.ellipseIn(rect).strokedPath({ lineWidth: 2 })
    const page = render(<ShapeCanvas shape={ring} fill={Color.white} style={size} />)
    const surface = surfaceOf(canvasIn(page))
    const before = surface.clears
    page.rerender(<ShapeCanvas shape={ring} fill={Color.white} style={size} />)
    expect(surface.clears).toBe(before + 1)
    expect(surface.marks).toHaveLength(1)
  })

  test('is clear over a box without width', () => {
    // Without a stroke the outset is 1, so a width of 2 leaves 2 − 2 × 1 = 0 and no path is made.
    const page = render(<ShapeCanvas shape={plate} fill={Color.white} style={{ width: 2, height: 32 }} />)
    expect(surfaceOf(canvasIn(page))).toMatchObject({ marks: [], clears: 1 })
  })
})
