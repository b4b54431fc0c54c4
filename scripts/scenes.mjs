// Saves pictures of scenes, drawn from the working tree, to a folder: each scene as a strip of moments, and once
// settled in everything that it has to stand.
//
//   npm run scenes -- football.goal.v1                a recipe, or every one whose id holds the text
//   npm run scenes -- football/goals --to pictures    a pack: an overview and a sheet of each scene
//   npm run scenes -- football.goal.v1 --at 0.1,0.2,0.3 --zoom 2
//   npm run scenes -- football/goals --theme contrast   in contrast themes, with a dark ground and with a light one
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'
import { parseArgs } from 'node:util'
import { ensurePackages } from './packages.mjs'
import { ensureSystem, root } from './setup.mjs'
import { themes, themesNamed } from './themes.mjs'

const usage =
  'Usage: npm run scenes -- <recipe or pack> … [--to folder] [--at seconds,…] [--theme contrast] [--zoom 2]'
const scenes = join(root, 'src/renderer/src/scenes')
const sheetWidth = 1496
const scenesOnOverview = 8

const { wanted, folder, at, shown, zoom } = readOptions()
await ensurePackages()
ensureSystem({ needsDisplay: false })
const { runnerImport } = await import('vite')
const { bundlePage, startBrowser } = await import('./headless.mjs')

const { module } = await runnerImport(join(root, 'host/browser/Chromium.ts'), { logLevel: 'silent' })
const browser = startBrowser(module.Chromium)
try {
  const { file, remove } = await bundleSheets()
  await savePictures(file).finally(remove)
} finally {
  await browser.close()
}

function readOptions() {
  const text = { type: 'string' }
  try {
    const { values, positionals } = parseArgs({
      options: { to: text, at: text, theme: text, zoom: text },
      allowPositionals: true,
    })
    const at = values.at?.split(',').map(Number)
    const shown = values.theme === undefined ? [undefined] : themesNamed(values.theme)
    const zoom = Number(values.zoom ?? 1)
    if (positionals.length > 0 && !at?.some(Number.isNaN) && zoom > 0) {
      return {
        wanted: positionals,
        folder: resolve(values.to ?? join(root, 'out/pictures/scenes')),
        at,
        shown,
        zoom,
      }
    }
  } catch {
    // An option that there isn't.
  }
  console.error(usage)
  return process.exit(1)
}

async function savePictures(file) {
  for (const theme of shown) {
    const options = { width: sheetWidth, height: 1000, scale: zoom, media: themes[theme] }
    await saveSheets(await browser.open(file, options), theme ? `-${theme}` : '')
  }
}

async function saveSheets(page, ending) {
  const save = async (name, height) => {
    const path = join(folder, `${name}${ending}.png`)
    writeFileSync(path, await page.picture(height))
    console.log(path)
  }
  mkdirSync(folder, { recursive: true })
  for (const text of wanted) {
    const recipes = await page.call('tallyfinSheets.find', text)
    if (recipes.length === 0) {
      console.error(`No scene is called ${text}.`)
      process.exitCode = 1
    }
    for (let first = 0; recipes.length > 1 && first < recipes.length; first += scenesOnOverview) {
      const shown = recipes.slice(first, first + scenesOnOverview)
      const name = `${text.replaceAll('/', '-')}-overview-${first / scenesOnOverview + 1}`
      await save(name, await page.call('tallyfinSheets.overview', text, shown))
    }
    for (const recipe of recipes) await save(recipe, await page.call('tallyfinSheets.show', recipe, at))
  }
}

/** Others may be writing their scenes at this moment: a pack that can't be built is told and left out. */
async function bundleSheets(left = new Set()) {
  const leaveOut = {
    name: 'leave-out',
    load: (id) => (left.has(id) ? emptyPack(id) : undefined),
  }
  try {
    return await bundlePage(join(scenes, '../gallery/sheets'), [leaveOut])
  } catch (error) {
    const { id, exporter } = error.errors?.[0] ?? {}
    const pack = packOf(id) ?? packOf(exporter && resolve(root, exporter))
    if (!pack || left.has(pack)) throw error
    console.error(`${relative(root, dirname(pack))} is left out: ${error.message}`)
    return bundleSheets(left.add(pack))
  }
}

/** The index of the pack that a file belongs to. */
function packOf(file = '') {
  for (let folder = dirname(file); folder.startsWith(scenes + sep); folder = dirname(folder)) {
    const index = join(folder, 'index.ts')
    if (existsSync(index)) return index
  }
  return undefined
}

/** Offers what the registry takes of a pack, without any scene. */
function emptyPack(index) {
  const registry = readFileSync(join(scenes, 'scenePacks.ts'), 'utf8')
  const folder = relative(scenes, dirname(index)).replaceAll(sep, '/')
  const [, name] = new RegExp(`import \\{ (\\w+) \\} from './${folder}'`).exec(registry) ?? []
  return `export const ${name} = { scenes: {} }`
}
