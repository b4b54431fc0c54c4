import { type WebContents, WebContentsView } from 'electron'
import { loadView, securePreferences } from '../pages'

interface Options {
  onFocusChange: () => void
  log: (message: string) => void
}

/** The controls over the player: a page of the program's own, which the player's page can't reach. */
export class StreamStrip {
  readonly view = new WebContentsView({ webPreferences: securePreferences() })
  readonly contents: WebContents = this.view.webContents
  hasFocus = false

  constructor({ onFocusChange, log }: Options) {
    this.view.setBackgroundColor('#00000000')
    this.view.setVisible(false)
    const focus = (hasFocus: boolean) => () => {
      this.hasFocus = hasFocus
      onFocusChange()
    }
    this.contents.on('focus', focus(true))
    this.contents.on('blur', focus(false))
    loadView(this.view, 'stream').catch((error) => {
      // Closing the window ends the load.
      if (!this.contents.isDestroyed()) log(`The stream window's controls could not be loaded: ${error}`)
    })
  }

  end(): void {
    if (!this.contents.isDestroyed()) this.contents.close()
  }
}
