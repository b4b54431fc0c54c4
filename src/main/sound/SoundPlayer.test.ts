import { rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { settled } from '../../testing/HandClock'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { SoundPlayer, soundFileName } from './SoundPlayer'

/** A window whose page keeps the sounds that it is sent, as the real one does. */
class Window {
  held = new Set<string>()
  isClosed = false
  /** Runs before an answer is given. */
  beforeAnswer = () => {}

  constructor(
    readonly loaded: Promise<void>,
    private readonly told: string[],
    /** As when its page is lost. */
    readonly lose: () => void,
  ) {}

  async run(code: string): Promise<unknown> {
    const play = (file: string, bytes: string | null, isLoop: boolean, cap: number) => {
      // A page can play a sound it got earlier, or one whose bytes come with this call.
      const isHeld = this.held.has(file) || bytes !== null
      this.told.push(
        `${isLoop ? `loop ${cap}` : 'play'} ${file} ${bytes === null ? '-' : atob(bytes)} ${isHeld}`,
      )
      if (isHeld) this.held.add(file)
      // Runs after the line is noted and before the player hears the answer, so a test can step in
      // between.
      this.beforeAnswer()
      return isHeld
    }
    const stop = () => this.told.push('stop')
    return new Function('globalThis', `return ${code}`)({ tallyfinAudio: { play, stop } })
  }

  close(): void {
    this.isClosed = true
  }
}

let folder: string
let told: string[]
let windows: Window[]
let load: () => Promise<void>
let player: SoundPlayer

beforeEach(() => {
  // `Date` stays real here; tests that reckon with the time left of an alarm fake it as well.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  folder = temporaryFolder()
  // Each file holds its own name as text, so the noted bytes show which file was read.
  for (const name of ['horn', 'gong', 'alarm-bell']) writeFileSync(join(folder, `${name}.wav`), name)
  told = []
  windows = []
  // Read whenever a window is opened, so a test can change how the next page loads.
  load = async () => {}
  player = new SoundPlayer(
    folder,
    (line) => told.push(line),
    (onClosed) => {
      const window = new Window(load(), told, onClosed)
      windows.push(window)
      return window
    },
  )
})

afterEach(() => {
  player.dispose()
  vi.useRealTimers()
})

/** What the page was told since the last look. */
async function heard(): Promise<string[]> {
  await settled()
  return told.splice(0)
}

it('sends the bytes of a sound once to each window, which closes after a quiet minute', async () => {
  player.play('horn')
  expect(await heard()).toEqual(['play horn.wav horn true'])
  player.play('horn.wav')
  expect(await heard()).toEqual(['play horn.wav - true'])
  // The idle time is 60,000 ms from the last sound: at 59,999 the window is still open, and one
  // more closes it.
  vi.advanceTimersByTime(59_999)
  expect(windows.map(({ isClosed }) => isClosed)).toEqual([false])
  vi.advanceTimersByTime(1)
  // The new window's page holds nothing yet, so the bytes are sent again.
  player.play('horn')
  expect([await heard(), windows.map(({ isClosed }) => isClosed)]).toEqual([
    ['play horn.wav horn true'],
    [true, false],
  ])
  // Acts as a page that was loaded again. The player still believes that the file is there and
  // sends no bytes; the answer false makes it try again with them.
  windows[1]!.held.clear()
  player.play('horn')
  expect(await heard()).toEqual(['play horn.wav - false', 'play horn.wav horn true'])
})

it('says which sound it lacks', async () => {
  // A capital letter, a missing file, a path and a name that is too long all fail alike. The log
  // keeps 60 of the 70 letters.
  for (const name of ['Horn', 'drum', '../horn', 'x'.repeat(70)]) player.play(name)
  rmSync(join(folder, 'gong.wav'))
  expect(await heard()).toEqual(
    ['Horn', 'drum', '../horn', 'x'.repeat(60)].map((name) => `No sound named ${name}`),
  )
  // A name has one letter or digit and up to 40 more characters, so 41 pass and 42 don't. The
  // ending ".wav" isn't counted.
  expect(['a', '-a', 'a.mp3', `${'a'.repeat(41)}.wav`, 'a'.repeat(42), ''].map(soundFileName)).toEqual([
    'a.wav',
    undefined,
    undefined,
    `${'a'.repeat(41)}.wav`,
    undefined,
    undefined,
  ])
})

it('closes a window whose page did not load, so that the next sound has another', async () => {
  load = () => Promise.reject(new Error('no page'))
  player.play('horn')
  // The failed window is closed and let go of, which is what lets the next sound open another.
  expect([await heard(), windows[0]!.isClosed]).toEqual([
    ['The sound window did not load: Error: no page'],
    true,
  ])
  load = async () => {}
  player.play('horn')
  expect(await heard()).toEqual(['play horn.wav horn true'])
})

describe('an alarm', () => {
  it('rings until its cap, by the bell where its sound is missing', async () => {
    // No file "drum" exists, so the bell rings in its place, with the same cap.
    player.startLoop('drum', 120)
    expect([await heard(), player.isLooping]).toEqual([['loop 120 alarm-bell.wav alarm-bell true'], true])
    vi.advanceTimersByTime(119_999)
    expect([player.isLooping, windows[0]!.isClosed]).toEqual([true, false])
    vi.advanceTimersByTime(1)
    // At 120,000 ms the alarm ends, but the window stays: the quiet minute starts only now.
    expect([player.isLooping, windows[0]!.isClosed]).toEqual([false, false])
    vi.advanceTimersByTime(60_000)
    expect(windows[0]!.isClosed).toBe(true)
  })

  it('never rings once it was stopped, however late its sound comes', async () => {
    player.startLoop('gong', 120)
    // The stop comes before the page is ready, so the request is outdated by the time it could be
    // sent. The line "stop" itself doesn't matter here and is filtered out.
    player.stop()
    expect([(await heard()).filter((line) => line !== 'stop'), player.isLooping]).toEqual([[], false])

    player.startLoop('gong', 120)
    await heard()
    windows[0]!.held.clear()
    // Stops the alarm between the two tries. The page lacks the sound and answers false, but the
    // second try with the bytes must not follow.
    windows[0]!.beforeAnswer = () => player.stop()
    player.startLoop('gong', 120)
    expect(await heard()).toEqual(['loop 120 gong.wav - false', 'stop'])
  })

  it('rings on in another window for the rest of its time when its own is lost', async () => {
    // The time left is reckoned from `Date.now()`, so the clock has to move along with the timers:
    // 120 seconds less 30 leaves the 90 expected below.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
    player.startLoop('gong', 120)
    await heard()
    vi.advanceTimersByTime(30_000)
    windows[0]!.lose()
    // Moves no time, but runs timers that are already due, which the renewal needs.
    vi.advanceTimersByTime(0)
    expect([await heard(), player.isLooping]).toEqual([['loop 90 gong.wav gong true'], true])
    player.stop()
    // With the alarm stopped there is nothing to ring on, so losing this window leads to no
    // further sound.
    windows[1]!.lose()
    vi.advanceTimersByTime(60_000)
    expect(await heard()).toEqual(['stop'])
  })

  it('is not begun anew by the loss of an earlier one', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
    player.startLoop('gong', 120)
    await heard()
    windows[0]!.lose()
    vi.advanceTimersByTime(0)
    await heard()
    windows[1]!.lose()
    // Begins before the renewal asked for by the second loss has run, and must cancel it.
    // Otherwise another ring would be heard in the minute that follows.
    player.startLoop('horn', 120)
    expect(await heard()).toEqual(['loop 120 horn.wav horn true'])
    vi.advanceTimersByTime(60_000)
    expect(await heard()).toEqual([])
  })

  it('gives way to a newer one', async () => {
    player.startLoop('gong', 120)
    // Both are asked for before the page is ready; only the later request still counts when it is.
    // Its cap of 60 seconds holds, not the earlier 120.
    player.startLoop('horn', 60)
    expect(await heard()).toEqual(['loop 60 horn.wav horn true'])
    vi.advanceTimersByTime(60_000)
    expect(player.isLooping).toBe(false)
  })
})

it('is silent for good once the program quits', async () => {
  player.startLoop('gong', 120)
  await heard()
  // Later calls may neither open a second window nor leave a line, even after far more time than
  // the alarm had left.
  player.dispose()
  player.play('horn')
  player.startLoop('horn', 120)
  player.stop()
  vi.advanceTimersByTime(200_000)
  expect([await heard(), windows.length, windows[0]!.isClosed, player.isLooping]).toEqual([
    [],
    1,
    true,
    false,
  ])
})
