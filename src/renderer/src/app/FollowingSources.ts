/*
 * Turns one snapshot into what the Following tab shows. The constructor rebuilds state, follows
 * and settings once, and the methods derive everything else from these at each call, with the time
 * passed in, so nothing here changes as the clock runs. `board` brings most of it together: the
 * week's matches, the sections, what there is to catch up on and the credits. Its week then goes
 * to `rowContext`, which prepares what the rows share.
 */
import { withoutUndefined } from '../../../core/base/values'
import { FollowingSections } from '../../../core/calendar/FollowingSections'
import { WeekAgenda } from '../../../core/calendar/WeekAgenda'
import { LiveStatsText } from '../../../core/content/LiveStatsText'
import type { FollowMomentKind } from '../../../core/follows/FollowedMoment'
import { FollowsState } from '../../../core/follows/FollowsState'
import type { ArtworkKind } from '../../../core/model/Artwork'
import type { Event } from '../../../core/model/Event'
import type { RewardCampaign } from '../../../core/model/RewardCampaign'
import type { Sport } from '../../../core/model/Sport'
import { AppSettings } from '../../../core/settings/AppSettings'
import { settingsTimeZone } from '../../../core/settings/settingsTimeZone'
import { CatchUp, type CatchUpEntry } from '../../../core/shield/CatchUp'
import { type ClashGroup, ClashPlanner } from '../../../core/shield/ClashPlanner'
import { ScoresVisibility } from '../../../core/shield/ScoresVisibility'
import { ShieldControls } from '../../../core/shield/ShieldControls'
import { PlayerFollowFilter } from '../../../core/sync/PlayerFollowFilter'
import { ArtworkPolicy } from '../../../core/theme/ArtworkPolicy'
import { ArtworkSlot } from '../../../core/theme/ArtworkSlot'
import { FollowingBoard } from '../../../core/ui/following/FollowingBoard'
import { ForYouBoard } from '../../../core/ui/following/ForYouBoard'
import { MyWeekSection } from '../../../core/ui/following/MyWeekSection'
import { Attribution } from '../../../core/ui/match/Attribution'
import type { AppSnapshot } from '../../../shared/AppSnapshot'
import { appStateOf, effectiveOf, followsOf } from './snapshot/rebuild'

/** What every row of My Week reads. */
export interface WeekRowContext {
  /** In force. */
  settings: AppSettings
  /**
   * The mutes that hold at the time given to `rowContext`; a later time needs a new context.
   */
  mutedEventIds: ReadonlySet<string>
  allFollows: FollowsState
  rewards: readonly RewardCampaign[]
  /** By match. */
  clashes: Readonly<Record<string, ClashGroup>>
  /** By match. */
  momentKinds: Readonly<Record<string, readonly FollowMomentKind[]>>
}

/** One snapshot as the person's follows see it: what is live, what comes and what has been. */
export class FollowingSources {
  readonly state: ReturnType<typeof appStateOf>
  readonly follows: ReturnType<typeof followsOf>
  /** As stored. */
  readonly settings: AppSettings
  /** In force. */
  readonly effective: AppSettings
  /** Of every local day and time. */
  readonly timeZone: string
  /** The window's first picture comes before them. */
  readonly hasDetails: boolean
  /**
   * The kinds of artwork that may be drawn, worked out once from the state and the person's
   * setting; `crest` checks against it.
   */
  private readonly artworkKinds: ReadonlySet<ArtworkKind>

  constructor(
    { state, follows, settings }: Pick<AppSnapshot, 'state' | 'follows' | 'settings'>,
    systemTimeZone: string,
  ) {
    this.state = appStateOf(state)
    // Asked of the snapshot's own state, since the rebuilt one is read everywhere below as if its
    // details were there.
    this.hasDetails = state.teamDetails !== undefined
    this.follows = followsOf(follows)
    this.settings = settings
    this.effective = effectiveOf(settings)
    // `systemTimeZone` is passed as a function, to be asked for when the settings don't decide the
    // zone.
    this.timeZone = settingsTimeZone(settings, () => systemTimeZone)
    this.artworkKinds = ArtworkPolicy.kinds(this.state.artworkKinds, settings.showArtwork)
  }

