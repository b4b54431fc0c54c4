import type { IslandContent } from '../core/content/IslandContent'

/** The score bar as windows see it. */
export interface ScoreBarView {
  /** There is something to show, whether or not the bar is on screen. */
  readonly visible: boolean
  /** Both only while it is visible. */
  readonly kind?: 'collapsed' | 'expanded' | 'countdown' | 'scene'
  readonly content?: IslandContent
  /** The offer to show the bar over a full-screen application stands in its place. */
  readonly offer: boolean
  /** When the bar is on screen: for big moments, or whenever it is visible. */
  readonly mode: 'moments' | 'always'
  readonly onScreen: boolean
  /** The person keeps it on screen. */
  readonly kept: boolean
  /** A full-screen application keeps it off the screen. */
  readonly heldBack: boolean
  readonly hidesOverFullScreen: boolean
  /** The scale that the bar is drawn at, and the one that the person chose. */
  readonly scale: number
  readonly chosenScale: number
  readonly shortcut: { readonly label: string; readonly on: boolean; readonly working: boolean }
}
