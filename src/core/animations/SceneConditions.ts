import { lookUp } from '../base/lookUp'
import type { FollowStore } from '../follows/FollowStore'
import type { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import type { SettingsStore } from '../settings/SettingsStore'
import { ArtworkPolicy } from '../theme/ArtworkPolicy'
import type { MatchColours } from '../theme/MatchColours'
import { MomentPolicy, type PolicyDecision, type PolicyInput, type SceneMode } from './MomentPolicy'
import type { PresentationEntry } from './PresentationEntry'
import type { SceneSources } from './scenes'

/** What scenes read of the application's state. */
export interface SceneAppState {
  readonly knownEvents: Readonly<Record<string, Event>>
  readonly playerStatus: PlayerStatuses
  /** The kinds of artwork that the service serves. */
  readonly artworkKinds: readonly string[]
  /** By player. */
  readonly playerPhotoPaths: Readonly<Record<string, string>>
  colours(event: Event): MatchColours
  onChange(listener: () => void): () => void
}

export interface ConditionSources {
  readonly settings: Pick<SettingsStore, 'settings' | 'effective' | 'onChange'>
  readonly follows: Pick<FollowStore, 'active' | 'state' | 'onChange'>
  readonly state: SceneAppState
}

export type Decide = (entry: PresentationEntry, mode?: SceneMode) => PolicyDecision

/** Everything that decides whether scenes may play and what they look like, as it stands now. */
export class SceneConditions {
  menuAvailable = true
  notchAvailable = true
  notchHiddenEventIds: ReadonlySet<string> = new Set()

  constructor(
    private readonly deps: ConditionSources,
    public reduceMotion: boolean,
  ) {}

  /** Decides entries at one instant. The settings are copied once, and only if there is an entry. */
  at(now: number): Decide {
    const { settings, follows, state } = this.deps
    let shared: Omit<PolicyInput, 'event' | 'notchAvailable'> | undefined
    return (entry, mode = 'full') => {
      shared ??= {
        settings: settings.effective,
        follows: follows.active,
        allFollows: follows.state,
        statuses: state.playerStatus,
        now,
        reduceMotion: this.reduceMotion,
        menuAvailable: this.menuAvailable,
      }
      const event = lookUp(state.knownEvents, entry.eventId)
      const notchAvailable = this.notchAvailable && !this.notchHiddenEventIds.has(entry.eventId)
      return MomentPolicy.decide(entry, mode, { ...shared, event, notchAvailable })
    }
  }

  /** What the entry's scene is made from. */
  sources({ eventId }: PresentationEntry): SceneSources {
    const { settings, follows, state } = this.deps
    const event = lookUp(state.knownEvents, eventId)
    return {
      settings: settings.settings,
      follows: follows.active,
      event,
      colours: event && state.colours(event),
      artworkKinds: ArtworkPolicy.kinds(state.artworkKinds, settings.settings.showArtwork),
      playerPhotos: state.playerPhotoPaths,
    }
  }

  /** Whether a pointer on the bar can hold back anything at all. */
  get playsOnNotch(): boolean {
    const { islandEnabled, islandFlashes } = this.deps.settings.effective
    return islandEnabled && islandFlashes && this.notchAvailable
  }
}
