/*
 * Checks what a scene's drawing calls come down to by recording them as marks and comparing their
 * colour, alpha, operator, clips and nested layers. The state set on a context (opacity, blend
 * mode, coordinates and clips) acts on the calls that follow it, so the order within each drawing
 * is part of what is tested. The paths declared first are shared by the tests and are not changed
 * by them.
 */
import { describe, expect, test } from 'vitest'
import { drawn } from '../testing/drawn'
import { CGRect } from './CGRect'
import { Color } from './Color'
import { LayerPool } from './canvas/LayerPool'
import { Path } from './Path'
import type { SceneContext } from './SceneContext'

const { black, white } = Color
const square = Path.rect(new CGRect(0, 0, 1, 1))
const circle = Path.ellipseIn(new CGRect(0, 0, 10, 10))
/**
 * A region, 4 high around the line from (0, 0) to (10, 0), for the cases that a plain outline
 * can't stand for.
 */
const band = Path.build((path) =>
  path.addLines([
    { x: 0, y: 0 },
    { x: 10, y: 0 },
  ]),
).strokedPath({ lineWidth: 4 })

/** Where the square lies that a drawing fills. */
const place = (draw: (context: SceneContext) => void) =>
  drawn((context) => {
    // This must paint nothing itself: the bounds returned are those of the first mark, which has
    // to be the square.
    draw(context)
    context.fill(square, white)
  }).map(({ path }) => path.boundingRect)[0]

describe('opacity and blending', () => {
  test('a colour is painted at its own opacity and the context’s together', () => {
    const marks = drawn((context) => {
      context.opacity = 0.5
      context.fill(square, white.opacity(0.5))
      // Setting the opacity replaces the earlier value, so the stroke gets 0.8 and not 0.5 · 0.8.
      // Not a number counts as 0.
      context.opacity = 0.8
      context.stroke(square, black, 2)
      context.opacity = Number.NaN
      context.fill(square, white)
    })
    expect(marks).toMatchObject([
      { kind: 'fill', color: 'rgb(255, 255, 255)', alpha: 0.25, operator: 'source-over' },
      { kind: 'stroke', color: 'rgb(0, 0, 0)', alpha: 0.8, line: { width: 2, cap: 'butt', join: 'miter' } },
      { alpha: 0 },
    ])
  })

  test('what can’t be seen is not painted, unless it replaces or erases what is there', () => {
    const marks = drawn((context) => {
      context.fill(square, Color.clear)
      context.stroke(square, white, 0)
      context.blendMode = 'copy'
      context.fill(square, Color.clear)
      context.blendMode = 'clear'
      // When erasing, the context's opacity sets the strength, 0.5 here, though the colour itself
      // is clear.
      context.opacity = 0.5
      context.fill(square, Color.clear)
    })
    expect(marks.map(({ operator, alpha }) => [operator, alpha])).toEqual([
      ['copy', 0],
      ['destination-out', 0.5],
    ])
  })
})

describe('coordinates and clips', () => {
  test('each step moves, scales or turns within the coordinates as they are', () => {
    const scaledLast = place((context) => {
      context.translateBy(10, 0)
      context.scaleBy(2, 2)
    })
    const movedLast = place((context) => {
      context.scaleBy(2, 2)
      // The step of 10 is measured in units already doubled, so the square lands at 20.
      context.translateBy(10, 0)
    })
    expect([scaledLast, movedLast]).toEqual([new CGRect(10, 0, 2, 2), new CGRect(20, 0, 2, 2)])
  })

  test('a clip stays where it was set and leaves the context that was copied alone', () => {
    const [inside, outside, free] = drawn((context) => {
      const copy = context.copy()
      copy.clip(circle, { eoFill: true })
      // Comes after the first clip, which must keep the bounds it had when it was set.
      copy.translateBy(10, 0)
      copy.fill(square, white)
      // Adds to the first clip instead of replacing it, hence the second entry checked below.
      copy.clip(circle, {}, { inverse: true })
      copy.fill(square, white)
      context.fill(square, white)
    })
    expect(inside!.clips).toMatchObject([{ evenOdd: true }])
    expect(inside!.clips[0]!.path.boundingRect).toEqual(circle.boundingRect)
    // A hole in everything, by the even-odd rule.
    expect(outside!.clips[1]).toMatchObject({ evenOdd: true })
    expect(outside!.clips[1]!.path.boundingRect.width).toBe(2e6)
    expect(free!.clips).toEqual([])
  })
})

