// Saves pictures of the shared components, drawn from the working tree: one of each section of the gallery at each
// width, with the themes side by side.
//
//   npm run gallery                       all of it: light, dark and both contrast themes at 420, 760 and 1200 pixels
//   npm run gallery -- rows flyout --theme dark --width 420,760 --zoom 2 --to /tmp/gallery
//   npm run gallery -- --state focus      as if everything had the keyboard's focus; also hover, pressed
import { mkdirSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { ensurePackages } from './packages.mjs'
import { ensureSystem, root } from './setup.mjs'
import { themes, themesNamed } from './themes.mjs'

const usage =
  'Usage: npm run gallery -- [section] … [--theme light,dark,contrast] [--width 420,760,1200] [--state hover|pressed|focus] [--zoom 2] [--to folder]'

/** Lights that fade would make every picture another one. */
const still = { 'prefers-reduced-motion': 'reduce' }

const controls = 'button, input, a, [role="combobox"], [data-clickable]'
const states = { rest: [], hover: ['hover'], pressed: ['hover', 'active'], focus: ['focus', 'focus-visible'] }

const { wanted, shown, widths, state, zoom, folder } = readOptions()
await ensurePackages()
ensureSystem({ needsDisplay: false })
const { Resvg } = await import('@resvg/resvg-js')
const { runnerImport } = await import('vite')
const { bundlePage, startBrowser } = await import('./headless.mjs')

const { module } = await runnerImport(join(root, 'host/browser/Chromium.ts'), { logLevel: 'silent' })
const { file, remove } = await bundlePage(join(root, 'src/renderer'), [galleryAlone()])
const browser = startBrowser(module.Chromium)
try {
  mkdirSync(folder, { recursive: true })
  for (const width of widths) {
    await savePictures(width)
    if (process.exitCode) break
  }
} finally {
  await browser.close()
  remove()
}

function readOptions() {
  const text = { type: 'string' }
  try {
    const options = { theme: text, width: text, state: text, zoom: text, to: text }
    const { values, positionals } = parseArgs({ options, allowPositionals: true })
    const shown = values.theme === undefined ? Object.keys(themes) : themesNamed(values.theme)
    const widths = (values.width ?? '420,760,1200').split(',').map(Number)
    const zoom = Number(values.zoom ?? 1)
    if (Object.hasOwn(states, values.state ?? 'rest') && [zoom, ...widths].every((size) => size > 0)) {
      const folder = resolve(values.to ?? join(root, 'out/pictures/gallery'))
      return { wanted: positionals, shown, widths, state: values.state ?? 'rest', zoom, folder }
    }
  } catch {
    // An option that there isn't.
  }
  console.error(usage)
  return process.exit(1)
}

/** Leaves out every other page and the scenes: it is quicker, and what others are writing at this moment can't stop it. */
function galleryAlone() {
  return {
    name: 'gallery-alone',
    resolveDynamicImport: (id) => (id === './gallery/Gallery' ? undefined : { id, external: true }),
  }
}

async function savePictures(width) {
  const strips = {}
  for (const theme of shown) {
    const media = { ...still, ...themes[theme] }
    const options = { width, height: 1000, scale: zoom, query: '?view=gallery', media }
    const page = await browser.open(file, options)
    const sections = await page.call(`(${drawnSections})`, state === 'focus')
    const names = sections.map(({ name }) => name)
    const missing = wanted.filter((name) => !names.includes(name))
    if (missing.length > 0) {
      console.error(`The gallery has no section ${missing.join(', ')}. There is: ${names.join(', ')}`)
      process.exitCode = 1
      return
    }
    await page.force(controls, states[state])
    for (const { name, height, ...part } of sections) {
      if (wanted.length > 0 && !wanted.includes(name)) continue
      strips[name] ??= []
      strips[name].push({
        png: await page.picture(height, part),
        width: part.width * zoom,
        height: height * zoom,
      })
    }
  }
  for (const [name, pictures] of Object.entries(strips)) {
    const path = join(folder, `${[name, width, ...(state === 'rest' ? [] : [state])].join('-')}.png`)
    writeFileSync(path, sideBySide(pictures))
    console.log(path)
  }
}

/** Runs in the page: where each section stands, once all is drawn. */
async function drawnSections(isFocused) {
  while (!document.querySelector('[data-testid="gallery"]')) await new Promise(requestAnimationFrame)
  await document.fonts.ready
  // What measures itself is drawn again in the frame after.
  for (let frame = 0; frame < 3; frame += 1) await new Promise(requestAnimationFrame)
  // The control kit marks what has the keyboard's focus itself.
  const marked = isFocused ? document.querySelectorAll('button, input') : []
  for (const control of marked) control.setAttribute('data-fui-focus-visible', '')
  return [...document.querySelectorAll('[data-testid^="gallery-"]')].map((section) => {
    const name = section.dataset.testid.replace('gallery-', '')
    const { x, y, width, height } = section.getBoundingClientRect()
    const margin = Math.min(16, x)
    return { name, x: x - margin, y: y - margin, width: width + 2 * margin, height: height + 2 * margin }
  })
}

function sideBySide(pictures) {
  let x = 0
  const images = pictures.map(({ png, width, height }) => {
    const image = `<image x="${x}" width="${width}" height="${height}" href="data:image/png;base64,${png.toString('base64')}"/>`
    x += width
    return image
  })
  const height = Math.max(...pictures.map((picture) => picture.height))
  return new Resvg(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${x}" height="${height}">${images.join('')}</svg>`,
  )
    .render()
    .asPng()
}
