import type { ArtworkDiskCache } from '../core/desktop/ArtworkDiskCache'
import type { DiscordSocket } from '../core/desktop/DiscordSocket'
import type { LoginItemService, LoginStatus } from '../core/desktop/LoginItemService'
import type { SystemMonitors } from '../core/desktop/SystemMonitors'
import type { ScoreBarSurface } from '../main/bar/ScoreBarSurface'
import type { BuildFacts, EnvironmentSeams, SystemFacts } from '../main/environment/EnvironmentSeams'
import type { Rectangle } from '../main/windows/rectangles'
import type { BarShows } from '../main/windows/WindowStateStore'
import type { WirePresentation } from '../shared/BarScene'
import { ClockNotifier } from './ClockNotifier'
import { Desk } from './Desk'
import { HandClock } from './HandClock'
import { display } from './island'
import { kickOff } from './match'
import { ScriptedService } from './ScriptedService'

/**
 * A whole computer for the environment: every seam remembers what it was told, and everything runs on one clock turned
 * by hand. A second environment over the same seams is the program started anew.
 */
export function seamsOver(dataFolder: string, overrides: SeamOverrides = {}) {
  const clock = new HandClock(overrides.start ?? kickOff)
  const service = new ScriptedService()
  const desk = new Desk(clock)
  let ids = 0
  const log: string[] = []
  // Writable here although SystemFacts is read-only, so that a test can change a fact through
  // facts while the program runs.
  const system: { -readonly [Name in keyof SystemFacts]: SystemFacts[Name] } = {
    timeZone: 'UTC',
    locale: 'en-GB',
    region: 'GB',
    reducedMotion: false,
  }
  return {
    clock,
    service,
    desk,
    /** The lines of the log. */
    logged: log,
    /** What `system` answers. */
    facts: system,

    dataFolder,
    build: { ...build, ...overrides.build },
    fetch: service.fetch,
    artworkCache: new MemoryCache(),
    now: clock.now,
    schedule: clock.schedule,
    sleeper: clock.sleeper,
    // Hands out the same object at each call, so a changed fact shows at the next one.
    system: () => system,
    monitors: new TestMonitors(),
    keepAwake: desk.keepAwake,
    activity: new Activity(),
    power: desk.power,
    loginItems: new TestLoginItems(),
    notifier: new ClockNotifier(clock),
    openExternal: (link: string) => desk.opened.push(link),
    discordSocket: () => silentSocket,
    pid: 42,
    scoreBar: new TestScoreBar(),
    scoreBarQuickAccess: new TestQuickAccess(),
    fullScreenProbe: new FullScreenApplication(),
    // One primary display of 1920 by 1080, made afresh at each call.
    screens: () => [display()],
    alarmPanel: desk.panel,
    alarmSound: desk.sound,
    bundledAliases: '[]',
    // Counts up within these seams: the first id ends in 000000000001, and a second environment
    // over them carries on from the last number.
    newId: () => `00000000-0000-4000-8000-${String(++ids).padStart(12, '0')}`,
    log: (line: string) => log.push(line),
  } satisfies EnvironmentSeams & Record<string, unknown>
}

/**
 * Inferred from the function, so tests see the concrete classes and the extra handles, not just
 * what EnvironmentSeams declares.
 */
export type TestSeams = ReturnType<typeof seamsOver>

export interface SeamOverrides {
  /**
   * In milliseconds, as kickOff is, which applies when this is left out.
   */
  start?: number
  /**
   * Laid over the standard facts, so a test gives only those that differ.
   */
  build?: Partial<BuildFacts>
}

const build: BuildFacts = {
  serverBaseURL: 'https://service.test',
  supportEmail: 'help@tallyfin.example',
  discordApplicationID: '',
  appVersion: '1.0.0',
  isPackaged: false,
  os: 'win11.26100',
  arch: 'x64',
  lang: 'en',
  channel: 'installer',
}

/**
 * Lives as long as the seams, so a program started anew still finds the artwork stored before.
 */
class MemoryCache implements ArtworkDiskCache {
  private readonly entries = new Map<string, Parameters<ArtworkDiskCache['put']>[1]>()

