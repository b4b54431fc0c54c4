import { sameValue } from '../../../core/base/values'
import { barScaleRange, barSizesAt, clampBarScale, maxBarScale, type Size } from '../../../shared/barSizes'
import type { Rectangle } from '../../windows/rectangles'
import { anchoredBounds, type BarAnchor, barAnchor, fittedBarScale } from '../barPlacement'
import type { BarWindowEffects } from './BarWindowEffects'

const zoomStep = 0.1

/** Where the bar stands and how large it is drawn. The operations answer whether they changed that. */
export class BarFrame {
  private scaleInUse: number = barScaleRange.standard

  constructor(private readonly effects: BarWindowEffects) {}

  get scale(): number {
    return this.scaleInUse
  }

  get sizes(): { rest: Size; scene: Size } {
    return barSizesAt(this.scaleInUse)
  }

  /** The bar at rest. The system may report its window a pixel larger than that. */
  get resting(): Rectangle | undefined {
    const bounds = this.effects.bounds()
    return bounds && { x: bounds.x, y: bounds.y, ...this.sizes.rest }
  }

  drawAt(scale: number): void {
    this.scaleInUse = clampBarScale(scale)
  }

  /** Every change of size comes through here. Answers where the bar is then. */
  resize(scale: number, anchor: BarAnchor): Rectangle {
    this.drawAt(scale)
    const bounds = this.effects.align(anchoredBounds(anchor, this.sizes.rest))
    this.effects.setBounds(bounds)
    return bounds
  }

  zoom(direction: string): boolean {
    const bar = this.resting
    if (!bar) return false
    const area = this.effects.limitOf(bar)
    const step = direction === 'in' ? zoomStep : -zoomStep
    const scale = Math.min(clampBarScale(this.scaleInUse + step), maxBarScale(area))
    if (scale === this.scaleInUse) return false
    this.effects.saveScale(scale)
    this.effects.remember(this.resize(scale, barAnchor(bar, area)))
    return true
  }

  /** Draws the bar at the chosen scale, as far as its display has room for it. */
  refit(): boolean {
    const bar = this.resting
    if (!bar) return false
    const scale = this.fittedScale(bar)
    if (scale === this.scaleInUse) return false
    this.effects.remember(this.resize(scale, barAnchor(bar, this.effects.limitOf(bar))))
    return true
  }

  /** To the bar's first place on its display, at the chosen scale. */
  goHome(): boolean {
    const bar = this.resting
    if (!bar) return false
    this.drawAt(this.fittedScale(bar))
    const home = this.effects.home(bar, this.sizes.rest)
    if (sameValue(home, bar)) return false
    this.effects.setBounds(home)
    return true
  }

  /** To where it would show next: the place that the person gave it, wherever the system has moved it. */
  goToRest(): boolean {
    const before = this.effects.bounds()
    if (!before) return false
    const { scale, bounds } = this.effects.resting()
    this.drawAt(scale)
    if (sameValue(bounds, before)) return false
    this.effects.setBounds(bounds)
    return true
  }

  private fittedScale(bar: Rectangle): number {
    return fittedBarScale(this.effects.storedScale(), this.effects.limitOf(bar))
  }
}
