/*
 * Draws the minimize, maximize and close buttons in an X window of their own, inside the window
 * they act on. The server sends its events here: pointer events set which button is pointed at or
 * pressed, and each visible change paints all three anew from the current colours. A finished
 * click is handed to the callback given at construction.
 */
import type { Desktop } from './Desktop'

export interface CaptionColours {
  background: number
  symbols: number
  height: number
}

export type CaptionAction = 'minimize' | 'maximize' | 'close'

const actions: CaptionAction[] = ['minimize', 'maximize', 'close']
const buttonWidth = 46
const closeRed = 0xc42b1c

/** The buttons at the top right of a window whose page draws its own title bar. */
export class CaptionButtons {
  private readonly id: number
  private readonly gc: number
  private pointed: number | undefined
  private pressed: number | undefined

  constructor(
    private readonly desktop: Desktop,
    parent: { id: number; width: number },
    private colours: CaptionColours,
    act: (action: CaptionAction) => void,
  ) {
    const { X, mask } = desktop
    this.id = X.AllocID()
    this.gc = X.AllocID()
    const width = buttonWidth * actions.length
    const northEast = 3
    X.CreateWindow(this.id, parent.id, parent.width - width, 0, width, colours.height, 0, 0, 0, 0, {
      backgroundPixel: colours.background,
      winGravity: northEast,
      eventMask:
        mask.Exposure! | mask.PointerMotion! | mask.LeaveWindow! | mask.ButtonPress! | mask.ButtonRelease!,
    })
    X.CreateGC(this.gc, this.id, {})
    desktop.listen(this.id, (event) => {
      const at = Math.floor(event.x / buttonWidth)
      if (event.name === 'MotionNotify') this.point(at)
      if (event.name === 'LeaveNotify') this.point(undefined)
      if (event.name === 'Expose') this.draw()
      if (event.name === 'ButtonPress') this.pressed = at
      // Press and release must fall on the same button. While the button is down the server
      // reports the pointer outside too, where `at` may fit no action.
      if (event.name === 'ButtonRelease' && this.pressed === at && actions[at]) act(actions[at])
    })
    X.MapWindow(this.id)
  }

  setColours(colours: CaptionColours): void {
    this.colours = colours
    this.draw()
  }

  raise(): void {
    this.desktop.X.ConfigureWindow(this.id, { stackMode: 0 })
  }

  /** The window around them goes, and theirs with it. */
  forget(): void {
    this.desktop.forget(this.id)
  }

  private point(at: number | undefined): void {
    // Motion comes with every small step; painting only on a change of button avoids flicker and
    // needless requests.
    if (at === this.pointed) return
    this.pointed = at
    this.draw()
  }

  private draw(): void {
    const { X } = this.desktop
    const { background, symbols, height } = this.colours
    for (const [index, action] of actions.entries()) {
      const isPointed = index === this.pointed
      const isRed = isPointed && action === 'close'
      const ground = isRed ? closeRed : isPointed ? blend(background, symbols, 0.08) : background
      X.ChangeGC(this.gc, { foreground: ground })
      X.PolyFillRectangle(this.id, this.gc, [index * buttonWidth, 0, buttonWidth, height])
      X.ChangeGC(this.gc, { foreground: isRed ? 0xffffff : symbols })
      // Centres a symbol 10 pixels wide: (46 − 10) >> 1 leaves 18 on the left.
      const left = index * buttonWidth + ((buttonWidth - 10) >> 1)
      const top = (height - 10) >> 1
      if (action === 'minimize') X.PolySegment(this.id, this.gc, [left, top + 5, left + 9, top + 5])
      // X draws an outline one pixel wider than its size, so 9 covers 10 pixels.
      if (action === 'maximize') X.PolyRectangle(this.id, this.gc, [left, top, 9, 9])
      if (action === 'close') {
        X.PolySegment(this.id, this.gc, [left, top, left + 9, top + 9, left, top + 9, left + 9, top])
      }
    }
  }
}

function blend(ground: number, over: number, share: number): number {
  // Each channel is mixed by itself, so none spills into the next. Black over white at 0.08 gives
  // 255 − 20.4, rounded to 235, hence 0xebebeb.
  const mixed = [16, 8, 0].map((shift) => {
    const [from, to] = [(ground >> shift) & 0xff, (over >> shift) & 0xff]
    return Math.round(from + (to - from) * share) << shift
  })
  return mixed.reduce((sum, part) => sum | part, 0)
}
