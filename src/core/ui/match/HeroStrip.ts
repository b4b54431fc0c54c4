import { WeekAgenda } from '../../calendar/WeekAgenda'
import { IslandContent } from '../../content/IslandContent'
import type { MatchSource } from '../../content/matchParts'
import { Event } from '../../model/Event'
import { StakesTag } from '../../model/StakesTag'
import { AliasMatch } from '../../nicknames/AliasMatch'
import { SeriesFormat } from '../../renderers/SeriesFormat'
import { RenderText } from '../../text/RenderText'

/** The top of a match page: the score bar's content of the match, and a line under it. */
export interface HeroStrip {
  content: IslandContent
  /** "Football, Premier League, matchweek 8, Derby" */
  caption: string
}

export const HeroStrip = {
  make(
    source: MatchSource & {
      timeZone: string
      hidesScores?: boolean
      stakes?: readonly StakesTag[]
    },
  ): HeroStrip {
    const { event, renderer, timeZone, now, stakes = [] } = source
    const { startTime } = event
    const content = IslandContent.make(source)
    const competition =
      event.sport === 'formula-1' ? content.competitionLine : IslandContent.competitionLine(event)
    const parts = [content.typeName, competition, stakesTitle(stakes, competition), SeriesFormat.long(event)]

    // The plate has room for the time alone, so another day is told below it, and any day of a match without a time.
    const isPlain = renderer.isPlainKickOff(event, now)
    const time = RenderText.clockTime(startTime, startTime, timeZone)
    const isToday = RenderText.clockTime(startTime, now, timeZone) === time
    const isUntimed = event.status.phase === 'scheduled' && !Event.hasConfirmedStartTime(event)
    if (isUntimed || (isPlain && !isToday)) parts.push(WeekAgenda.dayText(event, timeZone))

    return {
      content: {
        ...content,
        ...(isPlain && { clockText: time }),
        // A crest stands for the code once the score needs the room.
        ...(content.homeCrest && content.homeScore !== undefined && { homeCode: '' }),
        ...(content.awayCrest && content.awayScore !== undefined && { awayCode: '' }),
      },
      caption: parts.filter(Boolean).join(', '),
    }
  },
}

/** The weightiest tag, unless the competition's own words say it already. */
function stakesTitle(stakes: readonly StakesTag[], competition: string): string | undefined {
  const [first] = stakes.toSorted(StakesTag.compare)
  const title = first && StakesTag.title(first)
  return title && AliasMatch.fold(competition).includes(AliasMatch.fold(title)) ? undefined : title
}
