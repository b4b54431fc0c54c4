import type { StreamWindowSize } from '../settings/StreamWindowSize'

/** The stream window itself. It tells the controller when it closes, whoever closed it. */
export interface StreamWindowShell {
  readonly isVisible: boolean
  /** Plays the page in a new player, in a window that doesn't take the focus. */
  show(label: string, url: string): void
  bringToFront(): void
  /** Loads another address into the player, whose audio follows the address's "muted". */
  load(url: string): void
  setPinned(isPinned: boolean): void
  setSize(size: StreamWindowSize): void
  closeWindow(): void
  /** The player goes, with its stored data. */
  tearDown(): void
}

const nothing = () => {}

/** Stands in where there is no stream window. */
export const inertStreamShell: StreamWindowShell = {
  isVisible: false,
  show: nothing,
  bringToFront: nothing,
  load: nothing,
  setPinned: nothing,
  setSize: nothing,
  closeWindow: nothing,
  tearDown: nothing,
}
