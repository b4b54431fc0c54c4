import { type Session, type WebContents, WebContentsView } from 'electron'
import { clearStreamSession, type MainFrameRule, streamSession } from '../../security/streamSession'
import { securePreferences } from '../pages'

interface Options {
  allowsMainFrame: MainFrameRule
  serverBaseURL: () => string
  /** The player has taken the whole screen, or given it back. */
  onFullScreenChange: () => void
  /** The page couldn't be loaded, or has crashed. */
  onLost: () => void
  log: (message: string) => void
}

/** A load that a newer one has replaced, and one that the session's rule has refused and logged already. */
const unremarkable = ['ERR_ABORTED', 'ERR_BLOCKED_BY_CLIENT']

/** The remote page that plays one stream. What it stores goes with it. */
export class StreamPlayer {
  readonly view: WebContentsView
  readonly contents: WebContents
  isFullScreen = false
  /** Nothing plays until the page is loaded again. */
  isLost = false
  /** What it plays. */
  address = ''
  private readonly session: Session

  constructor(private readonly options: Options) {
    const { allowsMainFrame, serverBaseURL, onFullScreenChange, log } = options
    this.session = streamSession(allowsMainFrame, serverBaseURL, log)
    this.view = new WebContentsView({
      webPreferences: { ...securePreferences(false), session: this.session },
    })
    this.view.setBackgroundColor('#000000')
    this.contents = this.view.webContents
    // Nobody whom the player calls learns the computer's own address.
    this.contents.setWebRTCIPHandlingPolicy('disable_non_proxied_udp')
    const fill = (isFullScreen: boolean) => () => {
      this.isFullScreen = isFullScreen
      onFullScreenChange()
    }
    this.contents.on('enter-html-full-screen', fill(true))
    this.contents.on('leave-html-full-screen', fill(false))
    this.contents.on('render-process-gone', () => this.lose())
    this.contents.on('did-navigate', (_event, _url, status) => {
      if (status >= 500) this.fail(`the server answered ${status}`)
      else this.view.setVisible(true)
    })
  }

  /** The page mutes its own player where the address says so; the sound of its advertisements goes with it. */
  load(address: string): void {
    const { contents } = this
    this.address = address
    this.isLost = false
    contents.setAudioMuted(new URL(address).searchParams.get('muted') === '1')
    contents.loadURL(address).catch((error) => {
      if (contents.isDestroyed() || unremarkable.includes(error?.code)) return
      this.fail(error)
    })
  }

  /** Ends the page and its sound. The view has left its window already. */
  end(): void {
    if (!this.contents.isDestroyed()) {
      this.contents.setAudioMuted(true)
      this.contents.close()
    }
    void clearStreamSession(this.session)
  }

  private fail(reason: unknown): void {
    this.options.log(`Loading the stream failed: ${reason}`)
    this.lose()
  }

  /** Hides the browser's own view of the answer, or of what went wrong, until a page has come. */
  private lose(): void {
    this.isLost = true
    this.view.setVisible(false)
    this.options.onLost()
  }
}
