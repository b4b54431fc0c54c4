/*
 * Puts the live numbers of esports and football matches into words, once for the eye and once for
 * a screen reader. The esports lines start from the first live game that has numbers, word its
 * kills, gold lead and minute separately and join the ones that are known. Football reads its
 * numbers straight from the stats it is given. Where nothing is known the line functions return
 * undefined instead of an empty text, so a caller can test the result directly.
 */
import type { Event } from '../model/Event'
import { type Side, sides } from '../model/Incident'
import { LiveStats } from '../model/LiveStats'
import { Segment } from '../model/Segment'
import { BadgeCode } from '../renderers/BadgeCode'
import { displayName } from '../renderers/commonAnswers'
import type { SportRenderer } from '../renderers/SportRenderer'
import { RenderText } from '../text/RenderText'
import { footballGlance, footballRows } from './footballStats'
import { counted, oneDecimal, type Pair, pair, whole } from './statNumbers'

/** The game of a series that is being played, with its numbers. */
export interface LiveGame {
  segment: Segment
  stats: LiveStats
}

/** A line under a side's name in the score bar. */
export interface KeyLine {
  text: string
  spoken: string
  isEmphasised: boolean
}

/** Live numbers in words. Parts are joined by commas: callers set their own parts apart by " · ". */
export const LiveStatsText = {
  // A live segment without numbers is passed over and the search goes on, so a result always has
  // stats to read.
  liveGame(match: Event): LiveGame | undefined {
    for (const segment of match.segments) {
      const stats = segment.status === 'live' ? Segment.liveStats(segment) : undefined
      if (stats) return { segment, stats }
    }
    return undefined
  },

  /** "72–35" */
  kills(segment: Segment): string | undefined {
    const counts = LiveStatsText.killCounts(segment)
    return counts && RenderText.score(counts)
  },

  // The segment's status is not asked here, so callers that want only the game in play must go
  // through liveGame first.
  killCounts: (segment: Segment): Pair | undefined => pair(Segment.liveStats(segment), 'kills'),

  /** "+32.5k gold" for a side that leads. */
  netWorth(lead: number | undefined): string | undefined {
    // Zero and negative leads give nothing, so only a side that is ahead gets a text. For example,
    // 32500 gives "+32.5k gold" and 850 gives "+850 gold".
    const gold = whole(lead)
    return gold !== undefined && gold > 0 ? `+${goldAmount(gold, 'k')} gold` : undefined
  },

  // Adds no sign and does not refuse a negative lead: netWorthLeader calls it only after netWorth
  // has accepted the number.
  spokenNetWorth: (lead: number): string => `${goldAmount(whole(lead) ?? 0, ' thousand')} gold`,

  minute(clockSeconds: number | undefined): string | undefined {
    return clockSeconds === undefined ? undefined : `${minutes(clockSeconds)} min`
  },

  /** "Game 2, 72–35 kills, NAVI +32.5k gold, 71 min" */
  esportsLine(match: Event, renderer: SportRenderer): string | undefined {
    const game = LiveStatsText.liveGame(match)
    if (!game) return undefined
    const kills = LiveStatsText.kills(game.segment)
    const ahead = netWorthLeader(match, game)
    return gameLine(game, [
      kills && `${kills} kills`,
      ahead && `${BadgeCode.make(match[ahead.side], renderer)} ${ahead.text}`,
      LiveStatsText.minute(game.stats.clockSeconds),
    ])
  },

  /** The same line for a screen reader. */
  esportsSpoken(match: Event): string | undefined {
    const game = LiveStatsText.liveGame(match)
    if (!game) return undefined
    const kills = LiveStatsText.killCounts(game.segment)
    const { clockSeconds } = game.stats
    // The clock is compared with undefined because 0 seconds is a valid time and reads as 0
    // minutes.
    return gameLine(game, [
      kills && spokenKills(match, 'home', kills),
      kills && spokenKills(match, 'away', kills),
      netWorthLeader(match, game)?.spoken,
      clockSeconds === undefined ? undefined : counted(minutes(clockSeconds), 'minute'),
    ])
  },

  // Both lists are always present, if empty. Kills come first under each side, then the gold under
  // the leader alone, so the leader can have two lines and the other side one.
  islandLines(match: Event): Record<Side, KeyLine[]> {
    const lines: Record<Side, KeyLine[]> = { home: [], away: [] }
    const game = LiveStatsText.liveGame(match)
    if (!game) return lines
    const kills = LiveStatsText.killCounts(game.segment)
    if (kills) {
      for (const side of sides) {
        const text = counted(kills[side], 'kill')
        lines[side].push({ text, spoken: spokenKills(match, side, kills), isEmphasised: true })
      }
    }
    const ahead = netWorthLeader(match, game)
    if (ahead) lines[ahead.side].push({ text: ahead.text, spoken: ahead.spoken, isEmphasised: false })
    return lines
  },

  /** "Possession 58–42, on target 5–2" */
  footballLine(stats: LiveStats): string | undefined {
    // Only the first label keeps its capital, as the parts read as one phrase.
    const parts = footballGlance(stats).map(
      ({ label, numbers }, index) =>
        `${index === 0 ? label : label.toLowerCase()} ${RenderText.score(numbers)}`,
    )
    return parts.join(', ') || undefined
  },

  footballSpoken(stats: LiveStats): string | undefined {
    // The unit follows the number directly, so it has to bring its own leading space, as in "58 to
    // 42 percent".
    const parts = footballGlance(stats).map(
      ({ spoken, unit, numbers }) => `${spoken} ${numbers.home} to ${numbers.away}${unit}`,
    )
    return parts.join(', ') || undefined
  },

  footballRows,

  // Finished games count too, which keeps this true between the games of a series.
  hasKills: (match: Event): boolean =>
    match.segments.some((segment) => LiveStatsText.killCounts(segment) !== undefined),

  showsOpenDota: (matches: readonly Event[]): boolean =>
    matches.some(({ segments }) =>
      segments.some((segment) => Segment.liveStats(segment)?.source === 'opendota'),
    ),
}

