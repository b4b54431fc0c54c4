import type { FollowsState } from '../follows/FollowsState'
import { AlertKind, allAlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { ShieldState } from '../settings/ShieldState'
import { ShieldPolicy } from './ShieldPolicy'

/** Which notifications that still stand on the screen would tell a hidden result. */
export const ShieldedAlerts = {
  shieldedEventIds(shield: ShieldState, known: Iterable<Event>, follows: FollowsState): Set<string> {
    const ids = new Set([...shield.events].filter((id) => !Object.hasOwn(shield.watched, id)))
    for (const match of known) if (ShieldPolicy.isShielded(match, shield, follows)) ids.add(match.id)
    return ids
  },

  /** Of the delivered identifiers, those that tell a result of these matches, in delivered order. */
  scoreAlertIds(delivered: readonly string[], eventIds: ReadonlySet<string>): string[] {
    if (eventIds.size === 0) return []
    return delivered.filter((identifier) => tellsResult(identifier, eventIds))
  },
}

const resultKinds: ReadonlySet<string> = new Set(
  allAlertKind.filter((kind) => !AlertKind.keptWhenScoresHidden.has(kind)),
)

/** "<match id>:<kind>:<detail>". Match ids and details hold colons themselves, so every colon is tried. */
function tellsResult(identifier: string, eventIds: ReadonlySet<string>): boolean {
  for (let end = identifier.indexOf(':'); end >= 0; end = identifier.indexOf(':', end + 1)) {
    if (!eventIds.has(identifier.slice(0, end))) continue
    const kindEnd = identifier.indexOf(':', end + 1)
    if (kindEnd >= 0 && resultKinds.has(identifier.slice(end + 1, kindEnd))) return true
  }
  return false
}
