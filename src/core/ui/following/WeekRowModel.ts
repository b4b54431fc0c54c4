/*
 * Turns a match and the person's context into a plain row of words and flags for the week list.
 * The make method gathers everything up front: texts from the renderer, the score through
 * MatchRow, the time status through WeekTimeStatus. The other methods read only the finished row,
 * so they need neither the match nor the clock again. The row is a snapshot: its status, delay and
 * rewards hold for the `now` it was made with, and a later moment needs a new row.
 */
import { withoutUndefined } from '../../base/values'
import { WeekAgenda } from '../../calendar/WeekAgenda'
import { IslandContent } from '../../content/IslandContent'
import { notBeforeText } from '../../content/notBeforeText'
import { allFollowMomentKind, FollowMomentKind } from '../../follows/FollowedMoment'
import type { Event } from '../../model/Event'
import { RewardCampaign } from '../../model/RewardCampaign'
import type { Sport } from '../../model/Sport'
import { StakesTag } from '../../model/StakesTag'
import { SeriesFormat } from '../../renderers/SeriesFormat'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { ShieldCopy } from '../../shield/ShieldCopy'
import { RenderText } from '../../text/RenderText'
import type { ClockStyle } from '../../time/ClockStyle'
import { MatchRow } from './MatchRow'
import { WeekTimeStatus } from './WeekTimeStatus'

/** One match as a row of the Following tab reads it. */
export interface WeekRowModel {
  /** "Arsenal v Chelsea" */
  fixture: string
  /** "Premier League, matchweek 8" */
  detail: string
  /** "19:00" or "Not before 2:00 PM"; absent for an untimed match. */
  time?: string
  /**
   * Absent before the start, when results are not to show, and while a match that only reports its
   * result still runs.
   */
  score?: string
  status?: WeekTimeStatus
  muted: boolean
  /** Watching it earns a reward. */
  rewards: boolean
  typeName: string
  /**
   * In the caller's order; stakesChip does the ranking.
   */
  stakes: readonly StakesTag[]
  /**
   * Taken from the context as it is. WeekRowItem shows it only while the match is scheduled.
   */
  clash: boolean
  /** The results shield covers it. */
  shielded: boolean
  moments: readonly FollowMomentKind[]
}

interface Context {
  now: number
  timeZone: string
  clock: ClockStyle
  /**
   * False leaves the score out of the row but doesn't set `shielded`, which alone decides whether
   * "Hidden" may appear. A caller that hides a result passes both.
   */
  showsResults: boolean
  mutedSports?: ReadonlySet<Sport>
  mutedEventIds?: ReadonlySet<string>
  campaigns?: readonly RewardCampaign[]
  stakes?: readonly StakesTag[]
  clash?: boolean
  shielded?: boolean
  moments?: readonly FollowMomentKind[]
}

export const WeekRowModel = {
  make(match: Event, renderer: SportRenderer, context: Context): WeekRowModel {
    const { now, timeZone, clock, mutedSports, mutedEventIds, campaigns = [] } = context
    return withoutUndefined({
      fixture: renderer.fixtureText(match),
      detail: [IslandContent.competitionLine(match), SeriesFormat.short(match)].filter(Boolean).join(', '),
      time: notBeforeText(match) ?? startText(match, timeZone, clock),
      score: MatchRow.shownScore(match, renderer, !context.showsResults),
      status: WeekTimeStatus.make(match, renderer, now, timeZone, clock),
      muted: Boolean(mutedSports?.has(match.sport) || mutedEventIds?.has(match.id)),
      rewards: campaigns.some((campaign) => RewardCampaign.covers(campaign, match) && now < campaign.endsAt),
      typeName: renderer.typeName(match.title),
      stakes: [...(context.stakes ?? [])],
      clash: context.clash ?? false,
      shielded: context.shielded ?? false,
      moments: [...(context.moments ?? [])],
    })
  },

  notBeforeText,

  /** The weightiest of what is at stake. */
  stakesChip({ stakes }: Pick<WeekRowModel, 'stakes'>): string | undefined {
    // Sorts a copy, because the row's stakes are readonly and shared with momentChips. Without
    // stakes `first` is undefined, and so is the chip.
    const [first] = stakes.toSorted(StakesTag.compare)
    return first && StakesTag.title(first)
  },

  /** Without one that only repeats the stakes chip. */
  momentChips: (row: Pick<WeekRowModel, 'stakes' | 'moments'>): string[] =>
    allFollowMomentKind
      .filter((kind) => row.moments.includes(kind))
      .map(FollowMomentKind.chip)
      .filter((chip) => chip !== WeekRowModel.stakesChip(row)),

  /** Whether the row says "Hidden". Before the start there is nothing to hide. */
  hidesResult: ({ shielded, status }: Pick<WeekRowModel, 'shielded' | 'status'>): boolean =>
    shielded && (status?.kind === 'live' || status?.kind === 'finished'),

  // The shield goes before the score, so a shielded live row says "Hidden" even if it was made
  // with a score.
  trailingText: (row: WeekRowModel): string | undefined =>
    WeekRowModel.hidesResult(row) ? ShieldCopy.hidden : row.score,

  /** "Football, Premier League, matchweek 8" */
  detailLine: ({ typeName, detail }: Pick<WeekRowModel, 'typeName' | 'detail'>): string =>
    [...new Set([typeName, detail])].filter(Boolean).join(', '),
}

/**
 * Reached only when notBeforeText gives nothing. Undefined for an untimed match keeps a
 * placeholder hour from being shown as a real start.
 */
function startText(match: Event, timeZone: string, clock: ClockStyle): string | undefined {
  if (WeekAgenda.isUntimed(match)) return undefined
  return RenderText.clockTime(match.startTime, match.startTime, timeZone, clock)
}
