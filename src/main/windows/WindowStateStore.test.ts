/*
 * Runs the store on a real file in a temporary folder, with fake timers to step through its save
 * delay. Some tests write the file by hand before opening the store, others change the store and
 * read the JSON back, so decoding, delay and stored form are checked together.
 */
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { WindowStateStore } from './WindowStateStore'

let folder: string
let file: string
beforeEach(() => {
  vi.useFakeTimers()
  folder = temporaryFolder()
  file = join(folder, 'windows.json')
})
afterEach(() => {
  vi.useRealTimers()
})

const open = () => new WindowStateStore(folder, () => {})
const stored = () => JSON.parse(readFileSync(file, 'utf8'))

it('keeps what is good of a damaged file', () => {
  const bounds = { x: 1.5, y: 2, width: 800, height: 600 }
  writeFileSync(
    file,
    JSON.stringify({
      app: { bounds, maximized: 'yes' },
      bar: { 1: { x: 10, y: 20 }, 2: { x: 'a', y: 1 } },
      barScale: 0.83,
      barShows: 'moments',
      barIntroCount: 2.7,
      barTipShown: 1,
      stream: { ...bounds, width: 0 },
      unknown: true,
    }),
  )
  const store = open()
  // 1.5 rounds up to 2, and a `maximized` that is no boolean becomes false without costing the
  // bounds.
  expect(store.appWindow).toEqual({ bounds: { ...bounds, x: 2 }, maximized: false })
  expect(store.barPosition('1')).toEqual({ x: 10, y: 20 })
  expect(store.barPosition('2')).toBeUndefined()
  // A name every object inherits must not pass for a stored display.
  expect(store.barPosition('constructor')).toBeUndefined()
  // 'moments' isn't a value the file accepts; it comes back as the default.
  expect([store.barScale, store.barShows, store.barIntroCount]).toEqual([0.85, 'moments', 2])
  expect([store.barTipShown, store.streamWindow]).toEqual([false, undefined])
  // Loading alone leaves nothing for `flush` to write, so a change is needed first.
  store.markTrayNoticeShown()
  store.flush()
  expect(Object.keys(stored())).toEqual(['app', 'bar', 'barIntroCount', 'barScale', 'trayNoticeShown'])
})

it('moves aside what is no window file', () => {
  // Valid JSON, but not an object.
  writeFileSync(file, '[]')
  // Months count from 0, so 9 is October, as the new file name shows.
  const found = () => Date.UTC(2026, 9, 17, 15)
  expect(new WindowStateStore(folder, () => {}, found).barScale).toBe(1)
  expect(readdirSync(folder)).toEqual(['windows.json.corrupt-20261017T150000Z'])
})

it('writes once when things have gone quiet, or at once when asked to', () => {
  const store = open()
  for (let x = 0; x < 20; x++) {
    store.setAppWindow({ x, y: 0, width: 800, height: 600 }, false)
    vi.advanceTimersByTime(100)
  }
  expect(existsSync(file)).toBe(false)
  // The loop ended 100 ms after its last change, so 500 more complete the 600.
  vi.advanceTimersByTime(500)
  expect(stored().app.bounds.x).toBe(19)
  store.setBarPosition('7', { x: 1, y: 2 })
  store.flush()
  expect(stored()).toMatchObject({ bar: { 7: { x: 1, y: 2 } }, barDisplay: '7' })
})

it('stores choices only where they differ, and writes only changes', () => {
  const store = open()
  store.setBarScale(1.07)
  store.setBarShows('always')
  store.setBarHidesOverFullScreen(false)
  store.flush()
  expect(stored()).toEqual({ bar: {}, barScale: 1.05, barShows: 'always', barOverFullScreen: true })

  // The inode stands for the write: it is expected to stay the same when nothing was saved.
  const written = statSync(file).ino
  store.setBarScale(1.06)
  store.setBarShows('always')
  store.setBarHidesOverFullScreen(false)
  store.forgetBarPosition('7')
  store.flush()
  expect(statSync(file).ino).toBe(written)

  // Going back to the defaults removes both members from the file.
  store.setBarShows('moments')
  store.setBarHidesOverFullScreen(true)
  store.flush()
  expect(stored()).toEqual({ bar: {}, barScale: 1.05 })
})
