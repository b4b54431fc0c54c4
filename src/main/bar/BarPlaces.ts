import { type Display, screen } from 'electron'
import { barSizesAt, type Size } from '../../shared/barSizes'
import { boundingRect, keepOnScreen, type Rectangle } from '../windows/rectangles'
import type { WindowStateStore } from '../windows/WindowStateStore'
import {
  anchoredBounds,
  barAnchor,
  fittedBarScale,
  type HomeSide,
  scoreBarHome,
  snapDistance,
  snapToWorkArea,
} from './barPlacement'
import { alignToDevicePixels } from './devicePixels'

interface Deps {
  state: WindowStateStore
  platform: string
  homeSide: HomeSide
  /** Whether the bar may lie on the taskbar. */
  mayCoverTaskbar: () => boolean
}

/** Where the score bar may stand on the displays of now, and where it was put on each of them. */
export class BarPlaces {
  constructor(private readonly deps: Deps) {}

  /** The display that the bar was last put on, while it is there. */
  private get home(): Display {
    const { barDisplay } = this.deps.state
    return (
      screen.getAllDisplays().find((display) => idOf(display) === barDisplay) ?? screen.getPrimaryDisplay()
    )
  }

  /** Of the display that the bar is on, or the one that it shows on next. */
  displayId(bar: Rectangle | undefined): string {
    return idOf(bar ? screen.getDisplayMatching(bar) : this.home)
  }

  /** Where and how large the bar shows next. */
  resting(): { scale: number; bounds: Rectangle } {
    const { state } = this.deps
    const display = this.home
    const area = this.areaOf(display)
    const scale = fittedBarScale(state.barScale, area)
    const { rest } = barSizesAt(scale)
    const first = this.firstPlaceOn(display, rest)
    const corner = state.barPosition(idOf(display))
    if (!corner) return { scale, bounds: first }
    const bounds = keepOnScreen({ ...corner, ...rest }, [area], first)
    return { scale, bounds: this.alignOn(display, bounds, area) }
  }

  /** The bar isn't on screen, and will show at another scale: its remembered place keeps the corner it lies in. */
  rescale(chosen: number): void {
    const { state } = this.deps
    const display = this.home
    const corner = state.barPosition(idOf(display))
    if (!corner) return
    const area = this.areaOf(display)
    const sizeAt = (scale: number) => barSizesAt(fittedBarScale(scale, area)).rest
    const anchor = barAnchor({ ...corner, ...sizeAt(state.barScale) }, area)
    const bounds = anchoredBounds(anchor, sizeAt(chosen))
    state.setBarPosition(idOf(display), this.alignOn(display, bounds, area))
  }

  /** The area that the bar keeps to on the display that it is mostly on. */
  limitOf(bounds: Rectangle): Rectangle {
    return this.areaOf(screen.getDisplayMatching(bounds))
  }

  workAreaOf(bounds: Rectangle): Rectangle {
    return screen.getDisplayMatching(bounds).workArea
  }

  dragArea(): Rectangle {
    return boundingRect(this.areas) ?? screen.getPrimaryDisplay().bounds
  }

  align(bounds: Rectangle): Rectangle {
    const display = screen.getDisplayMatching(bounds)
    return this.alignOn(display, bounds, this.areaOf(display))
  }

  /** The bar's first place on the display that the bounds are on. */
  first(bounds: Rectangle, size: Size): Rectangle {
    return this.firstPlaceOn(screen.getDisplayMatching(bounds), size)
  }

  /** Where a dropped bar comes to rest, which is remembered. */
  drop(bounds: Rectangle): Rectangle {
    const { workArea } = screen.getDisplayMatching(bounds)
    const place = this.align(snapToWorkArea(bounds, workArea, snapDistance, this.limitOf(bounds)))
    this.remember(place)
    return place
  }

  remember(bounds: Rectangle): void {
    this.deps.state.setBarPosition(this.displayId(bounds), bounds)
  }

  private firstPlaceOn(display: Display, size: Size): Rectangle {
    const { workArea } = display
    return this.alignOn(display, scoreBarHome(workArea, size, this.deps.homeSide), workArea)
  }

  /** Windows counts the pixels of each display from its own corner, and Linux those of all displays from one. */
  private alignOn({ bounds: display, scaleFactor }: Display, bounds: Rectangle, area: Rectangle): Rectangle {
    const origin = this.deps.platform === 'win32' ? display : undefined
    return alignToDevicePixels(bounds, scaleFactor, area, origin)
  }

  private get areas(): Rectangle[] {
    return screen.getAllDisplays().map((display) => this.areaOf(display))
  }

  /** Under a forced scale the system reports bounds smaller than the work area, which aren't to be trusted. */
  private areaOf({ bounds, workArea }: Display): Rectangle {
    return this.deps.mayCoverTaskbar() && isInside(workArea, bounds) ? bounds : workArea
  }
}

export function isInside(inner: Rectangle, outer: Rectangle): boolean {
  return (
    inner.x >= outer.x &&
    inner.y >= outer.y &&
    inner.x + inner.width <= outer.x + outer.width &&
    inner.y + inner.height <= outer.y + outer.height
  )
}

function idOf({ id }: Display): string {
  return String(id)
}
