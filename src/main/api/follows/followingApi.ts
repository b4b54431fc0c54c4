/*
 * Turns the calls of a page into changes of the settings: muted sports, watched matches, shields
 * and picks in clashes. Each handler that takes arguments checks them before it writes, so a
 * refused call leaves the settings as they were. `toggleWatchLater` and `setShield` share one
 * helper, which also counts the feature when a shield goes on. A pick in a clash reaches the store
 * in one call, together with the matches that must wait for it.
 */
import { isObject } from '../../../core/json/codec'
import { FeatureUse } from '../../../core/metrics/FeatureUse'
import { ClashPlanner } from '../../../core/shield/ClashPlanner'
import { ShieldControls } from '../../../core/shield/ShieldControls'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { flag, followKey, id, isId, refuse, sport } from '../checks'
import { knownEvent } from '../loaded'

/** What the Following tab changes besides the follows. */
export function followingApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['following'] {
  const { settingsStore, state, metrics, now } = env
  const shield = (on: boolean, target: Parameters<typeof settingsStore.setShield>[1]) => {
    settingsStore.setShield(on, target)
    if (on) metrics.recordFeature(FeatureUse.shieldOn)
  }
  return {
    recordWeekViewed: () => env.recordWeekViewed(),

    setSportMuted(sportKey, muted) {
      const key = sport(sportKey)
      const isMuted = flag(muted)
      const mutedSports = new Set(settingsStore.settings.mutedSports)
      if (isMuted) mutedSports.add(key)
      else mutedSports.delete(key)
      settingsStore.settings = { ...settingsStore.settings, mutedSports }
    },

    markWatched: (eventId) => settingsStore.markWatched(id(eventId), now()),

    watchThis(value, pick) {
      const eventIds = clashMembers(value)
      const picked = id(pick)
      if (!eventIds.includes(picked)) refuse('a pick outside the clash')
      const { settings } = settingsStore
      const copy = (eventId: string) => knownEvent(state, eventId)
      // What the person hides themselves never waits for another match.
      const missed = eventIds.filter(
        (other) =>
          ClashPlanner.mayOverlap(copy(picked), copy(other)) &&
          !ShieldControls.isOn({ kind: 'event', id: other }, settings),
      )
      // The key is worked out again from the ids, so the pick does not depend on the key that the
      // page sent.
      settingsStore.watchThis(ClashPlanner.key(eventIds), picked, { eventIds, missed })
      metrics.recordFeature(FeatureUse.clashResolved)
    },

    toggleWatchLater(value) {
      const eventId = id(value)
      shield(!ShieldControls.isOn({ kind: 'event', id: eventId }, settingsStore.settings), eventId)
    },

    setShield(on, target) {
      // A bare string stands for a match, a record for another kind of follow. The target is read
      // before the switch, so a call with both wrong is refused for its target.
      const shielded = typeof target === 'string' ? id(target) : followKey(target)
      shield(flag(on), shielded)
    },
  }
}

/**
 * A value that is no record yields no ids and is refused. `catchUp` may be absent, but if present
 * it must be a list of ids too, though its contents are not used.
 */
function clashMembers(value: unknown): string[] {
  const { eventIds, catchUp } = isObject(value) ? value : {}
  return areIds(eventIds) && areIds(catchUp ?? []) ? eventIds : refuse('a clash it cannot read')
}

function areIds(value: unknown): value is string[] {
  return Array.isArray(value) && value.every(isId)
}
