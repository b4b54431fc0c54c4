import { statfsSync, statSync } from 'node:fs'
import { dirname } from 'node:path'
import { HOUR } from '../../core/time/iso'
import type { BuildFlavour } from '../launch/flavour'

interface Options {
  feedURL: string
  isPackaged: boolean
  flavour: BuildFlavour
  /** Whether an installer build is code-signed: Windows takes no other update. */
  signed?: boolean
  log?: (line: string) => void
  /** The AppImage that is running, which an update takes the place of. */
  appImage?: string | undefined
  /** An update has put the AppImage at another path. */
  onAppImageMoved?: (path: string) => void
  loadClient?: (flavour: BuildFlavour) => Promise<UpdateClient>
}

/** The little that is used of the platform's update client. */
export interface UpdateClient {
  autoDownload: boolean
  autoInstallOnAppQuit: boolean
  setFeedURL(feed: { provider: 'generic'; url: string }): void
  on(event: 'error', listener: (error: Error) => void): unknown
  on(event: 'update-downloaded', listener: (update: { downloadedFile: string }) => void): unknown
  on(event: 'appimage-filename-updated', listener: (path: string) => void): unknown
  /** Gives back a download under way, if an update was found. */
  checkForUpdates(): Promise<{ downloadPromise?: Promise<unknown> | null } | null>
}

/** Fetches newer versions quietly. The latest is installed as the program quits. */
export class Updater {
  static readonly intervalMs = 6 * HOUR

  private readonly feedURL: string
  private readonly log: (line: string) => void
  private hasStarted = false
  private stopped = false
  private timer: NodeJS.Timeout | undefined
  private lastFailure: unknown
  private client: UpdateClient | undefined
  private downloaded: string | undefined

  constructor(private readonly options: Options) {
    this.feedURL = options.feedURL.trim()
    this.log = options.log ?? (() => {})
  }

  offReason(): string | undefined {
    const { flavour, isPackaged, signed = false } = this.options
    if (!isPackaged) return 'the app is not packaged'
    if (flavour === 'store') return 'the Microsoft Store updates this package'
    if (flavour === 'deb') return 'the deb package does not update itself'
    if (flavour !== 'appimage' && !signed) return 'the build is not code-signed'
    if (!this.feedURL.startsWith('https://')) return 'no https update feed was set at build time'
    return undefined
  }

  get enabled(): boolean {
    return this.offReason() === undefined
  }

  statusLine(): string {
    const reason = this.offReason()
    return reason === undefined ? `Updates: on, from ${this.feedURL}` : `Updates: off, because ${reason}`
  }

  async start(): Promise<void> {
    if (!this.enabled || this.hasStarted || this.stopped) return
    this.hasStarted = true
    try {
      const { loadClient = loadUpdateClient, flavour } = this.options
      const client = await loadClient(flavour)
      if (this.stopped) return
      this.prepare(client)
      this.timer = setInterval(() => void this.check(client), Updater.intervalMs)
      this.timer.unref()
      void this.check(client)
    } catch (error) {
      this.log(`The updater did not start: ${error}`)
    }
  }

  /** For good, as the program quits. */
  stop(): void {
    this.stopped = true
    clearInterval(this.timer)
    const { appImage } = this.options
    if (this.client && appImage) this.client.autoInstallOnAppQuit = this.hasRoomFor(appImage)
  }

  /**
   * Whether the newer AppImage fits beside the old one. The client deletes that first, but its room is free only once it
   * has ended. What isn't installed now is tried again at the next quit.
   */
  private hasRoomFor(appImage: string): boolean {
    if (!this.downloaded) return false
    try {
      const update = statSync(this.downloaded)
      const folder = dirname(appImage)
      // On the same disk it only moves.
      if (update.dev === statSync(folder).dev) return true
      const { bavail, bsize } = statfsSync(folder)
      // A file takes a little more than its size.
      if (bavail * bsize > update.size * 1.01) return true
      this.log(`The update was not installed: there is no room for it in ${folder}`)
    } catch (error) {
      this.log(`The update was not installed: ${error}`)
    }
    return false
  }

  private prepare(client: UpdateClient): void {
    this.client = client
    client.setFeedURL({ provider: 'generic', url: this.feedURL })
    client.autoDownload = true
    client.autoInstallOnAppQuit = true
    client.on('error', (error) => this.checkFailed(error))
    client.on('update-downloaded', ({ downloadedFile }) => {
      this.downloaded = downloadedFile
    })
    client.on('appimage-filename-updated', (path) => {
      try {
        this.options.onAppImageMoved?.(path)
      } catch (error) {
        this.log(`Rewriting Tallyfin's files for the moved AppImage failed: ${error}`)
      }
    })
  }

  private async check(client: UpdateClient): Promise<void> {
    try {
      const found = await client.checkForUpdates()
      await found?.downloadPromise
    } catch (error) {
      this.checkFailed(error)
    }
  }

  /** The client tells of the same failure twice: by its event and by its answer. */
  private checkFailed(error: unknown): void {
    if (error === this.lastFailure) return
    this.lastFailure = error
    this.log(`Update check failed: ${error}`)
  }
}

/** Not bundled, and loaded by installed builds alone. */
const clientPackage = 'electron-updater'

async function loadUpdateClient(flavour: BuildFlavour): Promise<UpdateClient> {
  const { AppImageUpdater, NsisUpdater } = await import(/* @vite-ignore */ clientPackage)
  return flavour === 'appimage' ? new AppImageUpdater() : new NsisUpdater()
}
