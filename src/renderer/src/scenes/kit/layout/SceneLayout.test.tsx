// @vitest-environment happy-dom
import { cleanup, fireEvent, render } from '@testing-library/react'
import { afterEach, describe, expect, test } from 'vitest'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { RGB } from '../../../../../core/theme/RGB'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { SceneImageURL } from './SceneImageURL'
import { SceneLayout } from './SceneLayout'
import { SceneLayoutMetrics } from './SceneLayoutMetrics'

// Takes the rendered page down, so that a text from one test is not found by the next.
afterEach(cleanup)

const goal = (fields: Parameters<typeof presentation>[1] = {}) =>
  presentation(moment('goal', { side: 'home', actorName: 'Vega' }), fields)

/**
 * The provider puts a host before the path, which lets the crest tests tell that the address came
 * through the context.
 */
const row = (shown: ScenePresentation) => (
  <SceneImageURL value={(path) => `http://service${path}`}>
    <SceneLayout presentation={shown} stageWidth={200} opacity={0.4}>
      stage
    </SceneLayout>
  </SceneImageURL>
)

/** The texts of a scene in the order in which they stand in the page: the stage, then the words. */
const textsOf = (page: ReturnType<typeof render>) =>
  [...page.container.querySelectorAll('*')]
    .filter((each) => !each.children.length)
    .map((each) => each.textContent)

const opacity = (element: Element | null) => (element as HTMLElement).style.opacity

describe('a scene’s row', () => {
  test('shows the side, what happened and who did it, and nothing of that where the score is hidden', () => {
    const page = render(row(goal()))
    // The order is that of the page's elements, not of the screen: the stage comes first although
    // the home row runs from the right.
    expect(textsOf(page)).toEqual(['stage', 'NOR', 'GOAL', 'Vega'])
    page.rerender(row(presentation(moment('red_card', { side: 'away', actorName: 'Okoro' }))))
    // For the away side the block follows the word.
    expect(textsOf(page)).toEqual(['stage', 'RED CARD', 'SOU', 'Okoro'])
    page.rerender(row(goal({ spoilerSafe: true })))
    // The score being hidden takes away the team and the line, so the block and the player's name
    // both go.
    expect(textsOf(page)).toEqual(['stage', 'UPDATE'])
  })

  test('fades its words only with a still', () => {
    const page = render(row(goal()))
    // The provider adds no element of its own, so the container's first child is the row, with the
    // stage and the words as its two children.
    const [stage, copy] = page.container.firstElementChild!.children
    expect([opacity(stage!), opacity(copy!)]).toEqual(['0.4', '1'])
    page.rerender(row(goal({ variant: 'reducedMotion' })))
    expect([opacity(stage!), opacity(copy!)]).toEqual(['0.4', '0.4'])
  })

  test('names a followed player in white', () => {
    // Each page is unmounted after its colour is read, or the second call would find two elements
    // with the same name.
    const colourOf = (shown: ScenePresentation) => {
      const page = render(row(shown))
      const { color } = page.getByText('Vega').style
      page.unmount()
      return color
    }
    expect(colourOf(goal())).toBe('rgba(163, 159, 151, 1)')
    expect(colourOf(goal({ reasons: ['playerIncident'] }))).toBe('rgba(255, 255, 255, 1)')
  })

  test('gives its stage no more room than there is', () => {
    const region = { width: 480, height: 86 }
    // The width of 200 is cut to the maximum of 150, and the height is 86 - 10 = 76.
    expect(SceneLayoutMetrics.stageSize(region, 200)).toEqual({ width: 150, height: 76 })
    // Here 8 - 10 would be -2 and the width is -1, so both stop at 0.
    expect(SceneLayoutMetrics.stageSize({ ...region, height: 8 }, -1)).toEqual({ width: 0, height: 0 })
    // The stage width defaults to 0, which leaves the children out altogether.
    const page = render(<SceneLayout presentation={goal()}>stage</SceneLayout>)
    expect(textsOf(page)).not.toContain('stage')
  })
})

describe('a block', () => {
  const blockOf = (page: ReturnType<typeof render>) => page.getByText('NOR').parentElement!

  test('has an edge only where it is as black as the bar', () => {
    const page = render(row(goal()))
    expect(blockOf(page).style.boxShadow).toContain('inset 0 0 0 1px rgba(255, 255, 255, 0.14)')
    // This fill differs from ink, so the shadow is dropped, and the text on it turns black.
    page.rerender(row(goal({ homeBlock: RGB.fromHex(0xf7c948) })))
    expect(blockOf(page).style).toMatchObject({ boxShadow: '', color: 'rgba(0, 0, 0, 1)' })
  })

  test('keeps the crest’s room before it has loaded, when it fails and when another takes its place', () => {
    const page = render(row(goal({ homeCrest: '/one' })))
    const crest = () => page.container.querySelector('img')
    // The block's first child is the box around the picture, which outlives the picture itself.
    const room = () => blockOf(page).firstElementChild as HTMLElement
    expect(crest()).toMatchObject({ src: 'http://service/one', style: { visibility: 'hidden' } })
    fireEvent.load(crest()!)
    expect(crest()!.style.visibility).toBe('visible')
    // An error after a successful load still moves the state to failed: the picture is removed,
    // while its box keeps the 16 points.
    fireEvent.error(crest()!)
    expect([crest(), room().style.width]).toEqual([null, '16px'])
    // A new path gives a new key and so a fresh loading state. Had the failed state stayed, there
    // would be no picture to find.
    page.rerender(row(goal({ homeCrest: '/two' })))
    expect(crest()).toMatchObject({ src: 'http://service/two', style: { visibility: 'hidden' } })
  })
})
