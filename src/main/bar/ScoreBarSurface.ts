import type { BarAnnouncement, WirePresentation } from '../../shared/BarScene'

/** The score bar's windows, as the core drives them. */
export interface ScoreBarSurface {
  /** Answers whether the bar is on screen already. Otherwise it comes a little later. */
  show(): boolean
  /** A scene that plays closes first. */
  hide(): void
  /** Starts a scene, or puts it in the place of the one that plays. */
  playScene(presentation: WirePresentation): void
  /** The scene that plays has changed. */
  refreshScene(presentation: WirePresentation): void
  endScene(): void
  announce(announcement: BarAnnouncement): void
}
