import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { AnimationRegistry } from '../../../../core/animations/AnimationRegistry'
import { loadSceneFaces } from '../../scenes/kit/text/sceneFonts'
import { setSceneClock } from '../../scenes/kit/time/sceneTime'
import { scenePacks } from '../../scenes/scenePacks'
import { portedScene } from '../../scenes/sceneRegistry'
import { SceneSheet } from './SceneSheet'
import { overviewOf, samplesOf } from './samples'
import '../../theme/board.css'

// The page that `npm run scenes` takes its pictures of, one sheet after the other.

const element = document.getElementById('root')!
const root = createRoot(element)
document.body.style.margin = '0'
setSceneClock(() => 0)

const sheets = {
  /** The recipes of a pack's folder, else those whose id holds the text. */
  find(wanted: string): string[] {
    const packs = Object.entries(scenePacks).filter(([folder]) => `${folder}/`.startsWith(`${wanted}/`))
    if (packs.length > 0) return packs.flatMap(([, { scenes }]) => Object.keys(scenes))
    const ids = AnimationRegistry.shared.recipes.map(({ id }) => id)
    return ids.includes(wanted) ? [wanted] : ids.filter((id) => id.includes(wanted))
  },

  show(recipeId: string, at?: readonly number[]): Promise<number> {
    const { closeUps, rows } = samplesOf(recipeId, at)
    const hasStage = (portedScene(recipeId)?.stages.length ?? 0) > 0
    const title = portedScene(recipeId) ? recipeId : `${recipeId} · no pack draws it yet`
    return draw(<SceneSheet key={recipeId} title={title} closeUps={hasStage ? closeUps : []} rows={rows} />)
  },

  overview: (title: string, recipeIds: readonly string[]): Promise<number> =>
    draw(<SceneSheet key={title} title={title} rows={overviewOf(recipeIds)} />),
}

/** Settles with the sheet's height once it stands there in its own type. */
async function draw(sheet: React.ReactNode): Promise<number> {
  await loadSceneFaces()
  flushSync(() => root.render(sheet))
  await document.fonts.ready
  await new Promise((painted) => requestAnimationFrame(() => requestAnimationFrame(painted)))
  return element.offsetHeight
}

Object.assign(window, { tallyfinSheets: sheets })
