/*
 * Runs the sound player against a fake audio output and a fake clock. Every test gets a new player
 * whose output is suspended but resumes when asked. Decoding hangs until the test calls `decode`,
 * and `plug` switches the device, so a stop, a second request or a lost device can be put between
 * the steps of one `play`. The outcome is read from `sounding` and `decoded`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { installSoundPlayer, type SoundPageApi } from './installSoundPlayer'

/** What sounds once there is something to play it on, by the text of each file; a loop is marked. */
let sounding: Set<string>
let decoded: string[]
let player: SoundPageApi
/** Lets the decoding that waits go on. */
let decode: () => Promise<void>
/** Gives the computer something to play on, or takes it away. */
let plug: (isThere: boolean) => Promise<void>

beforeEach(() => {
  vi.useFakeTimers()
  sounding = new Set()
  decoded = []
  const waiting: (() => void)[] = []
  // Taking the list empty releases each decoding once. Advancing by 0 ms leaves the clock where it
  // is, but lets the promise chain inside `play` run on to its next wait.
  decode = async () => {
    for (const go of waiting.splice(0)) go()
    await vi.advanceTimersByTimeAsync(0)
  }
  let hasDevice = true
  const resumed: (() => void)[] = []
  const output = {
    state: 'suspended',
    // As long as there is no device the promise stays open, and only a later `plug(true)` settles
    // it. That is how the two-second limit gets tested.
    resume: () =>
      new Promise<void>((resolve) => {
        resumed.push(resolve)
        void plug(hasDevice)
      }),
    decodeAudioData: (bytes: ArrayBuffer) => {
      const text = new TextDecoder().decode(bytes)
      decoded.push(text)
      return new Promise((resolve) => waiting.push(() => resolve(text)))
    },
    createBufferSource() {
      const source = {
        buffer: '',
        loop: false,
        connect: () => {},
        start: () => sounding.add(name()),
        // Throws for a source that isn't sounding, which the player has to survive when it ends a
        // loop.
        stop: () => {
          if (!sounding.delete(name())) throw new Error('not started')
        },
      }
      // Worked out at each call, because the player sets `buffer` and `loop` only after the source
      // was made.
      const name = () => `${source.buffer}${source.loop ? ' again and again' : ''}`
      return source
    },
  }
  plug = async (isThere) => {
    hasDevice = isThere
    output.state = isThere ? 'running' : 'suspended'
    if (isThere) for (const resolve of resumed.splice(0)) resolve()
    await vi.advanceTimersByTimeAsync(0)
  }
  installSoundPlayer(output as never)
  player = (globalThis as unknown as { tallyfinAudio: SoundPageApi }).tallyfinAudio
})

afterEach(() => {
  vi.useRealTimers()
})

it('decodes a sound once, and says when it holds none', async () => {
  // Nothing is held yet and no bytes come along, so the answer asks for the file.
  expect(await player.play('horn', null, false, 0)).toBe(false)
  const first = player.play('horn', btoa('Horn'), false, 0)
  await decode()
  expect([await first, await player.play('horn', null, false, 0)]).toEqual([true, true])
  // The name is held already, so these bytes are ignored and "Other" never shows up in `decoded`.
  expect(await player.play('horn', btoa('Other'), false, 0)).toBe(true)
  expect([decoded, [...sounding]]).toEqual([['Horn'], ['Horn']])
  // A file that can't be read rejects before anything is stored, so the name still counts as not
  // held.
  await expect(player.play('bell', 'no Base64!', false, 0)).rejects.toThrow()
  expect(await player.play('bell', null, false, 0)).toBe(false)
})

it('has one loop at a time, which ends at its cap, and leaves other sounds alone', async () => {
  for (const name of ['Horn', 'Bell']) {
    void player.play(name, btoa(name), name === 'Bell', 120)
    await decode()
  }
  expect([...sounding]).toEqual(['Horn', 'Bell again and again'])
  await player.play('Horn', null, true, 60)
  expect([...sounding]).toEqual(['Horn', 'Horn again and again'])
  // The cap is 60 seconds: at 59,999 ms the loop still rings, and one more millisecond ends it.
  vi.advanceTimersByTime(59_999)
  expect(sounding.size).toBe(2)
  vi.advanceTimersByTime(1)
  expect([...sounding]).toEqual(['Horn'])
  player.stop()
  // A negative cap counts as 0, so the loop ends at the next timer run.
  await player.play('Bell', null, true, -1)
  vi.advanceTimersByTime(0)
  expect([...sounding]).toEqual(['Horn'])
})

it('never starts a loop that was stopped or replaced while it was decoded', async () => {
  const stopped = player.play('Bell', btoa('Bell'), true, 120)
  player.stop()
  await decode()
  expect([await stopped, sounding.size]).toEqual([true, 0])
  const replaced = player.play('Horn', btoa('Horn'), true, 120)
  // Bell is held since the first half, so it starts at once while Horn still waits for its
  // decoding.
  await player.play('Bell', null, true, 120)
  await decode()
  expect([await replaced, [...sounding]]).toEqual([true, ['Bell again and again']])
})

it('drops a sound that nothing plays within two seconds, and rings on once something does', async () => {
  const horn = player.play('Horn', btoa('Horn'), false, 0)
  await decode()
  await plug(false)
  const late = [player.play('Horn', null, false, 0), player.play('Horn', null, true, 120)]
  // Both late calls give up waiting here. The single sound is dropped, while the loop is started
  // all the same.
  await vi.advanceTimersByTimeAsync(2000)
  expect(await Promise.all([horn, ...late])).toEqual([true, true, true])
  await plug(true)
  expect([...sounding]).toEqual(['Horn', 'Horn again and again'])

  await plug(false)
  void player.play('Horn', null, true, 120)
  // Ends the loop that rings and also overtakes the one still waiting for a device, so plugging in
  // starts nothing.
  player.stop()
  await plug(true)
  expect([...sounding]).toEqual(['Horn'])
})
