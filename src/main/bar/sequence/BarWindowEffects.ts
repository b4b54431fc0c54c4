import type { BarAnnouncement, BarSceneMessage } from '../../../shared/BarScene'
import type { Corner, Size } from '../../../shared/barSizes'
import type { Point, Rectangle } from '../../windows/rectangles'

/**
 * Everything the score bar's sequence does and reads. Each acts before it returns: bounds read right after they were
 * set are what the system made of them. A window that doesn't exist has no bounds.
 */
export interface BarWindowEffects {
  // --- the bar's window ---
  bounds(): Rectangle | undefined
  setBounds(bounds: Rectangle): void
  /** Destroys both windows, which comes back as `windowsGone`. */
  hide(): void
  /** Whether the bar must be raised over the taskbar now. */
  needsRaise(): boolean
  /** Puts the bar, and then its scene window, over the other windows on top. */
  raise(): void

  // --- the scene window ---
  sceneBounds(): Rectangle | undefined
  setSceneBounds(bounds: Rectangle): void
  makeSceneWindow(): void
  /** Takes it off the screen at once; nothing it reports later counts. */
  dropSceneWindow(): void

  // --- the pages ---
  /** To the scene page. */
  send(message: BarSceneMessage): void
  /** Tells the bar's page whether a scene is drawn over it. On Linux the scene window comes and goes with it. */
  covered(isCovered: boolean): void
  announce(announcement: BarAnnouncement): void
  /** Tells the bar's page where its resize grip is drawn. */
  chrome(grip: Corner): void

  // --- the displays ---
  /** The area that the bar keeps to on the display it is mostly on. */
  limitOf(bounds: Rectangle): Rectangle
  /** What holds every display's area. */
  dragArea(): Rectangle
  /** On whole device pixels, inside the area. */
  align(bounds: Rectangle): Rectangle
  /** The bar's first place on the display that the bounds are on. */
  home(bounds: Rectangle, size: Size): Rectangle
  /** Where and how large the bar would show next. */
  resting(): { scale: number; bounds: Rectangle }
  /** A dropped bar where it comes to rest, which is remembered. */
  drop(bounds: Rectangle): Rectangle
  pointer(): Point

  // --- what is stored ---
  /** The scale that the person chose. */
  storedScale(): number
  saveScale(scale: number): void
  /** Stores the bar's place for the display it is on. */
  remember(bounds: Rectangle): void

  after(milliseconds: number, run: () => void): () => void
  log(line: string): void
}
