import { withoutUndefined } from '../../base/values'
import { IslandContent } from '../../content/IslandContent'
import { type Event, Phase } from '../../model/Event'
import { SportStyle } from '../../model/SportStyle'
import { SeriesFormat } from '../../renderers/SeriesFormat'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { ResultForYou } from '../match/ResultForYou'

type FinishCaption = 'pens' | 'AET' | 'OT' | 'SO'

/** The words of a compact match row. */
export const MatchRow = {
  /** "Arsenal v Chelsea"; on a team's own page only the opponent: "v Chelsea", "at Chelsea". */
  title(match: Event, renderer: SportRenderer, perspective?: string): string {
    const { sport, home, away } = match
    if (perspective !== undefined && home?.id === perspective) return `v ${renderer.displayName(away)}`
    if (perspective !== undefined && away?.id === perspective) {
      const isNeutral = sport === 'esports' || sport === 'tennis'
      return `${isNeutral ? 'v' : 'at'} ${renderer.displayName(home)}`
    }
    return renderer.fixtureText(match)
  },

  /** "Premier League, matchweek 9" */
  subtitle: (match: Event): string =>
    [IslandContent.competitionLine(match), SeriesFormat.long(match)].filter(Boolean).join(', '),

  typedSubtitle: (match: Event, renderer: SportRenderer): string =>
    [...new Set([renderer.typeName(match.title), MatchRow.subtitle(match)])].filter(Boolean).join(', '),

  liveClock: (
    match: Event,
    renderer: SportRenderer,
    timeZone: string,
    now: number,
    hidesResults: boolean,
  ): { text: string; isRunning: boolean } =>
    IslandContent.clock(match, renderer, timeZone, now, hidesResults),

  /** Before the start there is none, and while it runs none of a match that only reports its result. */
  shownScore(match: Event, renderer: SportRenderer, hidesResults: boolean): string | undefined {
    const { phase } = match.status
    const hasScore = phase === 'finished' || (Phase.isInPlay(phase) && !match.resultOnly)
    return hasScore && !hidesResults ? renderer.rowScoreText(match) : undefined
  },

  finishedExtras: (
    match: Event,
    followedTeamIds: ReadonlySet<string>,
    hidesResults: boolean,
  ): { outcome?: ResultForYou; caption?: FinishCaption } =>
    hidesResults
      ? {}
      : withoutUndefined({
          outcome: ResultForYou.make(match, followedTeamIds),
          caption: MatchRow.finishCaption(match),
        }),

  /** How a finished match went past its regular time. */
  finishCaption({ sport, status }: Event): FinishCaption | undefined {
    if (status.phase !== 'finished') return undefined
    if (status.detail === 'Penalties') return 'pens'
    if (status.detail === 'AET') return 'AET'
    const isOvertime = status.detail === 'OT' || status.detail === 'SO'
    return isOvertime && SportStyle.of(sport).isPeriodSport ? (status.detail as 'OT' | 'SO') : undefined
  },
}