/** Each side may carry a lead of its own; the home side is asked first. */
function netWorthLeader(
  match: Event,
  { stats }: LiveGame,
): { side: Side; text: string; spoken: string } | undefined {
  const line = LiveStats.line(stats, 'netWorthLead')
  for (const side of sides) {
    const lead = line?.[side]
    const text = LiveStatsText.netWorth(lead)
    // A lead that netWorth refuses sends the search on to the other side. If both sides carried a
    // positive lead, home would be returned.
    if (lead === undefined || text === undefined) continue
    const spoken = `${displayName(match[side])} ahead by ${LiveStatsText.spokenNetWorth(lead)}`
    return { side, text, spoken }
  }
  return undefined
}

function gameLine({ segment }: LiveGame, parts: (string | undefined)[]): string | undefined {
  const known = parts.filter((part) => part !== undefined)
  // Without any number there is no line at all, so a bare "Game 2" is never returned.
  if (known.length === 0) return undefined
  return [segment.label || `Game ${segment.index}`, ...known].join(', ')
}

function spokenKills(match: Event, side: Side, kills: Pair): string {
  return `${displayName(match[side])} ${counted(kills[side], 'kill')}`
}

function goldAmount(gold: number, thousands: string): string {
  // Below 1000 the number stands alone and the suffix is dropped. The suffix brings its own space
  // where one is wanted: "k" has none, " thousand" does.
  return gold < 1000 ? `${gold}` : `${oneDecimal(gold / 1000)}${thousands}`
}

function minutes(clockSeconds: number): number {
  // A negative clock counts as 0, and a started minute is not counted: 599 seconds give 9.
  return Math.floor(Math.max(0, clockSeconds) / 60)
}
