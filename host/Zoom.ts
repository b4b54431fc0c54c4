import type { WebContents as Contents } from 'electron'
import type { Drawing } from './browser/Drawing'
import { openContents } from './openObjects'
import type { Session } from './session'

export type ZoomMode = Parameters<Contents['setZoomMode']>[0]

/** How large a page is drawn. Pages of one address share it, unless the mode keeps one apart. */
export class Zoom {
  private mode: ZoomMode = 'default'
  private address = ''

  constructor(
    private readonly drawing: Drawing,
    private readonly session: Session,
    /** What holds for addresses that have no factor yet. */
    private readonly preset = 1,
  ) {
    drawing.zoom = preset
  }

  get factor(): number {
    return this.drawing.zoom
  }

  set factor(asked: number) {
    if (!(asked > 0)) throw new Error("'zoomFactor' must be a double greater than 0.0")
    const factor = Math.min(5, Math.max(0.25, asked))
    if (this.mode === 'isolated' || this.mode === 'manual') this.drawing.zoom = factor
    if (this.mode !== 'default') return
    this.session.zooms.set(this.address, factor)
    for (const contents of openContents) contents.zoom.follow()
  }

  setMode(mode: ZoomMode): void {
    this.mode = mode
    if (mode === 'disabled') this.drawing.zoom = 1
    else this.follow()
  }

  /** The page shows another address. */
  moved(url: string): void {
    this.address = (URL.canParse(url) && new URL(url).host) || url
    this.follow()
  }

  private follow(): void {
    if (this.mode === 'default') this.drawing.zoom = this.session.zooms.get(this.address) ?? this.preset
  }
}
