import { Emitter } from '../../../../../core/base/Emitter'
import { tickSceneClock } from '../time/sceneTime'

/** What is used of a page's fonts. */
export type FontSet = Pick<FontFaceSet, 'addEventListener' | 'removeEventListener' | 'load'>

/** The faces of the scenes' words and of the plate. */
export const sceneFaces = [
  '900 20px "Archivo Condensed"',
  '700 20px "Archivo Condensed"',
  '800 20px "Archivo Expanded"',
  '900 20px "Archivo Expanded"',
  '700 20px "Archivo"',
]

const dependants = new Emitter()
let watch: { readonly fonts: FontSet } | undefined

/** Settles when each face has loaded or failed. Text in a face that fails is drawn in the next of its list. */
export async function loadSceneFaces(fonts = pageFonts()): Promise<void> {
  if (!fonts?.load) return
  watchSceneFonts(fonts)
  await Promise.allSettled(sceneFaces.map((face) => fonts.load(face)))
}

/** Calls back whenever faces have arrived: the same text is then of another width. */
export function registerFontDependant(callback: () => void): () => void {
  watchSceneFonts()
  return dependants.on(callback)
}

/** Listens to one set of fonts at a time. */
export function watchSceneFonts(fonts = pageFonts()): () => void {
  if (!fonts) return () => {}
  if (watch?.fonts !== fonts) {
    stopWatching()
    fonts.addEventListener('loadingdone', sceneFontsLoaded)
    watch = { fonts }
  }
  const own = watch
  return () => {
    if (watch === own) stopWatching()
  }
}

/** Everything that was measured is measured again, and every scene is drawn again. */
export function sceneFontsLoaded(): void {
  dependants.emit()
  tickSceneClock()
}

function stopWatching(): void {
  watch?.fonts.removeEventListener('loadingdone', sceneFontsLoaded)
  watch = undefined
}

function pageFonts(): FontSet | undefined {
  return typeof document === 'undefined' ? undefined : document.fonts
}
