import { lookUp } from '../../../../core/base/lookUp'
import { withoutUndefined } from '../../../../core/base/values'
import { IslandContent } from '../../../../core/content/IslandContent'
import { PlayerCaption } from '../../../../core/content/PlayerCaption'
import { type Event, Phase } from '../../../../core/model/Event'
import { ReminderRule } from '../../../../core/model/ReminderRule'
import type { CatchUpEntry } from '../../../../core/shield/CatchUp'
import { ScoresVisibility } from '../../../../core/shield/ScoresVisibility'
import { ShieldControls } from '../../../../core/shield/ShieldControls'
import { missesASide } from '../../../../core/snapshot/ChangeWatchEntry'
import type { ClockStyle } from '../../../../core/time/ClockStyle'
import { MatchReminderState } from '../../../../core/ui/alerts/MatchReminderState'
import { CatchUpRowModel } from '../../../../core/ui/following/CatchUpRowModel'
import { MatchListRowModel, type RowState } from '../../../../core/ui/following/MatchListRowModel'
import { MatchRow } from '../../../../core/ui/following/MatchRow'
import type { WeekRowPlace } from '../../../../core/ui/following/WeekLeague'
import { WeekRowItem } from '../../../../core/ui/following/WeekRowItem'
import { WeekRowModel } from '../../../../core/ui/following/WeekRowModel'
import type { ResultForYou } from '../../../../core/ui/match/ResultForYou'
import type { RowMatch } from '../../components/rows/MatchRowProps'
import type { FollowingSources, WeekRowContext } from '../FollowingSources'
import { blockColours, rowTeam } from '../plates/sideColours'

/** What every row of one drawing reads. */
export interface RowEnvironment {
  sources: FollowingSources
  now: number
  clock: ClockStyle
  /** The service's address. */
  base: string
}

/** What the rows of My Week read besides. */
export interface WeekEnvironment extends RowEnvironment {
  context: WeekRowContext
}

export interface RowProps extends RowMatch {
  /** The row in one sentence. */
  spoken: string
  /** In the order of display. */
  chips: readonly string[]
  /** Until the match starts. My Week draws a menu in its place. */
  bell?: RowBellProps
  /** Offers "Mark as watched". */
  marksWatched?: boolean
  /** The Twitch page of the recording. */
  replay?: string
}

interface RowBellProps {
  state: MatchReminderState['bell']
  summary: string
  /** What one click would write; without it the match's own rule goes. */
  next?: ReminderRule
}

/** What all rows have in common. */
export function rowProps(
  match: Event,
  row: WeekRowModel,
  showsResults: boolean,
  detail: string,
  { sources, now, base }: RowEnvironment,
): RowProps {
  const renderer = sources.state.registry.renderer(match.sport)
  const running = IslandContent.clock(match, renderer, sources.timeZone, now, !showsResults)
  const model = MatchListRowModel.make(match, renderer, row, running, showsResults)
  const { home, away, title, spoken, hidden, outcome } = model
  const colours = blockColours(match)
  const state = stateOf(model.state)
  const hasScore = home?.score !== undefined && away?.score !== undefined
  return {
    // A session without sides shows its title where the home side stands.
    home: rowTeam(home?.name ?? title, colours.home, sources.crest(home?.crest), base),
    away: rowTeam(away?.name ?? '', colours.away, sources.crest(away?.crest), base),
    competition: detail,
    ...(outcome !== undefined && { caption: outcome }),
    ...state,
    ...(hasScore && { score: { home: home.score!, away: away.score! } }),
    ...(state.state !== 'scheduled' && (hidden !== undefined || !showsResults) && { scoresHidden: true }),
    spoken,
    chips: [],
  }
}

