/*
 * Gathers what the match page draws from into one object, out of the snapshot, the event, the
 * system's details and the time. Whether the score is hidden is decided once, and that answer
 * feeds the detail flag and the hero strip, while the flag in turn gates the player line. The
 * sections read these results instead of deciding again, which keeps them in agreement.
 */
import { PlayerCaption } from '../../../../core/content/PlayerCaption'
import type { Event } from '../../../../core/model/Event'
import type { SportRenderer } from '../../../../core/renderers/SportRenderer'
import type { AppSettings } from '../../../../core/settings/AppSettings'
import { ScoresVisibility } from '../../../../core/shield/ScoresVisibility'
import type { AppState } from '../../../../core/snapshot/AppState'
import { MatchViewLogic } from '../../../../core/stream/MatchViewLogic'
import { ArtworkPolicy } from '../../../../core/theme/ArtworkPolicy'
import { IdentityLookup } from '../../../../core/theme/IdentityLookup'
import type { MatchColours } from '../../../../core/theme/MatchColours'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { HeroStrip } from '../../../../core/ui/match/HeroStrip'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { SystemInfo } from '../../../../shared/SystemInfo'
import { hides } from '../../app/plates/matchPlate'
import { appStateOf, effectiveOf, followsOf } from '../../app/snapshot/rebuild'
import { zoneOf } from '../../app/system/useTimeZone'

/** Everything that one drawing of the match page reads. */
export interface MatchModel {
  event: Event
  snapshot: AppSnapshot
  /**
   * Rebuilt from snapshot.state; the renderer, colours, artwork kinds and known events are taken
   * from it.
   */
  state: AppState
  /** Of the match's sport. */
  renderer: SportRenderer
  zone: string
  clock: ClockStyle
  colours: MatchColours
  /**
   * The whole set, in follows.all, goes to the shield and derby questions; follows.active supplies
   * the players for the caption.
   */
  follows: ReturnType<typeof followsOf>
  /** The settings in force. */
  effective: AppSettings
  hidesScores: boolean
  /** Whether what could tell the score may be drawn. */
  showsDetail: boolean
  hero: HeroStrip
  /** When the match is likely to begin. */
  estimate: string | undefined
  /** What followed players are doing in it. */
  players: string | undefined
  /**
   * One moment for the whole drawing, so that its parts can't disagree about what has begun.
   */
  now: number
  region: string | undefined
  locale: string
}

/**
 * The order matters: state comes before the renderer and colours, zone and clock before the
 * estimate, and hidesScores before showsDetail. The estimate asks about other known events too, so
 * it gets a callback that applies the shield to each of those, not this event's answer. The player
 * line is left undefined without detail, since it could give the score away.
 */
export function matchModel(
  snapshot: AppSnapshot,
  event: Event,
  { timeZone, locale, region }: SystemInfo,
  now: number,
): MatchModel {
  const state = appStateOf(snapshot.state)
  const follows = followsOf(snapshot.follows)
  const renderer = state.registry.renderer(event.sport)
  const zone = zoneOf(snapshot, timeZone)
  const clock = ClockStyle.forLocale(locale)
  const colours = IdentityLookup.coloursForEvent(state, event)
  const artworkKinds = ArtworkPolicy.kinds(state.artworkKinds, snapshot.settings.showArtwork)
  const hidesScores = hides(snapshot, event)
  const showsDetail = ScoresVisibility.showsDetail(event, hidesScores)
  return {
    event,
    snapshot,
    state,
    renderer,
    zone,
    clock,
    colours,
    follows,
    effective: effectiveOf(snapshot.settings),
    hidesScores,
    showsDetail,
    hero: HeroStrip.make({
      event,
      renderer,
      colours,
      artworkKinds,
      timeZone: zone,
      now,
      hidesScores,
      stakes: event.stakes ?? [],
    }),
    estimate: MatchViewLogic.estimateLine(event, state.knownEvents, zone, clock, (other) =>
      hides(snapshot, other),
    ),
    players: showsDetail ? PlayerCaption.line(event, follows.active.players, state.playerStatus) : undefined,
    now,
    region,
    locale,
  }
}
