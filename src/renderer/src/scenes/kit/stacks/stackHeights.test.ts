/*
 * Checks how an offered height is shared among nested boxes, with every figure worked out by hand.
 * `copy` is a column of `row` over `line`, so one offer runs through the gaps, the sharing by
 * flexibility and the shrinking of single texts. The scales are looked up by object, so the boxes
 * must be the very constants declared here.
 */
import { expect, test } from 'vitest'
import { type LayoutBox, minimumHeight, naturalHeight, proposeHeight, type TextBox } from './stackHeights'

const word: TextBox = { kind: 'text', natural: 35, exact: 34.816, factor: 0.55 }
const line: TextBox = { kind: 'text', natural: 15, exact: 15, factor: 0.75 }
const row: LayoutBox = { kind: 'hstack', children: [{ kind: 'fixed', natural: 26 }, word] }
const copy: LayoutBox = { kind: 'vstack', spacing: 4, children: [row, line] }

/** What a box takes of an offer, and the scales of the word and of the line. */
function offered(box: LayoutBox, height: number) {
  const scales = new Map<TextBox, number>()
  const taken = proposeHeight(box, height, scales)
  return [taken, scales.get(word), scales.get(line)].map((value) => value && Number(value.toFixed(5)))
}

test('a scene’s words give way where they can, the least flexible last', () => {
  expect([naturalHeight(copy), minimumHeight(copy)]).toEqual([54, 41.25])
  expect(offered(copy, 54)).toEqual([54, undefined, undefined])
  // Without the gap 36 is left: `line` gives least, is offered 18 and keeps 15. `word` gets 21 /
  // 34.816, but the fixed 26 beside it holds the row up: 15 + 26 + 4 = 45.
  expect(offered(copy, 40)).toEqual([45, 0.60317, undefined])
  expect(offered(copy, 30)).toEqual([43, 0.55, 0.86667])
})

test.each<[string, LayoutBox, number, number]>([
  ['a text that may not shrink', { kind: 'text', natural: 20, factor: 1 }, 10, 20],
  ['a text without a height', { kind: 'text', natural: 0, factor: 0.5 }, -1, 0],
  ['a text in a plate', { kind: 'wrapper', extra: 14, children: [{ ...line, natural: 16 }] }, 28, 28],
  ['an empty column', { kind: 'vstack', spacing: 4, children: [] }, 50, 0],
  ['boxes over one another', { kind: 'zstack', children: [line, { kind: 'fixed', natural: 12 }] }, 14, 14],
])('%s: offered %3$d, it takes its due', (_, box, offer, taken) => {
  // Close, not equal: a shrunk height is `exact` times a quotient.
  expect(proposeHeight(box, offer)).toBeCloseTo(taken)
})
