import type { TopWindow } from './TopWindow'

/** Gives the whole screen to a window whose page asks for it, unless the app has done so before. */
export class ScreenTaker {
  /** Whether the page has the screen, and whether the window took it for the page. */
  private isAsked = false
  private isTaken = false
  private wasFull = false

  constructor(
    private readonly top: TopWindow,
    /** Tells the page that its window no longer fills the screen. */
    private readonly onLost: () => void,
  ) {
    top.on('states', this.follow)
  }

  ask(isAsked: boolean): void {
    this.isAsked = isAsked
    if (isAsked) this.isTaken = !this.isFull
    if (this.isTaken) this.top.setState('fullscreen', isAsked)
  }

  stop(): void {
    this.top.off('states', this.follow)
  }

  private get isFull(): boolean {
    return this.top.states.has('fullscreen')
  }

  private readonly follow = () => {
    if (this.isAsked && this.wasFull && !this.isFull) this.onLost()
    this.wasFull = this.isFull
  }
}
