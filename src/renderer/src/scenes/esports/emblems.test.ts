/*
 * Draws each pack's emblem at several sizes onto a recording and checks the recorded marks for
 * colour and bounds. The sizes include 18 and 19, 28 and 36, as emblems may change form with size.
 */
import { describe, expect, test } from 'vitest'
import { Color } from '../kit/Color'
import { scenePacks } from '../scenePacks'
import { drawn } from '../testing/drawn'
import type { Mark } from '../testing/RecordingSurface'
import type { EsportsEmblem, EsportsPack } from './EsportsPack'

/**
 * Packs without an emblem yield an empty list and drop out.
 */
const emblems = (Object.values(scenePacks) as Partial<EsportsPack>[]).flatMap(({ emblem }) => emblem ?? [])

describe.each(emblems)('the emblem of $title', (emblem) => {
  test.each([10, 18, 19, 28, 36, 60])(
    'is drawn at %d points in one colour on black, within its square',
    (side) => {
      const marks = marksOf(emblem, side)
      expect(marks).not.toEqual([])
      for (const { kind, color, path, clips } of marks) {
        // The tint is pure red, so an ink other than it or black fails here.
        expect([kind, color]).toEqual([
          expect.stringMatching('fill|stroke'),
          expect.stringMatching(/^rgb\((255|0), 0, 0\)$/),
        ])
        // Only what the clips leave visible has to lie within the square.
        const area = clips.reduce(
          (rest, clip) => rest.intersection(clip.path.boundingRect),
          path.boundingRect.standardized,
        )
        if (area.isNull) continue
        expect(Math.min(area.minX, area.minY)).toBeGreaterThanOrEqual(-0.01)
        expect(Math.max(area.maxX, area.maxY)).toBeLessThanOrEqual(side + 0.01)
      }
    },
  )

  test('needs room', () => {
    expect([marksOf(emblem, 0), marksOf(emblem, -4)]).toEqual([[], []])
  })
})

/** What is painted, that on layers too. */
function marksOf(emblem: EsportsEmblem, side: number): Mark[] {
  // Layers can hold layers, so they are opened recursively and replaced by their contents.
  const flat = (marks: readonly Mark[]): Mark[] =>
    marks.flatMap((mark) => (mark.layer ? flat(mark.layer) : mark))
  return flat(drawn((context) => emblem.draw(context, side, new Color(1, 0, 0))))
}
