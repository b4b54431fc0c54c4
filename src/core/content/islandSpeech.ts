/*
 * Puts the score bar into one sentence for a screen reader, its parts joined by commas. The
 * sentence is made from the texts the bar already shows, so each helper takes a short text apart
 * and returns undefined when it doesn't know the form. The caller then tries the next wording and
 * in the end speaks the text unchanged. A new form therefore needs a strict match, or it would
 * catch texts meant for a later helper.
 */
import { lookUp } from '../base/lookUp'
import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'
import { BaseballRenderer } from '../renderers/BaseballRenderer'
import { CricketScore } from '../renderers/CricketScore'
import { PeriodText } from '../renderers/PeriodText'
import { RenderText } from '../text/RenderText'
import type { IslandContent } from './IslandContent'
import { counted } from './statNumbers'

// The score bar in words, for screen readers.

/** "Football, Arsenal 2, Chelsea 1, 63 minutes" */
export function accessibilityLabel(content: IslandContent): string {
  const { sport, clockText, servingSide, homeName, awayName } = content
  const server = servingSide && `${servingSide === 'home' ? homeName : awayName} serving`
  return listed(matchLabel(content), spokenClock(clockText, isCountdown(content), sport), server)
}

/** The same with the live numbers, which only the bar itself draws. */
export function barAccessibilityLabel(content: IslandContent): string {
  const { homeName, awayName, homeKills, awayKills, liveMinute } = content
  // Both sides must be known, or neither is spoken. Zero kills count as known.
  const kills =
    homeKills !== undefined && awayKills !== undefined
      ? [`${homeName} ${counted(homeKills, 'kill')}`, `${awayName} ${counted(awayKills, 'kill')}`]
      : []
  const minutes = liveMinute === undefined ? undefined : counted(liveMinute, 'minute')
  return listed(accessibilityLabel(content), ...kills, minutes)
}

/** "Arsenal 2, Chelsea 1", or "Arsenal v Chelsea" without a score. */
function plainMatchLabel({ homeName, awayName, homeScore, awayScore, sport }: IslandContent): string {
  // One missing score is enough to leave out both.
  if (homeScore === undefined || awayScore === undefined) return `${homeName} v ${awayName}`
  const spoken = (text: string) => (sport === 'cricket' ? CricketScore.spoken(text) : text)
  return `${homeName} ${spoken(homeScore)}, ${awayName} ${spoken(awayScore)}`
}

/** The tail in words; what needs none stays as it is. */
export function spokenClock(text: string, isCountdown: boolean, sport: Sport): string {
  // The order matters. A countdown goes first, and whole phrases such as "HT" come before the
  // wordings by sport. Cricket ends here with its own wording, so its text isn't tried as minutes.
  if (isCountdown) return spokenTimeLeft(text) ?? text
  const known = lookUp(spokenPhases, text)
  if (known) return known
  if (sport === 'cricket') return CricketScore.spoken(text)
  return spokenTail(text, sport) ?? spokenMinutes(text) ?? text
}

/** "45 plus 2 minutes" for "45+2'" */
export function spokenMinutes(text: string): string | undefined {
  if (!text.endsWith("'")) return undefined
  // "45+2'" splits into 45 and 2. A second plus sign leaves something in the rest, and the text is
  // refused.
  const [minute, added, ...rest] = text.slice(0, -1).split('+')
  if (!isNumber(minute) || rest.length > 0) return undefined
  if (added === undefined) return counted(Number(minute), 'minute')
  return isNumber(added) ? `${Number(minute)} plus ${counted(Number(added), 'minute')}` : undefined
}

/** "30 15" for "30–15", "40 advantage" for "40–AD" */
export function spokenTennisPoints(text: string): string | undefined {
  // Exactly two parts, each a number or AD. The games of a set, "3–2", pass too and are read as "3
  // 2".
  const points = text.split(RenderText.dash)
  if (points.length !== 2 || !points.every((each) => each === 'AD' || isNumber(each))) return undefined
  return points.map((each) => (each === 'AD' ? 'advantage' : each)).join(' ')
}