  /** The path of a team's badge, if badges may be drawn now. */
  crest(badge: string | undefined): string | undefined {
    return ArtworkSlot.path(badge, 'teams', this.artworkKinds)
  }

  /** The person follows something, and the service has told nothing of it yet, or is out and hasn't told of it all. */
  get isUnread(): boolean {
    // There are two ways to be unread. While the service is out, a single followed team,
    // competition or player without details is enough, even if `updatedAt` is set: with teams A
    // and B followed and only A told, the answer is true. Otherwise it takes a state in which
    // nothing at all has been read.
    const { updatedAt, knownEvents, teamDetails, competitionDetails, playerDetails, momentEvents } =
      this.state
    const follows = this.follows.all
    if (this.state.isOffline || this.state.referenceError !== undefined) {
      // Having an entry is what counts, whatever is in it. `Object.hasOwn` keeps an id from
      // matching a name that every object inherits.
      const isUntold = (byId: object) => (follow: { id: string }) => !Object.hasOwn(byId, follow.id)
      if (follows.teams.some(isUntold(teamDetails))) return true
      if (follows.competitions.some(isUntold(competitionDetails))) return true
      if (follows.players.some(isUntold(playerDetails))) return true
    }
    const told = [knownEvents, teamDetails, competitionDetails, playerDetails, momentEvents]
    // One entry in any of the five records counts as having read, even before `updatedAt` is set.
    const hasRead = updatedAt !== undefined || told.some((byId) => Object.keys(byId).length > 0)
    // Somebody who follows nothing has nothing to wait for, so this is false for them even before
    // the first reading.
    return !hasRead && !FollowingSections.hasNoFollows(follows)
  }

  /** In the person's order. */
  get servedFavourites(): Sport[] {
    const { servedSports } = this.state
    // A favourite that the service doesn't have is dropped here but stays in the settings.
    return this.settings.favouriteSports.filter((sport) => servedSports.includes(sport))
  }

  /**
   * Reads the shield from the settings as stored, not from those in force. Known events and the
   * copies kept for catching up are joined first, so the list draws on both.
   */
  catchUp(now: number): CatchUpEntry[] {
    const { state, settings, follows } = this
    const matches = CatchUp.events(state.knownEvents, state.catchUpCopies)
    return CatchUp.list(matches, settings.shield, now, follows.all, state.replaysAt(now))
  }

  /**
   * `results` lets the caller say which matches may be offered as results; `board` passes only
   * those of Formula 1.
   */
  sections(results?: readonly Event[]): ReturnType<typeof FollowingSections.make> {
    const { state, settings } = this
    const follows = this.follows.all
    // The loop below adds to this set, so it must belong to this call alone. It ends up with the
    // matches of followed moments and those followed singly.
    const followedEventIds = FollowsState.momentEventIds(follows)
    for (const { id } of follows.events) followedEventIds.add(id)
    return FollowingSections.make({
      liveEvents: state.liveEvents,
      teamDetails: Object.values(state.teamDetails),
      playerDetails: Object.values(state.playerDetails),
      knownEvents: state.knownEvents,
      followedTeamIds: FollowsState.participantIds(follows),
      followedEventIds,
      keep: PlayerFollowFilter.keep(follows, state.playerStatus, settings.pinnedEventIds),
      results,
    })
  }

  /**
   * The one source of the week's matches: `week` and `board` both start here, so a pinned match is
   * treated alike in both.
   */
  weekEvents(now: number): Event[] {
    return MyWeekSection.events(this.state, this.follows.all, this.settings.pinnedEventIds, now)
  }

