import { type ChildProcess, spawn } from 'node:child_process'
import { accessSync, constants, readFileSync, readlinkSync, rmdirSync, rmSync } from 'node:fs'
import { delimiter, dirname, join } from 'node:path'
import { createInterface } from 'node:readline'
import type { Readable, Writable } from 'node:stream'

type Params = Record<string, unknown>
type Listener = (params: never) => void

interface Message {
  id?: number
  sessionId?: string
  method?: string
  params?: Params
  result?: unknown
  error?: { message: string }
}

interface Call {
  session: Session
  resolve: (result: unknown) => void
  reject: (error: Error) => void
}

/** The system's Chromium, spoken to over a pipe that only this process holds: no port is open. */
export class Chromium {
  readonly root = new Session(this, undefined)
  /** Settles when the browser process has ended. */
  readonly ended: Promise<void>
  readonly pid: number
  /** Hears each line that the browser writes to its log. */
  onLogLine: (line: string) => void = () => {}
  private readonly child: ChildProcess
  private readonly sessions = new Map<string, Session>()
  private readonly waiting = new Map<number, Call>()
  private lastId = 0

  constructor(
    private readonly profile: string,
    crashDumps: string,
    switches: string[],
  ) {
    forgetDeadOwner(profile)
    this.child = spawn(findChromium(), argumentsOf(profile, switches), {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // Its own group: Ctrl+C in the terminal reaches this process alone, which then closes in order.
      detached: true,
      // Otherwise the dumps of crashed pages gather among those of the person's own browser.
      env: { ...process.env, BREAKPAD_DUMP_LOCATION: crashDumps },
    })
    this.pid = this.child.pid ?? 0
    this.ended = new Promise((resolve) => {
      this.child.once('error', () => resolve())
      this.child.once('exit', () => resolve())
    })
    this.ended.then(() => this.rejectCalls(() => true, 'The browser has ended.'))
    createInterface({ input: this.child.stdio[2] as Readable }).on('line', (line) => {
      if (process.env.TALLYFIN_HOST_LOG) console.error(line)
      this.onLogLine(line)
    })
    this.toBrowser.on('error', () => {})
    this.read(this.child.stdio[4] as Readable)
  }

  session(id: string): Session {
    let session = this.sessions.get(id)
    if (!session) {
      session = new Session(this, id)
      this.sessions.set(id, session)
    }
    return session
  }

  call(session: Session, method: string, params: Params): Promise<unknown> {
    this.lastId += 1
    const id = this.lastId
    return new Promise((resolve, reject) => {
      this.waiting.set(id, { session, resolve, reject })
      this.toBrowser.write(`${JSON.stringify({ id, method, params, sessionId: session.id })}\0`)
    })
  }

  /** Calls to a page that has crashed or closed are never answered. */
  rejectCallsOf(session: Session, reason: string): void {
    this.rejectCalls((other) => other === session, reason)
  }

  /** Closes the browser in order, so that it writes what its pages stored. */
  async close(): Promise<void> {
    this.root.send('Browser.close').catch(() => {})
    const late = setTimeout(() => this.kill(), 10_000)
    await this.ended
    clearTimeout(late)
  }

  kill(): void {
    endBrowser(this.pid, this.profile)
  }

  private get toBrowser(): Writable {
    return this.child.stdio[3] as Writable
  }

  private read(pipe: Readable): void {
    let pieces: string[] = []
    pipe.setEncoding('utf8')
    pipe.on('data', (data: string) => {
      const parts = data.split('\0')
      const rest = parts.pop() ?? ''
      for (const part of parts) {
        pieces.push(part)
        const text = pieces.join('')
        pieces = []
        this.take(JSON.parse(text) as Message)
      }
      if (rest) pieces.push(rest)
    })
  }

  private take({ id, sessionId, method, params, result, error }: Message): void {
    if (id !== undefined) {
      const call = this.waiting.get(id)
      this.waiting.delete(id)
      if (error) call?.reject(new Error(error.message))
      else call?.resolve(result)
      return
    }
    if (!method) return
    const session = sessionId ? this.session(sessionId) : this.root
    session.emit(method, params ?? {})
    if (method === 'Target.detachedFromTarget') {
      const gone = this.sessions.get(params?.sessionId as string)
      if (!gone) return
      this.sessions.delete(params?.sessionId as string)
      this.rejectCallsOf(gone, 'The page has closed.')
    }
  }

