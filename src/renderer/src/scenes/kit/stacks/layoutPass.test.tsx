// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Typography } from '../../../../../core/theme/Typography'
import { Color } from '../Color'
import { sceneFontsLoaded } from '../text/sceneFonts'
import { Text } from '../text/Text'
import { HStack } from './HStack'
import { VStack } from './VStack'

/** Stands in for the page's layout: what the words have room for, and how wide a letter is to its height. */
const page = vi.hoisted(() => ({ width: 150, height: 100, letter: 0.5, reads: 0 }))

// Replaces all reading of layout with arithmetic on `page`. The words are as wide as letters ×
// font size × `letter`, so twenty letters at 20px take 200. Heights come from the line height that
// the layout pass has set itself, and `reads` counts the width measurements.
vi.mock('./boxSizes', () => ({
  contentSize: () => ({ width: page.width, height: page.height }),
  heightOf: (element: HTMLElement) => Number.parseFloat(element.style.lineHeight),
  isInFlow: () => true,
  wordsWidth(element: HTMLElement) {
    page.reads += 1
    const size = Number.parseFloat(element.style.fontSize)
    return { wide: element.textContent.length * size * page.letter, available: page.width }
  },
}))

let resized: (size: { width: number; height: number }) => void

beforeEach(() => {
  Object.assign(page, { width: 150, height: 100, letter: 0.5, reads: 0 })
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(report: (entries: object[]) => void) {
        // Lets a test report a new size by hand. It goes to the observer constructed last.
        resized = (contentRect) => report([{ target: document.body, contentRect }])
      }
      observe() {}
      disconnect() {}
    },
  )
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

const word = (words: string) => (
  <Text font={Typography.scoreRow} color={Color.white} lineLimit={1} minimumScaleFactor={0.55}>
    {words}
  </Text>
)
/**
 * Boxes around a text have the same text content, so the last match in document order, the
 * innermost, is the text's own.
 */
const boxOf = (words: string) =>
  [...document.querySelectorAll('div')].findLast((element) => element.textContent === words)!.style

/** Changes its words without its root's knowing. */
function Speaker() {
  const [words, setWords] = useState('one')
  // Hands the setter out, so that a test can change the words while the row around them isn't
  // rendered again.
  say = setWords
  return word(words)
}
let say: (words: string) => void

const twenty = 'twenty letters in it'

test('a word without room is drawn smaller, and cut only when it is as small as it may be', () => {
  const shown = render(word(twenty))
  // 200 wide with room for 150 gives a scale of 0.75, and 0.75 × 20 is 15.
  expect(boxOf(twenty)).toMatchObject({ fontSize: '15px', lineHeight: '16px', textOverflow: 'clip' })

  page.width = 90
  shown.rerender(word(`${twenty}!`))
  // 21 letters take 210, and 90 / 210 is below the least factor of 0.55, so the size stops at 0.55
  // × 20 = 11.
  expect(boxOf(`${twenty}!`)).toMatchObject({ fontSize: '11px', textOverflow: 'ellipsis' })

  shown.rerender(word('short'))
  expect(boxOf('short')).toMatchObject({ fontSize: '20px', lineHeight: '22px' })
})

test('a column too low for its words draws them smaller', () => {
  // Three letters are only 30 wide, so the height alone decides the size here.
  page.height = 17
  render(
    <div>
      <VStack>{word('low')}</VStack>
    </div>,
  )
  expect(Number.parseFloat(boxOf('low').fontSize)).toBeCloseTo(17 / 1.088)
})

test('words are measured again when something about them has changed, and at no other time', () => {
  const row = (opacity: number) => (
    <HStack style={{ opacity }}>
      <Speaker />
    </HStack>
  )
  const shown = render(row(1))
  const readsOf = (change: () => void) => {
    page.reads = 0
    act(change)
    return page.reads
  }
  // Opacity is no part of a node's signature.
  expect(readsOf(() => shown.rerender(row(0.5)))).toBe(0)
  // A change of 0.4 lies within the tolerance of half a point.
  expect(readsOf(() => resized({ width: 150.4, height: 100 }))).toBe(0)

  expect(readsOf(() => say(twenty))).toBeGreaterThan(0)
  expect(boxOf(twenty).fontSize).toBe('15px')

  page.width = 120
  expect(readsOf(() => resized({ width: 120, height: 100 }))).toBeGreaterThan(0)
  // 120 / 200 is 0.6, and 0.6 × 20 is 12.
  expect(boxOf(twenty).fontSize).toBe('12px')

  // A face has arrived, in which the same words are narrower.
  page.letter = 0.4
  expect(readsOf(sceneFontsLoaded)).toBeGreaterThan(0)
  // The words now take 160 at full size, and 120 / 160 × 20 is 15.
  expect(boxOf(twenty).fontSize).toBe('15px')
})