  /** The whole week, whatever the sport. */
  week(now: number): WeekAgenda {
    return WeekAgenda.make(this.weekEvents(now), now, this.timeZone)
  }

  visibility(match: Event): ScoresVisibility {
    return ScoresVisibility.for(match, this.effective, this.follows.all)
  }

  /**
   * Puts the whole tab together for one moment. The filter is handed on with the unfiltered week,
   * so that the board can narrow what it shows while `rowContext` still sees every match.
   */
  board(now: number, filter?: Sport): FollowingBoard {
    const { state, settings } = this
    const follows = this.follows.all
    // Kept in a variable instead of calling `week`, because the same list also supplies the
    // results below.
    const events = this.weekEvents(now)
    const week = WeekAgenda.make(events, now, this.timeZone)
    // Of the week's matches only those of Formula 1 go in as results, so a followed football
    // league puts no result into Recent this way.
    const { live, recent } = this.sections(events.filter(({ sport }) => sport === 'formula-1'))
    const catchUp = this.catchUp(now)
    // The credits follow what is on view, so the sports are taken from the filtered week.
    const sports = WeekAgenda.sports(WeekAgenda.filtered(week, filter))
    // Sports with something to catch up on are credited whatever the filter: with basketball
    // chosen and a football match to catch up on, football counts too.
    for (const { event } of catchUp) sports.add(event.sport)
    return FollowingBoard.make(
      withoutUndefined({
        isUnread: this.isUnread,
        refollow: FollowingSections.needsRefollow(follows),
        forYou: ForYouBoard.make(follows.teams, settings.favouriteSports, state.servedSports),
        live,
        week,
        filter,
        catchUp,
        // Nothing may move when the recent matches come.
        ...(this.hasDetails && {
          recent,
          players: follows.players,
          moments: follows.moments,
          matches: follows.events,
        }),
        sources: this.credited(sports, live),
      }),
    )
  }

  /** `week` is the board's, which no sport filter narrows: so it hides no clash either. */
  rowContext(week: WeekAgenda, now: number): WeekRowContext {
    const { state, effective, follows } = this
    // The days are joined into one list, so that matches on either side of midnight can still be
    // compared with each other.
    const matches = week.days.flatMap(({ events }) => events)
    const candidates = ClashPlanner.candidates(matches, follows.all, effective.pinnedEventIds)
    // Worked out once for all rows. Clashes are keyed by match, and the matches of one clash share
    // a group: with `a` and `b` clashing, both keys lead to the same object.
    return {
      settings: effective,
      mutedEventIds: AppSettings.activeMutes(effective, now),
      allFollows: follows.all,
      rewards: state.rewards,
      clashes: ShieldControls.clashGroups(candidates, effective.clashPicks, now),
      momentKinds: MyWeekSection.momentKinds(follows.all),
    }
  }

  /**
   * Follows, catch-up entries and served favourites are weighed together; one served favourite is
   * enough to keep the empty state away when the other two are empty.
   */
  showsEmptyState(now: number): boolean {
    return FollowingSections.showsEmptyState(this.follows.all, this.catchUp(now), this.servedFavourites)
  }

  /** Whose data stands on a board with these sports. */
  private credited(sports: ReadonlySet<Sport>, live: readonly Event[]): string[] {
    // The sports settle the first names. The other two come after them, in a fixed order.
    const keys = Attribution.sources([...sports], this.state.footballGeneration)
    // Leaving here also rules out `opendota`, which is only ever named together with `pandascore`.
    if (!FollowingSections.creditsPandaScore(this.follows.all, sports)) return keys
    // `live` comes unfiltered from `sections`. A match with a hidden score shows no numbers to
    // credit, so in spoiler mode this list is empty and `opendota` is left out.
    const shown = live.filter((match) => !ScoresVisibility.hidesScores(this.visibility(match)))
    return [...keys, 'pandascore', ...(LiveStatsText.showsOpenDota(shown) ? ['opendota'] : [])]
  }
}