  get = async (url: string) => this.entries.get(url)
  /**
   * The void makes the promise resolve to nothing instead of the map that set returns.
   */
  put = async (...[url, entry]: Parameters<ArtworkDiskCache['put']>) => void this.entries.set(url, entry)
  clear = async () => this.entries.clear()
}

/**
 * Keeps whatever handlers are assigned to it and calls none by itself. In this class only
 * setOnline triggers one; a test calls the others directly.
 */
class TestMonitors implements SystemMonitors {
  onOnlineChange?: ((isOnline: boolean) => void) | undefined
  onWillSleep?: (() => void) | undefined
  onDidWake?: (() => void) | undefined
  onTimeZoneChange?: (() => void) | undefined
  isOnline = true
  isRunning = false

  start(): void {
    this.isRunning = true
  }

  stop(): void {
    this.isRunning = false
  }

  /** The network goes or comes back. */
  setOnline(isOnline: boolean): void {
    // Set before the handler runs, so that a handler reading isOnline finds the new value. The
    // handler is called even if the value is unchanged or the monitors are stopped.
    this.isOnline = isOnline
    this.onOnlineChange?.(isOnline)
  }
}

/**
 * Holds only the latest value of each switch, not the changes that led to it.
 */
class Activity {
  isPolling = false
  isHeld = false

  setLivePolling(isPolling: boolean): void {
    this.isPolling = isPolling
  }

  setHeld(isHeld: boolean): void {
    this.isHeld = isHeld
  }
}

/**
 * Registers at once, unless failure holds a message; then both directions throw it.
 */
class TestLoginItems implements LoginItemService {
  state: LoginStatus = 'notRegistered'
  /** Why it can't be changed. */
  failure?: string
  settingsOpened = 0

  status(): LoginStatus {
    return this.state
  }

  register(): void {
    this.change('enabled')
  }

  unregister(): void {
    this.change('notRegistered')
  }

  openLoginItemsSettings(): void {
    this.settingsOpened += 1
  }

  private change(state: LoginStatus): void {
    // Thrown before the assignment, so a failed change leaves the state as it was.
    if (this.failure !== undefined) throw new Error(this.failure)
    this.state = state
  }
}

/**
 * Writes down each call in told, so a test can check the order as well as the outcome. Hiding the
 * bar does not clear the scene; only endScene does.
 */
class TestScoreBar implements ScoreBarSurface {
  isShown = false
  /** The scene that plays. */
  scene?: WirePresentation
  /** "show", "play goal", "end" and so on, in order. */
  readonly told: string[] = []

  show(): boolean {
    this.isShown = true
    this.told.push('show')
    // Showing succeeds each time, so the caller is never told that the bar could not appear.
    return true
  }

  hide(): void {
    this.isShown = false
    this.told.push('hide')
  }

  playScene(scene: WirePresentation): void {
    this.scene = scene
    this.told.push(`play ${scene.entry.key.kind}`)
  }

  refreshScene(scene: WirePresentation): void {
    // The new scene replaces the old one whole, but told does not say which kind it was.
    this.scene = scene
    this.told.push('refresh')
  }

  endScene(): void {
    this.scene = undefined
    this.told.push('end')
  }

  announce(): void {
    this.told.push('announce')
  }
}

/**
 * Each setter writes the field that its getter reads, so a choice is seen at the next question.
 * They are arrow functions, which keep their object even when passed on alone.
 */
class TestQuickAccess {
  stored: BarShows = 'moments'
  hides = true
  offersOn = false

  scale = () => 1
  chosenScale = () => 1
  shortcutWorking = () => true
  shows = () => this.stored
  setShows = (shows: BarShows) => {
    this.stored = shows
  }
  hidesOverFullScreen = () => this.hides
  setHidesOverFullScreen = (hides: boolean) => {
    this.hides = hides
  }
}

class FullScreenApplication {
  /** Set while one is there. */
  window?: Rectangle

  /**
   * Answers undefined, meaning no such window, until a test sets one.
   */
  fullScreenWindow = () => this.window
}

/** There is no Discord client on this computer. */
const silentSocket: DiscordSocket = {
  // Resolves to false instead of rejecting, so a failed connection arrives as an ordinary answer.
  // With no state to keep, one socket can serve every request.
  connect: async () => false,
  write: () => {},
  close: () => {},
  onData: undefined,
  onClose: undefined,
}
