/*
 * Times the start of two programs, from the spawning of the process to the first picture in its
 * window: a bare one with an empty window, and the app itself. Both get a fresh folder and the
 * same settings, and they take turns in each round. `firstPicture` travels to the started process
 * as source text and sends back a time, from which the moment of the start is subtracted.
 */
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import type * as Electron from 'electron'
import { startDisplay } from '../scripts/display.mjs'
import { median, report } from './measure'

const rounds = 15

/** What any program of this runtime takes to show a window. */
function emptyWindow({ app, BrowserWindow, Menu }: typeof Electron): void {
  Menu.setApplicationMenu(null)
  app.whenReady().then(() => {
    const window = new BrowserWindow({ width: 960, height: 680, show: false })
    // Attached before the page is loaded, so that the event cannot be missed.
    window.once('ready-to-show', () => window.show())
    window.loadURL('data:text/html,<body style="background: silver">')
  })
}

/** Runs in the main process: when the first window's page was first drawn with something on it. */
async function firstPicture({ app, BrowserWindow }: typeof Electron, paint: string): Promise<number> {
  await app.whenReady()
  const [window] = BrowserWindow.getAllWindows()
  // `buffered` also delivers paints from before the observer existed, so asking late does not
  // change the answer. The sum is wall-clock time, comparable with `Date.now()` in the bench.
  return window!.webContents.executeJavaScript(`new Promise((drawn) => {
    new PerformanceObserver((paints) => {
      for (const { startTime } of paints.getEntriesByName('${paint}')) drawn(performance.timeOrigin + startTime)
    }).observe({ type: 'paint', buffered: true })
  })`)
}

execFileSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
const emptyProgram = resolve('out/bench/emptyWindow.js')
// The function is written out as text and called there, so it may use only its parameter and
// globals, nothing from this module.
writeFileSync(emptyProgram, `import * as electron from 'electron'\n(${emptyWindow})(electron)\n`)

const contenders = [
  { name: 'an empty window', program: emptyProgram, paint: 'first-paint' },
  { name: 'the main window', program: resolve('.'), paint: 'first-contentful-paint' },
].map((contender) => ({
  ...contender,
  folder: mkdtempSync(join(tmpdir(), 'tallyfin-')),
  times: [] as number[],
}))

// As on every day but the first.
const settings = JSON.stringify({ onboardingCompletedAt: '2026-01-01T00:00:00Z' })
for (const { folder } of contenders) writeFileSync(join(folder, 'settings.json'), settings)

const display = await startDisplay()
// The first round fills the caches.
for (let round = 0; round <= rounds; round++) {
  for (const { program, paint, folder, times } of contenders) {
    // Taken before the spawn, so the start of the process itself counts.
    const begun = Date.now()
    const app = spawn(process.execPath, [program, `--user-data-dir=${folder}`], {
      env: { ...process.env, DISPLAY: display.address, XDG_CONFIG_HOME: folder },
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    })
    // Sent as text for the same reason: `firstPicture` can reach only its arguments.
    app.send({ id: 1, code: String(firstPicture), values: [paint] })
    const ended = once(app, 'exit')
    // Whichever comes first. An exit gives a code or null here, neither of which has a numeric
    // `value`, so the next line throws instead of waiting forever.
    const [answer] = await Promise.race([once(app, 'message'), ended])
    if (typeof answer?.value !== 'number') throw new Error(answer?.error ?? 'The app has ended.')
    if (round > 0) times.push(answer.value - begun)
    app.kill()
    // The next program starts only after this one has gone, so the two never compete for the
    // machine.
    await ended
  }
}
await display.stop()
for (const { folder } of contenders) rmSync(folder, { recursive: true })

report(
  'From the command to the first picture',
  new Map(contenders.map(({ name, times }) => [name, median(times)])),
)