  private rejectCalls(matches: (session: Session) => boolean, reason: string): void {
    for (const [id, call] of this.waiting) {
      if (!matches(call.session)) continue
      this.waiting.delete(id)
      call.reject(new Error(reason))
    }
  }
}

/** One line to the browser itself, to a page or to a frame of another site. */
export class Session {
  private readonly listeners = new Map<string, Listener[]>()

  constructor(
    private readonly browser: Chromium,
    readonly id: string | undefined,
  ) {}

  send<Result = Params>(method: string, params: Params = {}): Promise<Result> {
    return this.browser.call(this, method, params) as Promise<Result>
  }

  sibling(id: string): Session {
    return this.browser.session(id)
  }

  /** For a call whose failure only means that the page has gone. */
  tell(method: string, params: Params = {}): void {
    this.send(method, params).catch(() => {})
  }

  on<Event>(method: string, listener: (params: Event) => void): void {
    this.listeners.set(method, [...(this.listeners.get(method) ?? []), listener as Listener])
  }

  emit(method: string, params: Params): void {
    for (const listener of this.listeners.get(method) ?? []) listener(params as never)
  }

  rejectCalls(reason: string): void {
    this.browser.rejectCallsOf(this, reason)
  }
}

function argumentsOf(profile: string, switches: string[]): string[] {
  return [
    `--user-data-dir=${profile}`,
    '--remote-debugging-pipe',
    '--ozone-platform=x11',
    '--force-device-scale-factor=1',
    '--autoplay-policy=no-user-gesture-required',
    '--allow-file-access-from-files',
    '--disable-backgrounding-occluded-windows',
    '--disable-renderer-backgrounding',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-default-apps',
    '--disable-extensions',
    '--disable-sync',
    '--disable-quic',
    '--disable-breakpad',
    '--deny-permission-prompts',
    '--disable-popup-blocking',
    '--no-default-browser-check',
    '--no-first-run',
    '--password-store=basic',
    // Chromium refuses to run its sandbox as root; `--test-type` hides the warning about it.
    ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
    ...switches,
    // Windows that a page of an `--app` window opens have no browser controls.
    '--app=data:text/html,<title>Tallyfin</title>',
  ]
}

function findChromium(): string {
  const folders = (process.env.PATH ?? '').split(delimiter)
  for (const name of ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome']) {
    for (const folder of folders) {
      const path = join(folder, name)
      if (isProgram(path)) return path
    }
  }
  throw new Error('Chromium is not installed. `npm start` installs it, or says how.')
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/**
 * A browser whose app was killed ends by itself a moment later. Until then a new one would hand its
 * start over to it and end, so the old one is ended here.
 */
function forgetDeadOwner(profile: string): void {
  try {
    const owner = readlinkSync(join(profile, 'SingletonLock'))
    endBrowser(Number(owner.slice(owner.lastIndexOf('-') + 1)), profile)
  } catch {
    // There is none.
  }
}

/** Waits for it without events, for which there is no time when this process ends. */
function endBrowser(pid: number, profile: string): void {
  const isRunning = () => commandLineOf(pid).includes(`--user-data-dir=${profile}`)
  if (!isRunning()) return
  try {
    // With all its processes, as some would go on writing into the profile for seconds.
    process.kill(-pid, 'SIGKILL')
    while (isRunning()) Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 5)
    // What it had in the folder for temporary files, which it can't remove any more.
    const folder = dirname(readlinkSync(join(profile, 'SingletonSocket')))
    for (const name of ['SingletonSocket', 'SingletonCookie']) rmSync(join(folder, name), { force: true })
    rmdirSync(folder)
  } catch {
    // It has just ended, or only just begun.
  }
}

/** Empty for a process that has ended, waiting for its parent or not. */
function commandLineOf(pid: number): string {
  try {
    return readFileSync(`/proc/${pid}/cmdline`, 'utf8')
  } catch {
    return ''
  }
}
