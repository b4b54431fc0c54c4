// @vitest-environment happy-dom
import { cleanup, fireEvent, render } from '@testing-library/react'
import { afterEach, describe, expect, test } from 'vitest'
import type { SceneBrand } from '../../../../core/animations/SceneBrand'
import { RGB } from '../../../../core/theme/RGB'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { SceneImageURL } from '../kit/layout/SceneImageURL'
import { SceneFrame } from './SceneFrame'
import { SceneScale } from './SceneScale'

afterEach(cleanup)

// The smaller ratio to 480 by 86 wins. For 720 by 132 that is 1.5 against about 1.53, so the box
// is 480 by 88; for 384 by 72 it is 0.8, and the box grows to 90 high. Zero, negative or NaN sizes
// fall back to a factor of 1, with lengths that can't be used set to 0.
test.each([
  [480, 88, 1, 480, 88],
  [720, 132, 1.5, 480, 88],
  [384, 72, 0.8, 480, 90],
  [0, 0, 1, 0, 0],
  [Number.NaN, -3, 1, 0, 0],
])('a host of %d × %d is drawn at %d', (width, height, factor, boxWidth, boxHeight) => {
  const scale = SceneScale.of({ width, height })
  expect(scale.factor).toBeCloseTo(factor)
  expect(scale.box.width).toBeCloseTo(boxWidth)
  expect(scale.box.height).toBeCloseTo(boxHeight)
})

describe('the acting player', () => {
  const brand: SceneBrand = {
    actorPhoto: '/photo',
    side: 'home',
    actorName: 'Ana Vega',
    code: 'NOR',
    actorCrest: '/crest',
    colour: RGB.fromHex(0xf7c948),
  }
  // Gives the host's size, so the frame needs no measuring, and a resolver that puts a prefix
  // before each path.
  const framed = (shown: Partial<SceneBrand>) =>
    render(
      <SceneImageURL value={(path) => `http://service${path}`}>
        <SceneFrame
          presentation={presentation(moment('goal'), { brand: { ...brand, ...shown } })}
          host={{ width: 480, height: 88 }}
        >
          scene
        </SceneFrame>
      </SceneImageURL>,
    )

  // Reads the order of the text: the plate comes before the content for home and after it for
  // away. Without a photo the whole plate goes, though name and crest are still set.
  test('stands at the own side’s edge', () => {
    expect(framed({}).container.textContent).toBe('AVscene')
    cleanup()
    expect(framed({ side: 'away' }).container.textContent).toBe('sceneAV')
    cleanup()
    expect(framed({ actorPhoto: undefined as never }).container.textContent).toBe('scene')
  })

  test('is shown by initials until the photo is there', () => {
    const page = framed({})
    const [photo, crest] = page.container.querySelectorAll('img')
    expect([photo!.src, crest!.src]).toEqual(['http://service/photo', 'http://service/crest'])
    expect(page.getByText('AV').style.color).toBe('rgba(0, 0, 0, 1)')
    // The two images are settled by hand: a crest that fails is removed, and a photo that loads
    // replaces the initials, which leaves one image.
    fireEvent.error(crest!)
    fireEvent.load(photo!)
    expect(page.queryByText('AV')).toBeNull()
    expect([...page.container.querySelectorAll('img')]).toEqual([photo])
  })
})