/** "bottom of the 5th, 2 out" for "B5 · 2 out" */
export function spokenHalfInning(text: string): string | undefined {
  const [inning = '', ...rest] = text.split(' · ')
  // "B5" gives B and 5. "Bottom 5th" starts with the same letter, but "ottom 5th" is no number, so
  // the text is refused.
  const half = { T: 'top', B: 'bottom' }[inning.slice(0, 1)]
  const number = inning.slice(1)
  if (half === undefined || !isNumber(number) || Number(number) <= 0) return undefined
  return [`${half} of the ${BaseballRenderer.ordinal(Number(number))}`, ...rest].join(', ')
}

/** "third quarter, 7:42" for "Q3 7:42"; nothing where no period's label leads. */
export function spokenPeriodClock(text: string): string | undefined {
  // Cut at the first space only, so that whatever follows the label stays whole.
  const split = text.indexOf(' ')
  const label = split < 0 ? text : text.slice(0, split)
  const rest = split < 0 ? '' : text.slice(split + 1)
  const ended = label === 'End' ? periodWords(rest) : undefined
  if (ended) return `end of ${ended}`
  const period = periodWords(label)
  // A label alone leaves an empty rest, which the joining drops: "2nd" is simply "second period".
  return period && listed(period, spokenMinutes(rest) ?? rest)
}

/** A period's label inside a sentence: "third quarter" for "Q3"; nothing for a label without words of its own. */
export function periodWords(label: string): string | undefined {
  const words = PeriodText.long(label)
  // Getting the same label back means that there are no words for it, which callers must be able
  // to tell apart.
  return words === label ? undefined : words?.toLowerCase()
}

const spokenPhases: Record<string, string> = {
  HT: 'half time',
  FT: 'full time',
  'FT pens': 'full time, penalties',
  Final: 'final',
}
const timeUnits: Record<string, string> = { d: 'day', h: 'hour', m: 'minute' }

function matchLabel(content: IslandContent): string {
  const { sport, typeName, resultSide, homeName, awayName, competitionLine } = content
  // A session has no sides.
  if (sport === 'formula-1') return listed(typeName, competitionLine, homeName)
  // With a known result side the scores aren't read at all, so a bare W or L is never spoken.
  const result = {
    home: `${homeName} won against ${awayName}`,
    away: `${awayName} won against ${homeName}`,
    draw: `${homeName} v ${awayName}, draw`,
  }
  return listed(typeName, resultSide ? result[resultSide] : plainMatchLabel(content))
}

/** A clock that runs before there is a score counts down to the start. */
function isCountdown({ clockIsRunning, isLive, homeScore }: IslandContent): boolean {
  return clockIsRunning && !isLive && homeScore === undefined
}

/** "in 1 hour" for "1h 0m" */
function spokenTimeLeft(text: string): string | undefined {
  // "2d 4h" gives "2 days" and "4 hours". One piece of another form refuses the whole text, and so
  // does a time in which each part is zero, since "in" would stand alone.
  const words: string[] = []
  for (const piece of text.split(' ').filter(Boolean)) {
    const unit = lookUp(timeUnits, piece.slice(-1))
    const number = piece.slice(0, -1)
    if (unit === undefined || !isNumber(number)) return undefined
    if (Number(number) > 0) words.push(counted(Number(number), unit))
  }
  return words.length > 0 ? `in ${words.join(' ')}` : undefined
}

/**
 * Tennis and baseball return at once, even with undefined, so their texts are never tried as a
 * period's label.
 */
function spokenTail(text: string, sport: Sport): string | undefined {
  if (sport === 'tennis') return spokenTennisPoints(text)
  if (sport === 'baseball') return spokenHalfInning(text)
  if (text === 'AET' && (sport === 'rugby' || sport === 'handball')) return 'full time, after extra time'
  return SportStyle.of(sport).isPeriodSport ? spokenPeriodClock(text) : undefined
}

/**
 * The whole text must be digits, with a sign allowed: "7:42" and "26.2" fail, "-1" passes. That is
 * why an inning is also checked to be above zero.
 */
function isNumber(text: string | undefined): text is string {
  return text !== undefined && /^[+-]?\d+$/.test(text)
}

/**
 * Drops empty texts as well as undefined ones, so no comma is left hanging.
 */
function listed(...parts: (string | undefined)[]): string {
  return parts.filter(Boolean).join(', ')
}
