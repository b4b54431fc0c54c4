import { useSyncExternalStore } from 'react'
import { bridge } from '../bridge'
import { WindowNavigator } from './WindowNavigator'

/** The main window's navigator. */
export const nav = new WindowNavigator()

let listening = false

/** A view that calls this is drawn again after every navigation. */
export function useNavigation(): number {
  return useSyncExternalStore(nav.subscribe, () => nav.revision)
}

/** Lets the main process move the window. */
export function listenForNavigation(): void {
  const road = bridge()
  if (listening || !road) return
  listening = true
  road.onNavigate((navigation) => nav.apply(navigation))
}

/**
 * The title bar's search box is Browse's: the first letter brings Browse's own page forward, with teams and competitions,
 * whatever was looked for there before.
 */
export function searchBrowse(text: string): void {
  const { browse } = nav.router
  if (text && (nav.section !== 'browse' || nav.canGoBack)) {
    nav.select('browse')
    browse.scope = 'teams'
  }
  browse.query = text
}
