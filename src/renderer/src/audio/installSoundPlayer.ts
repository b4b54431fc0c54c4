import { SECOND } from '../../../core/time/iso'

/** What the main process calls in the page of its sound window. */
export interface SoundPageApi {
  /**
   * Plays a sound by name, whose WAV file comes as Base64 the first time. Answers whether the page holds it.
   * A loop takes the place of the last, and ends by itself after so many seconds.
   */
  play(name: string, bytes: string | null, isLoop: boolean, capSeconds: number): Promise<boolean>
  /** Ends the loop. Sounds played once play out. */
  stop(): void
}

/** A sound that is later than this, in milliseconds, is no longer news. */
const patience = 2 * SECOND

export function installSoundPlayer(output = new AudioContext()): void {
  const sounds = new Map<string, AudioBuffer>()
  let loop: { player: AudioBufferSourceNode; timer: ReturnType<typeof setTimeout> } | undefined
  /** Counts what was asked of the loop: one that was overtaken while it was decoded never starts. */
  let requests = 0

  const end = () => {
    if (!loop) return
    clearTimeout(loop.timer)
    try {
      loop.player.stop()
    } catch {
      // It has ended already.
    }
    loop = undefined
  }

  const api: SoundPageApi = {
    async play(name, bytes, isLoop, capSeconds) {
      if (!sounds.has(name) && bytes === null) return false
      if (isLoop) requests += 1
      const request = requests
      const sound = sounds.get(name) ?? (await output.decodeAudioData(bytesOf(bytes!)))
      sounds.set(name, sound)
      const isHeard = output.state === 'running' || (await isInTime(output.resume()))
      // A loop goes on all the same, and rings as soon as there is something to play it on.
      if (isLoop ? request !== requests : !isHeard) return true

      const player = output.createBufferSource()
      player.buffer = sound
      player.loop = isLoop
      player.connect(output.destination)
      if (isLoop) {
        end()
        loop = { player, timer: setTimeout(end, Math.max(0, capSeconds) * SECOND) }
      }
      player.start()
      return true
    },
    stop() {
      requests += 1
      end()
    },
  }
  Object.assign(globalThis, { tallyfinAudio: api })
}

/** Without an output device, or right after a sleep, nobody may ever answer. */
function isInTime(answer: Promise<void>): Promise<boolean> {
  const late = new Promise<boolean>((resolve) => setTimeout(resolve, patience, false))
  return Promise.race([answer.then(() => true), late])
}

function bytesOf(base64: string): ArrayBuffer {
  return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0)).buffer
}
