import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { AlarmSound, type AlarmSounding } from '../../core/alarm/AlarmSound'
import { MINUTE, SECOND } from '../../core/time/iso'
import { Renewal } from '../windows/Renewal'
import { openSoundWindow, type SoundWindow } from './openSoundWindow'

/** A sound window with what became of its page. */
interface Page {
  readonly window: SoundWindow
  readonly isReady: Promise<boolean>
  /** The files that the page has decoded: their bytes cross only once. */
  readonly sent: Set<string>
}

interface LoopRequest {
  capSeconds: number
  /** Not once it was stopped, or another has taken its place. */
  isWanted: () => boolean
}

/** Plays the sounds installed with the program, in a hidden window that stays no longer than it is needed. */
export class SoundPlayer implements AlarmSounding {
  static readonly idleMs = MINUTE

  private page: Page | undefined
  private idleTimer: NodeJS.Timeout | undefined
  private loopTimer: NodeJS.Timeout | undefined
  private loop: { readonly file: string; readonly end: number } | undefined
  /** Counts what was asked of the loop, so that a request overtaken on its way to the page rings no more. */
  private loopRequests = 0
  private disposed = false
  /** An alarm rings on in another window when its own is lost. */
  private readonly renewal = new Renewal(() => {
    if (this.loop) this.ring(this.loop.file, (this.loop.end - Date.now()) / SECOND)
  })

  constructor(
    private readonly folder: string,
    private readonly log: (line: string) => void,
    private readonly openWindow: typeof openSoundWindow = openSoundWindow,
  ) {}

  get isLooping(): boolean {
    return this.loop !== undefined
  }

  /** Plays a sound once, by its name or its file's. */
  play(name: string): void {
    const file = this.fileOf(name)
    if (file) void this.send(file)
    else this.log(`No sound named ${name.slice(0, 60)}`)
  }

  startLoop(name: string, capSeconds: number): void {
    const file = this.fileOf(name) ?? this.fileOf(AlarmSound.bell)
    if (file && !this.disposed) this.ring(file, capSeconds)
  }

  stop(): void {
    this.nextLoopRequest()
    if (this.page) void this.run(this.page, 'globalThis.tallyfinAudio?.stop()')
    this.armIdle()
  }

  /** The program quits. */
  dispose(): void {
    this.disposed = true
    this.nextLoopRequest()
    clearTimeout(this.idleTimer)
    this.close()
  }

  private ring(file: string, seconds: number): void {
    const request = this.nextLoopRequest()
    const capSeconds = Math.max(0, seconds)
    this.loop = { file, end: Date.now() + capSeconds * SECOND }
    this.loopTimer = setTimeout(() => {
      this.loop = undefined
      this.armIdle()
    }, capSeconds * SECOND).unref()
    void this.send(file, { capSeconds, isWanted: () => request === this.loopRequests })
  }

  /** Whatever was asked before rings no more. */
  private nextLoopRequest(): number {
    this.loop = undefined
    this.renewal.cancel()
    clearTimeout(this.loopTimer)
    this.loopRequests += 1
    return this.loopRequests
  }

  private fileOf(name: string): string | undefined {
    const file = soundFileName(name)
    return file !== undefined && existsSync(join(this.folder, file)) ? file : undefined
  }

  private async send(file: string, loop?: LoopRequest): Promise<void> {
    if (this.disposed) return
    this.page ??= this.open()
    const { page } = this
    if (!(await page.isReady)) return
    // A page that was loaded again has lost its sounds, and says so.
    let isHeld = page.sent.has(file) && (await this.playIn(page, file, null, loop))
    if (!isHeld) {
      const data = this.read(file)
      isHeld = data !== undefined && (await this.playIn(page, file, data, loop))
    }
    if (isHeld) page.sent.add(file)
    else page.sent.delete(file)
    this.armIdle()
  }

  /** Whether the page holds the sound now. */
  private async playIn(page: Page, file: string, data: string | null, loop?: LoopRequest): Promise<boolean> {
    if (loop && !loop.isWanted()) return page.sent.has(file)
    const args = [file, data, loop !== undefined, loop?.capSeconds ?? 0].map((arg) => JSON.stringify(arg))
    return (await this.run(page, `globalThis.tallyfinAudio?.play(${args.join(', ')}) ?? false`)) === true
  }

  private read(file: string): string | undefined {
    try {
      return readFileSync(join(this.folder, file), 'base64')
    } catch (error) {
      this.log(`Reading ${file} failed: ${error}`)
      return undefined
    }
  }

  private async run({ window }: Page, code: string): Promise<unknown> {
    try {
      return await window.run(code)
    } catch (error) {
      this.log(`The sound window failed: ${error}`)
      return undefined
    }
  }

  private open(): Page {
    const window = this.openWindow(() => {
      if (this.page !== page) return
      this.page = undefined
      this.renewal.ask()
    })
    const isReady = window.loaded.then(
      () => true,
      (error) => {
        // A window closed on its way has not failed.
        if (this.page !== page) return false
        this.log(`The sound window did not load: ${error}`)
        this.close()
        return false
      },
    )
    const page: Page = { window, isReady, sent: new Set() }
    return page
  }

  private armIdle(): void {
    clearTimeout(this.idleTimer)
    if (this.disposed) return
    this.idleTimer = setTimeout(() => {
      if (!this.loop) this.close()
    }, SoundPlayer.idleMs).unref()
  }

  private close(): void {
    const { page } = this
    this.page = undefined
    page?.window.close()
  }
}

/** The file of "horn" or "horn.wav"; nothing for a text that names no sound. */
export function soundFileName(name: string): string | undefined {
  const base = name.replace(/\.wav$/, '')
  return /^[a-z0-9][a-z0-9-]{0,40}$/.test(base) ? `${base}.wav` : undefined
}
