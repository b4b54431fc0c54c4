import { Worker } from 'node:worker_threads'
import type { XClient, XDisplay } from 'x11'
import type { Keys } from './accelerator'
import { packages } from './packages'

type Request = Keys & { release: boolean; answer: Int32Array }

/**
 * Holds keys for the whole display. The X server answers whether another program has them, and the app
 * wants to know at once, so a thread of its own asks while this one waits.
 */
export class KeyGrabber {
  private readonly worker: Worker

  constructor(address: string, onPress: (keys: Keys) => void) {
    const x11 = packages.resolve('x11')
    this.worker = new Worker(`(${holdKeys})()`, { eval: true, workerData: { x11, address } })
    this.worker.on('message', onPress)
    this.worker.on('error', (error) => console.error('Global shortcuts have stopped working.', error))
    this.worker.unref()
  }

  /** False when another program holds these keys. */
  grab(keys: Keys): boolean {
    return this.ask(keys, false) === 1
  }

  release(keys: Keys): void {
    this.ask(keys, true)
  }

  private ask(keys: Keys, release: boolean): number {
    const answer = new Int32Array(new SharedArrayBuffer(4))
    this.worker.postMessage({ ...keys, release, answer } satisfies Request)
    if (Atomics.wait(answer, 0, 0, 10_000) === 'timed-out')
      throw new Error('The display does not answer whether the keys of a shortcut are free.')
    return answer[0]!
  }
}

/** Runs in the thread, as text: it sees nothing of this module. */
function holdKeys(): void {
  const { parentPort, workerData } = require('node:worker_threads') as typeof import('node:worker_threads')
  const x11 = require(workerData.x11)
  // Caps Lock and Num Lock don't matter, so each combination with them is taken too.
  const locks = [0, 2, 16, 18]
  const heldBeside = 0b11001101
  x11.createClient({ display: workerData.address }, (error: Error | null, display: XDisplay) => {
    if (error) throw error
    const { client, screen } = display
    const root = screen[0]!.root
    // Each request, when it is given one, tells a callback whether it failed.
    const X = client as XClient & Record<'GrabKey' | 'UngrabKey', (...values: unknown[]) => void>
    const reply = (answer: Int32Array, value: number) => {
      Atomics.store(answer, 0, value)
      Atomics.notify(answer, 0)
    }
    const release = ({ keycode, modifiers }: Keys) => {
      for (const lock of locks) X.UngrabKey(root, keycode, modifiers | lock)
    }
    X.on('error', () => {})
    X.on('end', () => process.exit())
    X.on('event', ({ name, keycode, buttons }) => {
      if (name === 'KeyPress') parentPort!.postMessage({ keycode, modifiers: buttons & heldBeside })
    })
    parentPort!.on('message', async (request: Request) => {
      const { keycode, modifiers, answer } = request
      if (request.release) {
        release(request)
        return reply(answer, 1)
      }
      const grabs = locks.map(
        (lock) =>
          new Promise<boolean>((resolve) => {
            X.GrabKey(root, 0, modifiers | lock, keycode, 1, 1, (error: Error | null) => {
              resolve(!error)
              return true
            })
          }),
      )
      const isFree = (await Promise.all(grabs)).every(Boolean)
      if (!isFree) release(request)
      reply(answer, isFree ? 1 : 2)
    })
  })
}
