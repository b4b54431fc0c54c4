// Saves pictures of the running app to out/pictures: the whole screen and every open window. Says what the
// tray, the open menu and the notifications say.
//
//   npm run look -- --width 420 --theme dark     other sizes and themes, for the pictures alone
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { join, relative } from 'node:path'
import { setTimeout as pass } from 'node:timers/promises'
import { parseArgs } from 'node:util'
import { ensurePackages } from './packages.mjs'
import { root } from './setup.mjs'

const usage = 'Usage: npm run look -- [--width 420] [--height 600] [--theme light|dark|contrast]'
const folder = join(root, 'out/pictures')

const look = readOptions()
await ensurePackages()
const { Screen } = await import('./Screen.mjs')
const { runningApp, runInApp } = await import('./runningApp.mjs')

if (process.platform !== 'linux') fail('Only on Linux can pictures be taken of the running app.')
const app = runningApp() ?? { display: process.env.DISPLAY }
if (!app.display) fail('Tallyfin is not running here: start it with `npm start`.')
const screen = await Screen.connect(app.display)
const before = look && (await dress(look))
try {
  await savePictures()
} finally {
  if (before) await runInApp(app.line, undress, before)
  screen.close()
}

function readOptions() {
  const text = { type: 'string' }
  try {
    const { values } = parseArgs({ options: { width: text, height: text, theme: text } })
    const [width, height] = [values.width, values.height].map((side) => side && Number(side))
    const isKnown = ['light', 'dark', 'contrast', undefined].includes(values.theme)
    if (isKnown && ![width, height].some(Number.isNaN)) {
      return Object.keys(values).length > 0 ? { width, height, theme: values.theme } : undefined
    }
  } catch {
    // An option that there isn't.
  }
  return fail(usage)
}

async function dress(look) {
  if (!app.line) fail('Only the stand-in takes other sizes and themes: start it with TALLYFIN_RUNTIME=host.')
  const before = await runInApp(app.line, putOn, look)
  // The window manager, the pages and their transitions take a moment.
  await pass(600)
  return before
}

async function savePictures() {
  mkdirSync(folder, { recursive: true })
  for (const name of readdirSync(folder))
    if (/^(screen|window-\d+)\.png$/.test(name)) rmSync(join(folder, name))
  save('screen', await screen.picture())
  const windows = await screen.windows()
  const pages = app.line ? await runInApp(app.line, drawPages) : {}
  const layers = []
  for (const [index, window] of windows.entries()) {
    const png = await pictureOf(window, pages[window.id], layers)
    layers.push({ bounds: window.bounds, png })
    save(`window-${index + 1}`, png, window.title)
  }
  if (windows.length === 0) console.log('No window is open.')
  const words = await screen.records()
  if (words) console.log(words)
}

/**
 * Where a page lets through what lies below, a window is judged by both, as a person sees it. Nothing is moved aside
 * for that: a window that loses the focus may close.
 */
async function pictureOf(window, page, below) {
  const drawn = page && Buffer.from(page, 'base64')
  const hasAlpha = drawn?.[25] === 6
  if (!hasAlpha) return screen.picture(window)
  const { x, y, width, height } = window.bounds
  const images = [...below, { bounds: window.bounds, png: drawn }].map(
    ({ bounds, png }) =>
      `<image x="${bounds.x - x}" y="${bounds.y - y}" width="${bounds.width}" height="${bounds.height}" href="data:image/png;base64,${png.toString('base64')}"/>`,
  )
  const { Resvg } = await import('@resvg/resvg-js')
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%"/>${images.join('')}</svg>`
  return new Resvg(svg).render().asPng()
}

function save(name, png, title = '') {
  const path = join(folder, `${name}.png`)
  writeFileSync(path, png)
  console.log(`${relative(process.cwd(), path)}  ${title}`.trimEnd())
}

function fail(message) {
  console.error(message)
  process.exit(1)
}

// These run in the app's main process.

function putOn({ BaseWindow, nativeTheme }, { width, height, theme }) {
  const { themeSource, inForcedColorsMode } = nativeTheme
  const resizable = BaseWindow.getAllWindows().filter((window) => window.isVisible() && window.isResizable())
  const windows = resizable.map((window) => [window.id, window.getBounds()])
  if (theme === 'contrast') {
    nativeTheme.inForcedColorsMode = true
    nativeTheme.emit('updated')
  } else if (theme) nativeTheme.themeSource = theme
  for (const window of resizable) {
    const bounds = window.getBounds()
    window.setBounds({ ...bounds, width: width ?? bounds.width, height: height ?? bounds.height })
  }
  return { themeSource, inForcedColorsMode, windows }
}

function undress({ BaseWindow, nativeTheme }, { windows, ...theme }) {
  Object.assign(nativeTheme, theme)
  nativeTheme.emit('updated')
  for (const [id, bounds] of windows) BaseWindow.fromId(id)?.setBounds(bounds)
}

/** Each open page as PNG, by the id of its window on the screen. */
async function drawPages({ BrowserWindow }) {
  const open = BrowserWindow.getAllWindows().filter((window) => window.isVisible())
  const pages = open.map(async (window) => [
    window.getMediaSourceId().split(':')[1],
    (await window.capturePage()).toPNG().toString('base64'),
  ])
  return Object.fromEntries(await Promise.all(pages))
}
