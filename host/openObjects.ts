import type { BaseWindow } from './BaseWindow'
import type { WebContents } from './webContents'

/** Every window and page that has not been destroyed, oldest first. */
export const openWindows = new Set<BaseWindow>()
export const openContents = new Set<WebContents>()
