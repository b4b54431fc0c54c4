/*
 * Turns a presented moment into one sentence for speech. announcement collects optional parts in a
 * fixed order, from the kind through side, play and people to the clock and score, and joins those
 * that have text. spokenClock words the time by the sport's own rules, and timeText then drops a
 * period already named. Where the score must stay hidden, spoilerSafeAnnouncement names just the
 * fixture.
 */
import type { PresentationEntry } from '../../animations/PresentationEntry'
import { spokenPeriodClock } from '../../content/islandSpeech'
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { MomentKind } from '../../moments/MomentKind'
import { BaseballRenderer } from '../../renderers/BaseballRenderer'
import { CricketScore } from '../../renderers/CricketScore'
import { PeriodText } from '../../renderers/PeriodText'
import {
  kindLabel,
  nonBlank,
  offText,
  playKinds,
  resultMargin,
  shownScore,
  sidelessKinds,
  sideText,
  varDecisionText,
} from './momentWords'

/**
 * An assister is read out for these kinds alone; for others the name is dropped even if the entry
 * has one.
 */
const goalKinds: ReadonlySet<MomentKind> = new Set(['goal', 'penalty_scored', 'own_goal'])

/** "Goal, Arsenal, Saka, assist Rice, 34th minute, Arsenal 1 Chelsea 0" */
export function announcement(entry: PresentationEntry): string {
  const { key, context, actorName, assisterName } = entry
  // With no side to name, a match that ended level gets 'draw' in the same place.
  const side = sidelessKinds.has(key.kind) ? undefined : sideText(entry)
  const assister = goalKinds.has(key.kind) ? nonBlank(assisterName) : undefined
  const parts = [
    kindLabel(entry),
    side ?? (context.endedInDraw ? 'draw' : undefined),
    resultMargin(entry),
    playText(entry),
    varDecisionText(entry),
    nonBlank(actorName),
    key.kind === 'wicket' ? nonBlank(context.detailText) : undefined,
    assister && `assist ${assister}`,
    offText(entry),
    timeText(entry),
    entry.scorePending ? 'score pending' : scoreText(entry),
  ]
  // Drops empty strings as well as undefined, which timeText relies on when it has nothing to say.
  return parts.filter(Boolean).join(', ')
}

/** What may be said where the score is hidden. */
export function spoilerSafeAnnouncement({ context }: PresentationEntry): string {
  return `Update, ${fixtureOf(context)}`
}

/** When it happened: "34th minute", "third quarter, 7:42", "1.1 overs". */
export function spokenClock(minuteText: string | undefined, sport: Sport): string | undefined {
  const text = nonBlank(minuteText)
  if (text === undefined) return undefined
  if (sport === 'rugby' || sport === 'handball') return PeriodText.long(text)?.toLowerCase()
  if (sport === 'cricket') return CricketScore.spoken(text)
  // A text that isn't understood as a period clock is tried as a minute next.
  const period = SportStyle.of(sport).isPeriodSport ? spokenPeriodClock(text) : undefined
  return period ?? spokenMinute(text)
}

/** "90th minute plus 3" for "90+3'"; what is no minute stays as it is. */
function spokenMinute(text: string): string | undefined {
  // Quote marks and spaces alone hold no time, so nothing is said.
  if (/^['’ ]*$/.test(text)) return undefined
  const [, minute, added] = /^['’ ]*(-?\d+)(?:\+(-?\d+))?['’ ]*$/.exec(text) ?? []
  if (minute === undefined) return text
  const spoken = `${BaseballRenderer.ordinal(Number(minute))} minute`
  return added === undefined ? spoken : `${spoken} plus ${Number(added)}`
}

/** A play's description, unless it only repeats the play's name. */
function playText({ key: { kind }, context }: PresentationEntry): string | undefined {
  const text = playKinds.has(kind) ? nonBlank(context.detailText) : undefined
  return text?.toLowerCase() === MomentKind.title(kind).toLowerCase() ? undefined : text
}

/** Without the period that the moment's name says already: overtime begins in overtime. */
function timeText(entry: PresentationEntry): string | undefined {
  // 'third quarter, 7:42' splits into the period and the rest, so the clock is still read when the
  // period is left out.
  const [period, ...rest] = spokenClock(entry.context.minuteText, entry.key.sport)?.split(', ') ?? []
  const isNamed = period && kindLabel(entry).toLowerCase().includes(period.toLowerCase())
  return [...(isNamed ? [] : [period]), ...rest].join(', ')
}

function scoreText(entry: PresentationEntry): string {
  const { homeName, awayName } = entry.context
  const score = shownScore(entry)
  // A side without a number is read as 0, as when one cricket team hasn't batted. With no score to
  // show, the fixture stands in.
  return score ? `${homeName} ${score.home ?? 0} ${awayName} ${score.away ?? 0}` : fixtureOf(entry.context)
}

/** A motor race has no sides. */
function fixtureOf({ homeName, awayName, competitionLine }: PresentationEntry['context']): string {
  return [homeName, awayName].filter(Boolean).join(' v ') || competitionLine
}