describe('layers', () => {
  test('fade as a whole and keep the coordinates', () => {
    const [mark, ...others] = drawn((context) => {
      context.translateBy(5, 0)
      context.opacity = 0.5
      context.clip(circle)
      // Opacity and clip belong to the layer as one mark, so the two squares inside are at alpha 1
      // without clips, and their overlap doesn't show. The coordinates do carry over, which puts
      // them at x = 5.
      context.drawLayer((layer) => {
        layer.fill(square, white)
        layer.fill(square, white)
      })
    })
    expect(others).toEqual([])
    expect(mark).toMatchObject({ kind: 'layer', alpha: 0.5, clips: [{}] })
    expect(mark!.layer).toMatchObject([{ alpha: 1, clips: [] }, { alpha: 1 }])
    expect(mark!.layer![0]!.path.boundingRect.x).toBe(5)
  })

  test('are used again, even when the drawing on them failed', () => {
    const pool = new LayerPool(10, 10)
    const used: unknown[] = []
    const fail = () =>
      pool.lend((layer) => {
        // Noted before the throw, so that the two attempts can be compared: the second must get
        // the very layer that the first gave back.
        used.push(layer)
        throw new Error('a bad drawing')
      })
    expect(fail).toThrow('a bad drawing')
    expect(fail).toThrow('a bad drawing')
    expect(used[1]).toBe(used[0])
  })
})

describe('regions', () => {
  test('are painted as the colour under what they cover, filled and stroked alike', () => {
    const marks = drawn((context) => {
      context.fill(band, white.opacity(0.5))
      context.stroke(band, white.opacity(0.5), 3)
    })
    // The band is first laid down as an opaque shape, then source-in puts the colour only where
    // that shape is. The opacity waits for the finished layer. Stroking gives the same marks, so
    // the width of 3 has no effect on a region.
    const painted = {
      kind: 'layer',
      alpha: 0.5,
      layer: [
        { kind: 'stroke', color: 'white', line: { width: 4 } },
        { kind: 'fill', operator: 'source-in', color: 'rgb(255, 255, 255)' },
      ],
    }
    expect(marks).toMatchObject([painted, painted])
  })

  test('clip through a mask and combine by what the second does to the first', () => {
    const [mark] = drawn((context) => {
      // The inverse clip turns the mask into an eraser: the square is filled first, then what the
      // region covers is cut out. The mask is itself a layer, the circle with the band taken away.
      context.clip(circle.subtracting(band, true), {}, { inverse: true })
      context.opacity = 0.5
      // The colour's 0.5 goes to the fill inside and the context's 0.5 to the layer, 0.25
      // together.
      context.fill(square, white.opacity(0.5))
    })
    expect(mark).toMatchObject({ kind: 'layer', alpha: 0.5, operator: 'source-over' })
    const [fill, cut] = mark!.layer!
    expect(fill).toMatchObject({ kind: 'fill', alpha: 0.5 })
    expect(cut).toMatchObject({ kind: 'layer', alpha: 1, operator: 'destination-out' })
    expect(cut!.layer).toMatchObject([
      { kind: 'fill', evenOdd: true, operator: 'source-over' },
      { kind: 'layer', operator: 'destination-out', layer: [{ kind: 'stroke' }] },
    ])
  })
})

test('a text lies with its anchor at the point', () => {
  const text = { text: 'GOAL', font: '900 20px Archivo', color: white }
  const boxes = drawn((context) => {
    context.draw(text, { x: 100, y: 50 })
    context.draw({ ...text, tracking: 2 }, { x: 100, y: 50 }, { x: 1, y: 0 })
  }).map(({ path }) => path.boundingRect)
  // The first box is centred on the point, 100 - 40 / 2 = 80. In the second, tracking adds 2 for
  // each of four letters, so it is 48 wide, and the anchor at its top right corner puts its left
  // edge at 100 - 48 = 52.
  expect(boxes).toEqual([new CGRect(80, 40, 40, 20), new CGRect(52, 50, 48, 20)])
})
