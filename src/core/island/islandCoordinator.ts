/*
 * Adapts the presentation coordinator to the interface that the score bar works with. It keeps no
 * state of its own: each read and write goes straight to the coordinator, with the surface fixed
 * to the notch.
 */
import type { PresentationCoordinator } from '../animations/PresentationCoordinator'
import type { IslandCoordinator } from './islandSeams'

/** The scenes as the score bar sees them, read and written through. */
export function islandCoordinator(coordinator: PresentationCoordinator): IslandCoordinator {
  return {
    get notchAvailable() {
      return coordinator.notchAvailable
    },
    set notchAvailable(isAvailable) {
      coordinator.notchAvailable = isAvailable
    },
    get notchHiddenEventIds() {
      return coordinator.notchHiddenEventIds
    },
    set notchHiddenEventIds(ids) {
      coordinator.notchHiddenEventIds = ids
    },
    get active() {
      // Each read makes a new object, so compare its members and not its identity. With no active
      // scene the empty value passes through.
      const { active } = coordinator
      return active && { ...active, notchStarted: active.notch.kind === 'started' }
    },
    surfaceFinished: (presentationId, now) => coordinator.surfaceFinished('notch', presentationId, now),
    holdNotch: (eventId, now) => coordinator.holdNotch(eventId, now),
    extendHold: (presentationId, until, now) => coordinator.extendHold(presentationId, until, now),
    dismissActive: (now) => coordinator.dismissActive(now),
  }
}
