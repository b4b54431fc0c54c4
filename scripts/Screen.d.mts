/*
 * Types what `Screen.mjs` offers to TypeScript callers: `connect` opens the line to the X server,
 * the queries go over it, and `close` ends it.
 */
import type { XClient, XDisplay } from 'x11'

export interface ScreenWindow {
  id: number
  title: string
  bounds: { x: number; y: number; width: number; height: number }
  /** Names as the window manager knows them, for example "_NET_WM_STATE_ABOVE". */
  states: string[]
}

export class Screen {
  static connect(address: string): Promise<Screen>
  readonly X: XClient
  readonly display: XDisplay
  readonly root: number
  windows(): Promise<ScreenWindow[]>
  /**
   * Undefined if the window is gone, unmapped or not the app's.
   */
  window(id: number): Promise<ScreenWindow | undefined>
  picture(window?: ScreenWindow): Promise<Buffer>
  close(): void
}

export function ask<T>(request: (reply: (error: Error | null, answer: T) => void) => void): Promise<T>
