/*
 * Holds the one set of parts that the API's modules share: setPlatform stores it, and platform()
 * hands it out, or throws as long as nothing has been stored.
 */
import type { Chromium } from './browser/Chromium'
import type { PageOpener } from './browser/PageOpener'
import type { Desktop } from './desktop/Desktop'
import type { WindowCatcher } from './desktop/WindowCatcher'

/** What the modules of the API stand on. */
export interface Platform {
  desktop: Desktop
  windows: WindowCatcher
  browser: Chromium
  pages: PageOpener
}

let current: Platform | undefined

export function setPlatform(platform: Platform): void {
  current = platform
}

export function platform(): Platform {
  if (!current) throw new Error('This can only be used after the app is ready.')
  return current
}
