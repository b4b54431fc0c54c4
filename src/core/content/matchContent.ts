/*
 * Builds the record that the score bar shows for a match, from a live event or from the context a
 * scene has kept. `make` gathers everything through `detailed`, and where scores are hidden it
 * strips the result with `withoutScores` and asks for the clock anew. `sceneBar` does the same
 * stripping on a content that is already built. Whatever is newly put together goes through
 * `fitted` last, after the stripping, so the layout is worked out from the texts that remain.
 */
import { Event, Phase } from '../model/Event'
import type { Side } from '../model/Incident'
import type { Sport } from '../model/Sport'
import type { MomentContext } from '../moments/MomentContext'
import { BaseballRenderer } from '../renderers/BaseballRenderer'
import { CricketRenderer } from '../renderers/CricketRenderer'
import { CricketScore } from '../renderers/CricketScore'
import { hasBegun, lacksScore } from '../renderers/commonAnswers'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { PeriodText } from '../renderers/PeriodText'
import { SportMark } from '../renderers/SportMark'
import { ScoresVisibility } from '../shield/ScoresVisibility'
import { RenderText } from '../text/RenderText'
import { MatchColours } from '../theme/MatchColours'
import { fromFields } from './fromFields'
import type { IslandContent } from './IslandContent'
import { clock } from './islandClock'
import { fitted } from './islandLayout'
import { emptyScore } from './islandWords'
import { LiveStatsText } from './LiveStatsText'
import { type MatchSource, matchParts } from './matchParts'
import { PeriodStrip } from './PeriodStrip'
import { SeriesPips } from './SeriesPips'
import { sideLines } from './sideLines'

/** The content of a match in any phase. Hidden scores leave who plays, and the state in words. */
export function make(
  source: MatchSource & { timeZone: string; playerLine?: string; hidesScores?: boolean },
): IslandContent {
  const { event, renderer, timeZone, now, hidesScores = false } = source
  if (ScoresVisibility.showsDetail(event, hidesScores)) return fitted(detailed(source))

  // The clock is asked again with its last argument set, because the text inside the detailed
  // content was made without it and is replaced below.
  const tail = clock(event, renderer, timeZone, now, true)
  // The period and the player's line are taken out here and not in `withoutScores`, so `sceneBar`
  // leaves both standing.
  const { periodText, playerLine, ...content } = withoutScores(detailed(source))
  return fitted({ ...content, clockText: tail.text, clockIsRunning: tail.isRunning })
}

/** The bar above a scene whose match has left the feed. */
export function makeFromContext(source: {
  context: MomentContext
  eventId: string
  sport: Sport
  title?: string
}): IslandContent {
  const { eventId, sport, title } = source
  const { score, minuteText, periodLabel, ...context } = source.context
  // One known side is enough for a score: home 2 with no away figure puts 2 and 0 on the blocks,
  // while `scoreAway` stays undefined.
  const hasScore = score.home !== undefined || score.away !== undefined
  return fitted(
    fromFields({
      eventId,
      sport,
      homeCode: context.homeCode,
      awayCode: context.awayCode,
      homeName: context.homeName,
      awayName: context.awayName,
      competitionLine: context.competitionLine,
      homeScore: hasScore ? `${score.home ?? 0}` : undefined,
      awayScore: hasScore ? `${score.away ?? 0}` : undefined,
      clockText: minuteText ?? periodLabel ?? '',
      clockIsRunning: false,
      isLive: false,
      isFinished: false,
      periodText: PeriodText.long(periodLabel),
      homeLines: [],
      awayLines: [],
      score: hasScore ? RenderText.score(score) : emptyScore(sport),
      scoreHome: score.home,
      scoreAway: score.away,
      pips: [],
      title: title || undefined,
      typeName: SportMark.typeName(sport, title),
    }),
  )
}

/** The bar above a running scene: while the scene may not tell the score, the bar doesn't either. */
export function sceneBar(content: IslandContent, spoilerSafe: boolean): IslandContent {
  // No event is at hand here, so the clock text stays as it was built. Without the need to hide,
  // the same object goes back untouched.
  return spoilerSafe ? fitted(withoutScores(content)) : content
}

