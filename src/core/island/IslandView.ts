/*
 * Picks the matches that the score bar may show and builds the contents drawn for them, from the
 * application's state, the follows and the settings. One view stands for one instant: settings,
 * `now`, artwork kinds and time zone are set at construction, while state and follows are read
 * from the sources at each call. `candidates` and `followed` choose matches, and the other public
 * methods turn matches into contents. Those are built from the inputs that `source` gathers, so
 * contents from one view agree on the time.
 */
import { FollowingSections, type PageMatches } from '../calendar/FollowingSections'
import { IslandContent } from '../content/IslandContent'
import type { FollowStore } from '../follows/FollowStore'
import { FollowsState } from '../follows/FollowsState'
import { MatchNightPlan } from '../matchNight/MatchNightPlan'
import type { ArtworkKind } from '../model/Artwork'
import { Event } from '../model/Event'
import type { PlayerStatuses } from '../model/PlayerStatus'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AppSettings } from '../settings/AppSettings'
import { intlSystemTimeZone, settingsTimeZone } from '../settings/settingsTimeZone'
import { MenuBarTitle } from '../shell/MenuBarTitle'
import { ScoresVisibility } from '../shield/ScoresVisibility'
import { PlayerFollowFilter } from '../sync/PlayerFollowFilter'
import { ArtworkPolicy } from '../theme/ArtworkPolicy'
import type { MatchColours } from '../theme/MatchColours'
import { IslandControllerLogic } from './IslandControllerLogic'
import type { IslandScene } from './IslandState'

type ById<T> = Readonly<Record<string, T>>

/** What the score bar reads of the application's state. */
export interface IslandAppState {
  /**
   * Feeds `followed` and the lookup of a scene's match, while `candidates` reads `liveNow`.
   */
  readonly liveEvents: readonly Event[]
  /** Those that may stand as live. */
  readonly liveNow: readonly Event[]
  readonly knownEvents: ById<Event>
  readonly playerStatus: PlayerStatuses
  readonly teamDetails: ById<PageMatches>
  readonly playerDetails: ById<PageMatches>
  /** The kinds of artwork that the service serves. */
  readonly artworkKinds: readonly string[]
  readonly registry: Pick<RendererRegistry, 'renderer'>
  colours(event: Event): MatchColours
}

export interface IslandSources {
  readonly state: IslandAppState
  readonly follows: Pick<FollowStore, 'active' | 'state' | 'participantIds'>
  /**
   * Where this is left out, the constructor falls back to `intlSystemTimeZone`.
   */
  readonly systemTimeZone?: () => string
}

/** The matches that the score bar may show at one instant, as it would draw them. */
export class IslandView {
  /**
   * Worked out once in the constructor and shared by the contents of this view, so a change in the
   * served kinds needs a new view.
   */
  private readonly artworkKinds: ReadonlySet<ArtworkKind>
  private readonly timeZone: string

  constructor(
    private readonly sources: IslandSources,
    /** With the Focus override applied. */
    private readonly settings: AppSettings,
    private readonly now: number,
  ) {
    const { state, systemTimeZone = intlSystemTimeZone } = sources
    this.artworkKinds = ArtworkPolicy.kinds(state.artworkKinds, settings.showArtwork)
    this.timeZone = settingsTimeZone(settings, systemTimeZone)
  }

  /** The live matches that take turns, in order. Tests that rest overnight leave the bar to a start that is awaited. */
  candidates(
    streamEventId: string | undefined,
    hiddenEventIds: ReadonlySet<string> = new Set(),
    isStartAwaited = false,
  ): Event[] {
    const pins = MenuBarTitle.pins(this.settings.pinnedEventIds, streamEventId)
    const known = MenuBarTitle.candidates(this.sources.state.liveNow, pins)
    const all = IslandControllerLogic.unhidden(IslandControllerLogic.notchCandidates(known), hiddenEventIds)
    // A pin outweighs the night's rest, and the match of the open stream is handed to `pins` along
    // with the pinned ones.
    const rests = (event: Event) => Event.restsOvernight(event) && !pins.includes(event.id)
    // The list is emptied as a whole or not at all. With two resting tests and a start awaited
    // nothing is left, but if one of them is pinned, both stay.
    return isStartAwaited && all.every(rests) ? [] : all
  }

  /** The followed fixtures still to start. */
  followed(): Event[] {
    const { state, follows } = this.sources
    const { active } = follows
    // A match can be followed itself and also come from a moment; the Set below drops the
    // duplicate.
    const ids = [...follows.state.events.map(({ id }) => id), ...FollowsState.momentEventIds(active)]
    return FollowingSections.make({
      liveEvents: state.liveEvents,
      teamDetails: Object.values(state.teamDetails),
      playerDetails: Object.values(state.playerDetails),
      knownEvents: state.knownEvents,
      followedTeamIds: follows.participantIds,
      followedEventIds: new Set(ids),
      keep: PlayerFollowFilter.keep(active, state.playerStatus, this.settings.pinnedEventIds),
    }).next
  }

  /** Nothing while the person has the countdown off. */
  countdown(fixtures: readonly Event[]): IslandContent | undefined {
    if (!this.settings.islandCountdown) return undefined
    return IslandControllerLogic.firstWaiting(fixtures, (event) => {
      // No content means that this fixture has no countdown. The guard must stay: spreading
      // undefined in `marked` would give an object with nothing but `tonight`, which would pass
      // for content.
      const content = IslandContent.countdown(this.source(event))
      return content && this.marked(content, event)
    })
  }

  /**
   * Does not depend on the `islandCountdown` setting, and its content comes without the mark that
   * `marked` adds.
   */
  kickoffDue(fixtures: readonly Event[]): IslandContent | undefined {
    return IslandControllerLogic.firstWaiting(fixtures, (event) =>
      IslandContent.kickoffDue(this.source(event)),
    )
  }

  content(event: Event): IslandContent {
    const { state, follows } = this.sources
    // Whether scores are hidden is decided for each match, from the settings and the follows
    // together.
    const visibility = ScoresVisibility.for(event, this.settings, follows.state)
    const content = IslandContent.make({
      ...this.source(event),
      timeZone: this.timeZone,
      playerLine: IslandContent.playerLine(event, follows.active.players, state.playerStatus),
      hidesScores: ScoresVisibility.hidesScores(visibility),
    })
    return this.marked(content, event)
  }

  sceneContent(presentation: IslandScene): IslandContent {
    const { liveEvents, knownEvents } = this.sources.state
    // A scene carries the id of its match and not the match itself, so that is looked up in the
    // state at each call.
    const match = IslandControllerLogic.knownMatch(presentation.entry.eventId, liveEvents, knownEvents)
    // The builder is passed rather than its result, so the ordinary content is made only when the
    // scene's logic calls for it.
    return IslandControllerLogic.sceneContent(presentation, match, (event) => this.content(event))
  }

  private source(event: Event) {
    const { state } = this.sources
    return {
      event,
      renderer: state.registry.renderer(event.sport),
      colours: state.colours(event),
      artworkKinds: this.artworkKinds,
      now: this.now,
    }
  }

  /**
   * Returns a copy with `tonight` set from the match night settings and the view's instant; the
   * content passed in is left as it was.
   */
  private marked(content: IslandContent, event: Event): IslandContent {
    return { ...content, tonight: MatchNightPlan.showsTonightMark(this.settings.matchNight, event, this.now) }
  }
}