/** A row of My Week, with its tags and, until the match starts, its bell. */
export function weekRow(match: Event, place: WeekRowPlace, environment: WeekEnvironment): RowProps {
  const { sources, now, clock, context } = environment
  const { settings, mutedEventIds, allFollows, rewards, clashes, momentKinds } = context
  const { showsResults } = ScoresVisibility.for(match, settings, allFollows)
  const row = WeekRowModel.make(match, sources.state.registry.renderer(match.sport), {
    now,
    timeZone: sources.timeZone,
    clock,
    showsResults,
    mutedSports: settings.mutedSports,
    mutedEventIds,
    campaigns: rewards,
    stakes: match.stakes ?? [],
    clash: lookUp(clashes, match.id) !== undefined,
    shielded: ShieldControls.shielded(match, settings, allFollows),
    moments: lookUp(momentKinds, match.id) ?? [],
  })
  return {
    ...rowProps(match, row, showsResults, place.detail ?? '', environment),
    chips: WeekRowItem.tags(row, match, place.heading),
    ...(match.status.phase === 'scheduled' && { bell: bellOf(match, environment) }),
  }
}

/** The rule that one click on a match's bell would write. */
export function toggled(state: MatchReminderState, { settings }: WeekRowContext): ReminderRule | undefined {
  const reminds = (rule: ReminderRule) => ReminderRule.effectiveLeads(rule).length > 0
  if (state.bell === 'on') return ReminderRule.off
  if (state.rule && reminds(state.inherited)) return undefined
  return reminds(settings.defaultReminderRule) ? settings.defaultReminderRule : ReminderRule.standard
}

/** A match that is over, with its outcome for one of these sides: the followed ones, unless the page has its own. */
export function recentRow(match: Event, environment: RowEnvironment, sideIds?: readonly string[]): RowProps {
  const { sources, now, clock } = environment
  const { state, follows, timeZone } = sources
  // Only a bye has a winner and no opponent. Else one that isn't named is held back for a hidden result, and so is the
  // score.
  const isHeldBack =
    missesASide(match) && !Phase.isPreMatch(match.status.phase) && match.winnerSide === undefined
  const showsResults = sources.visibility(match).showsResults && !isHeldBack
  const renderer = state.registry.renderer(match.sport)
  const row = WeekRowModel.make(match, renderer, { now, timeZone, clock, showsResults })
  const players = ScoresVisibility.showsDetail(match, !showsResults)
    ? PlayerCaption.line(match, follows.all.players, state.playerStatus)
    : undefined
  const ownIds = new Set(sideIds ?? follows.all.teams.map(({ id }) => id))
  const { outcome } = MatchRow.finishedExtras(match, ownIds, !showsResults)
  const props = rowProps(match, row, showsResults, row.detail, environment)
  return {
    ...props,
    ...(players !== undefined && { caption: [props.caption, players].filter(Boolean).join(' · ') }),
    chips: outcome ? [outcomeChips[outcome]] : [],
  }
}

/** A match that the person means to watch, or has watched by now. */
export function catchUpRow(entry: CatchUpEntry, environment: RowEnvironment): RowProps {
  const { sources, now, clock } = environment
  const { state, effective, follows, timeZone } = sources
  const { event } = entry
  const renderer = state.registry.renderer(event.sport)
  const model = CatchUpRowModel.make(entry, renderer, effective, follows.all, now, timeZone, clock)
  const { row, marksWatched, replay } = model
  const showsResults = sources.visibility(event).showsResults && !marksWatched
  return withoutUndefined({
    ...rowProps(event, row, showsResults, row.detail, environment),
    marksWatched,
    replay,
  })
}

const outcomeChips: Record<ResultForYou, string> = { win: 'W', draw: 'D', loss: 'L' }

function stateOf({ kind, text }: RowState): Pick<RowMatch, 'time' | 'note' | 'clock'> & {
  state: NonNullable<RowMatch['state']>
} {
  switch (kind) {
    case 'upcoming':
      return { state: 'scheduled', time: text }
    case 'note':
      return { state: 'scheduled', note: text }
    case 'live':
      return { state: 'live', clock: text }
    case 'paused':
      return { state: 'break', clock: text }
    case 'ended':
      return { state: 'finished', note: text }
  }
}

function bellOf(match: Event, { sources, context, now }: WeekEnvironment): RowBellProps {
  const { settings, allFollows } = context
  const state = MatchReminderState.make(match, settings, allFollows, sources.state.playerStatus, now)
  const next = toggled(state, context)
  return { state: state.bell, summary: state.summary, ...(next && { next }) }
}
