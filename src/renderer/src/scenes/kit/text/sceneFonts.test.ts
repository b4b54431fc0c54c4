import { expect, test, vi } from 'vitest'
import { loadSceneFaces, registerFontDependant, sceneFaces, watchSceneFonts } from './sceneFonts'

/** Fonts that load when told to. */
class Fonts extends EventTarget {
  readonly load = vi.fn(async (face: string): Promise<FontFace[]> => {
    // Two of the five faces fail, yet loading must still settle.
    if (face.includes('Expanded')) throw new Error('not there')
    return []
  })

  arrive(): void {
    this.dispatchEvent(new Event('loadingdone'))
  }
}

test('faces are loaded together, and whoever measures text hears once of each arrival', async () => {
  const fonts = new Fonts()
  await loadSceneFaces(fonts)
  await loadSceneFaces(fonts)
  expect(fonts.load.mock.calls.map(([face]) => face)).toEqual([...sceneFaces, ...sceneFaces])

  const heard: string[] = []
  const stopOne = registerFontDependant(() => {
    heard.push('one')
    // `stopTwo` is declared further down, which works because this runs at the first arrival.
    // 'two' is still heard in that round and is gone from the next.
    stopTwo()
  })
  const stopTwo = registerFontDependant(() => heard.push('two'))
  fonts.arrive()
  expect(heard).toEqual(['one', 'two'])
  fonts.arrive()
  expect(heard).toEqual(['one', 'two', 'one'])
  stopOne()
})

test('one set of fonts is listened to at a time', () => {
  const [first, second] = [new Fonts(), new Fonts()]
  const heard = vi.fn()
  const stopHearing = registerFontDependant(heard)
  const stopFirst = watchSceneFonts(first)
  const stopSecond = watchSceneFonts(second)
  first.arrive()
  expect(heard).not.toHaveBeenCalled()
  // The second watch has already replaced this one, so stopping it must leave the second
  // listening.
  stopFirst()
  second.arrive()
  expect(heard).toHaveBeenCalledOnce()
  stopSecond()
  second.arrive()
  expect(heard).toHaveBeenCalledOnce()
  stopHearing()
})
