/*
 * Renders the main window into a bench page from a prepared snapshot, and offers the waiting that
 * the other pages build on. The snapshot is received before the first render, so the app starts
 * with its data in place.
 */
import { createRoot } from 'react-dom/client'
import { type AppStateData, initialData } from '../../../src/core/snapshot/AppStateData'
import { AppRoot } from '../../../src/renderer/src/app/AppRoot'
import { LivePage } from '../../../src/renderer/src/app/LivePage'
import { snapshotStore } from '../../../src/renderer/src/app/snapshot/SnapshotStore'
import '../../../src/renderer/src/theme/page.css'
import type { SnapshotSections } from '../../../src/shared/AppSnapshot'
import { appSnapshot } from '../../../src/testing/snapshot'
import { evening, follows, storedMatches } from '../../busyEvening'

/** Draws the main window of somebody with 250 follows and 2,000 known matches, and waits for what the test needs. */
export async function openWindow(
  state: Partial<AppStateData>,
  isThere: () => boolean,
  sections: Partial<SnapshotSections> = {},
): Promise<void> {
  // The clock stands still for every later reader of `Date.now`, while `performance.now` goes on.
  Date.now = () => evening
  document.documentElement.dataset.view = 'app'
  const knownEvents = Object.fromEntries(storedMatches.map((match) => [match.id, match]))
  // `state` comes last, so a caller can replace even the known matches.
  const whole = { ...initialData, knownEvents, ...state }
  snapshotStore.receive(appSnapshot({ state: whole, follows: follows(), ...sections }))
  createRoot(document.getElementById('root')!).render(
    <LivePage theme="light">
      <AppRoot />
    </LivePage>,
  )
  await until(isThere)
}

/**
 * Checks before it waits, so a condition already met costs no frame. There is no time limit.
 */
export async function until(isDone: () => boolean): Promise<void> {
  while (!isDone()) await nextFrame()
}

export const nextFrame = () => new Promise((shown) => requestAnimationFrame(shown))