function detailed(source: MatchSource & { timeZone: string; playerLine?: string }): IslandContent {
  const { event, renderer, colours, timeZone, now, playerLine } = source
  const { sport, status, score, segments, resultOnly } = event
  const tail = clock(event, renderer, timeZone, now)
  const resultSide = resultOnly && status.phase === 'finished' ? event.winnerSide : undefined
  // A match known by its result alone never falls back to digits: an away win puts L and W on the
  // blocks, and before the finish they stay empty.
  const blocks = resultOnly ? resultSide && resultLetters[resultSide] : blockDigits(event)
  const game = LiveStatsText.liveGame(event)
  const kills = game && LiveStatsText.killCounts(game.segment)
  const seconds = game?.stats.clockSeconds
  const keyLines = LiveStatsText.islandLines(event)
  // A player's line takes the place of the statistics, so these aren't even worked out beside one.
  const stats = playerLine === undefined ? statsLine(event) : undefined

  // `matchParts` comes last, so its members win over any of the same name. `reservesKills` looks
  // through all segments and not just the live one, so the room for kills is kept between games.
  // `liveMinute` rounds down and never falls below zero: 4290 seconds give 71, and -30 give 0.
  return fromFields({
    homeScore: blocks?.home,
    awayScore: blocks?.away,
    resultSide,
    clockText: tail.text,
    clockIsRunning: tail.isRunning,
    isLive: Phase.isInPlay(status.phase),
    isFinished: status.phase === 'finished',
    periodText: PeriodText.long(status.periodLabel),
    homeLines: sideLines(event, 'home'),
    awayLines: sideLines(event, 'away'),
    score: resultOnly ? 'vs' : renderer.rowScoreText(event),
    scoreHome: resultOnly ? undefined : score.home,
    scoreAway: resultOnly ? undefined : score.away,
    pips:
      sport === 'esports' ? SeriesPips.model(event, renderer, MatchColours.pipColours(colours), true) : [],
    playerLine,
    homeKeyLines: keyLines.home,
    awayKeyLines: keyLines.away,
    gameMinuteText: LiveStatsText.minute(seconds),
    statsLine: stats?.text,
    statsSpoken: stats?.spoken,
    periodStrip: PeriodStrip.make(event),
    homeKills: kills?.home,
    awayKills: kills?.away,
    reservesKills: segments.some((segment) => LiveStatsText.killCounts(segment) !== undefined),
    liveMinute: seconds === undefined ? undefined : Math.floor(Math.max(0, seconds) / 60),
    servingSide: sport === 'tennis' && status.phase === 'live' ? event.serving : undefined,
    // Spread before so many members, it makes the record a hundred times slower to build.
    ...matchParts(source),
  })
}

/** Names the match and says nothing of how it stands. */
function withoutScores(content: IslandContent): IslandContent {
  // Works on a copy, since the caller may still show the full content. Lists are emptied and the
  // score gets its neutral text, while the members named in `scoreMembers` are removed altogether.
  const bare: IslandContent = {
    ...content,
    homeLines: [],
    awayLines: [],
    pips: [],
    homeKeyLines: [],
    awayKeyLines: [],
    reservesKills: false,
    score: emptyScore(content.sport),
  }
  for (const member of scoreMembers) delete bare[member]
  return bare
}

/**
 * A new member that gives away the result has to be added here or emptied in `withoutScores`, or
 * it stays visible when scores are hidden.
 */
const scoreMembers = [
  'homeScore',
  'awayScore',
  'resultSide',
  'servingSide',
  'scoreHome',
  'scoreAway',
  'gameMinuteText',
  'statsLine',
  'statsSpoken',
  'periodStrip',
  'homeKills',
  'awayKills',
  'liveMinute',
] as const

const resultLetters = {
  home: { home: 'W', away: 'L' },
  away: { home: 'L', away: 'W' },
  draw: { home: 'D', away: 'D' },
}

/** The figure of each side; nothing for a match without any. */
export function blockDigits(event: Event): Record<Side, string> | undefined {
  const { sport, score } = event
  if (!hasBegun(event) || sport === 'formula-1') return undefined
  if (sport === 'cricket') {
    // A side yet to bat gets a dash and not a zero; `leftText` tells by that dash which code
    // stands alone.
    const innings = (side: Side) => CricketScore.latest(event, side) ?? RenderText.dash
    return { home: innings('home'), away: innings('away') }
  }
  // The check comes before the zeros are filled in, or a match without a score would read 0–0.
  return lacksScore(event) ? undefined : { home: `${score.home ?? 0}`, away: `${score.away ?? 0}` }
}

/** The line under the caption, with what a screen reader says for it. */
function statsLine(event: Event): { text: string; spoken: string } | undefined {
  const report = event.sport === 'cricket' ? CricketRenderer.reportLine(event) : undefined
  if (report) return { text: report, spoken: report }
  // Cricket without a report also goes this way and ends with no line, as `sportLine` has none for
  // it.
  if (event.sport !== 'football') return sportLine(event)
  const stats = Event.liveStats(event)
  return stats && spokenLine(LiveStatsText.footballLine(stats), LiveStatsText.footballSpoken(stats))
}

/** Baseball's hits and errors, a finished session's podium. */
export function sportLine(event: Event): { text: string; spoken: string } | undefined {
  if (event.sport === 'baseball' && hasBegun(event)) {
    return spokenLine(BaseballRenderer.hitsErrorsLine(event), BaseballRenderer.hitsErrorsSpoken(event))
  }
  if (event.sport !== 'formula-1' || event.status.phase !== 'finished') return undefined
  const podium = Formula1Renderer.podium(event, false)
  return spokenLine(podium, podium?.replaceAll(' · ', ', '))
}

/**
 * Both forms or neither, so no line is shown that a screen reader has no words for.
 */
function spokenLine(text?: string, spoken?: string): { text: string; spoken: string } | undefined {
  return text === undefined || spoken === undefined ? undefined : { text, spoken }
}
