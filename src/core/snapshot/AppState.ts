import { Emitter } from '../base/Emitter'
import { holdsSame, sameValue } from '../base/values'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import { type Event, Phase } from '../model/Event'
import type { Replay } from '../model/Replay'
import { allSport, type Sport } from '../model/Sport'
import type { SportInfo } from '../model/SportInfo'
import type { Envelope, ServerNotice } from '../networking/Envelope'
import type { Generation } from '../networking/Generation'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { ReplayLink } from '../shield/ReplayLink'
import { IdentityLookup } from '../theme/IdentityLookup'
import type { MatchColours } from '../theme/MatchColours'
import { type AppStateData, initialData } from './AppStateData'
import type { SnapshotState } from './SnapshotState'

/** Keeps the members and tells listeners once after each run of changes, so that nobody sees half of one. */
class ObservedData {
  private readonly values: AppStateData = { ...initialData }
  private readonly changes = new Emitter()
  private isNoticeDue = false

  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  protected changed(): void {
    if (this.isNoticeDue) return
    this.isNoticeDue = true
    queueMicrotask(() => {
      this.isNoticeDue = false
      this.changes.emit()
    })
  }

  static {
    for (const name of Object.keys(initialData) as (keyof AppStateData)[]) {
      Object.defineProperty(ObservedData.prototype, name, {
        get(this: ObservedData) {
          return this.values[name]
        },
        set(this: ObservedData, value: never) {
          if (this.values[name] === value) return
          this.values[name] = value
          this.changed()
        },
      })
    }
  }
}

const Members = ObservedData as new () => ObservedData & AppStateData

type Known = Pick<SnapshotState, 'baseline' | 'catchUpCopies' | 'playerStatus'>

/** Served whatever the service lists. */
const alwaysServed: ReadonlySet<Sport> = new Set(['football', 'esports'])

/** What the service has told so far, and how the reading of it goes. Nothing of it is stored. */
export class AppState extends Members {
  /** Without player photos: the service sends none. */
  readonly playerPhotoPaths: Readonly<Record<string, string>> = {}

  private isListOld = false
  private built: { sports: readonly SportInfo[]; registry: RendererRegistry } | undefined
  private index: { catalog: AppStateData['catalog']; rows: CatalogIndex } | undefined

  /** The sports that lists show, in their fixed order. */
  get servedSports(): Sport[] {
    const listed = new Set(this.sports.map(({ key }) => key))
    return allSport.filter((sport) => alwaysServed.has(sport) || listed.has(sport))
  }

  /** One registry for as long as the service lists the same sports. */
  get registry(): RendererRegistry {
    const { built, sports } = this
    if (built?.sports === sports) return built.registry
    const registry = built && sameValue(built.sports, sports) ? built.registry : new RendererRegistry(sports)
    this.built = { sports, registry }
    return registry
  }

  colours(match: Event): MatchColours {
    return IdentityLookup.coloursForEvent(this, match)
  }

  /** Whether the last live answer came too long ago to say what is in play. Windows tell its age instead. */
  get isLiveListOld(): boolean {
    return this.isListOld
  }
  set isLiveListOld(isOld: boolean) {
    if (this.isListOld === isOld) return
    this.isListOld = isOld
    this.changed()
  }

  /** The matches of the last live answer that may stand as live: once it is old, none in play. */
  get liveNow(): readonly Event[] {
    const { liveEvents, isLiveListOld } = this
    return isLiveListOld ? liveEvents.filter(({ status }) => !Phase.isInPlay(status.phase)) : liveEvents
  }

  /** Why a sport's competitions are missing. */
  catalogErrorFor(sport: Sport): string | undefined {
    return this.catalogError ?? this.catalogSportErrors[sport]
  }

  catalogEntry(id: string, sport: Sport): CompetitionSummary | undefined {
    const { catalog } = this
    if (this.index?.catalog !== catalog) this.index = { catalog, rows: indexOf(catalog) }
    return this.index.rows.get(sport)?.get(id)
  }

  /** By match. */
  replaysAt(now: number): Record<string, Replay> {
    return Object.fromEntries(this.heldReplays(now).map(([id, { replay }]) => [id, replay]))
  }

  dropExpiredReplays(now: number): void {
    const held = this.heldReplays(now)
    if (held.length < Object.keys(this.replays).length) this.replays = Object.fromEntries(held)
  }

  applyLive(
    answer: Pick<AppStateData, 'updatedAt' | 'sources'> & Pick<Envelope<readonly Event[]>, 'data' | 'stale'>,
  ): void {
    if (!holdsSame(this.liveEvents, answer.data)) this.liveEvents = answer.data
    this.isLiveListOld = false
    this.updatedAt = answer.updatedAt
    this.isStale = answer.stale
    if (!holdsSame(this.sources, answer.sources)) this.sources = answer.sources
    this.lastError = undefined
  }

  /** Takes over what synchronisation knows. Windows draw a value anew only when it is another one. */
  applySnapshot({ baseline, catchUpCopies, playerStatus }: Known): void {
    if (!holdsSame(this.knownEvents, baseline)) this.knownEvents = baseline
    if (!holdsSame(this.catchUpCopies, catchUpCopies)) this.catchUpCopies = catchUpCopies
    if (!sameValue(this.playerStatus, playerStatus)) this.playerStatus = playerStatus
  }

  applyArtwork(kinds: readonly string[]): void {
    if (!sameValue(this.artworkKinds, kinds)) this.artworkKinds = kinds
  }

  /** The service ends a notice by sending none. */
  applyNotice(notice: ServerNotice | undefined): void {
    if (!sameValue(this.notice, notice)) this.notice = notice
  }

  /** An answer without a football generation leaves the last one. */
  applyGeneration(generation: Generation | undefined): void {
    this.footballGeneration = generation?.football ?? this.footballGeneration
  }

  private heldReplays(now: number): [string, ReplayLink][] {
    return Object.entries(this.replays).filter(([, link]) => ReplayLink.isHeld(link, now))
  }
}

type CatalogIndex = ReadonlyMap<string, ReadonlyMap<string, CompetitionSummary>>

function indexOf(catalog: AppStateData['catalog']): CatalogIndex {
  // The first row of an id wins, so the rows go in from the last.
  const byId = (rows: readonly CompetitionSummary[]) => new Map(rows.toReversed().map((row) => [row.id, row]))
  return new Map(Object.entries(catalog).map(([sport, rows]) => [sport, byId(rows)]))
}
