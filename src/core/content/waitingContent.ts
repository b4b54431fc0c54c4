import { adding } from '../base/instants'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event } from '../model/Event'
import { Countdown } from '../renderers/Countdown'
import { fromFields } from './fromFields'
import type { IslandContent } from './IslandContent'
import { IslandMetrics } from './IslandMetrics'
import { fitted } from './islandLayout'
import { emptyScore, kickoffWord } from './islandWords'
import { type MatchSource, matchParts } from './matchParts'
import { notBeforeText } from './notBeforeText'

/** A fixture within the last hour before its start, with the time left for a clock. */
export function countdown(source: MatchSource): IslandContent | undefined {
  const start = knownStart(source.event)
  if (start === undefined || start > adding(source.now, IslandMetrics.countdownWindow)) return undefined
  const text = Countdown.text(start, source.now)
  return text === undefined ? undefined : waiting(source, text)
}

/** A fixture that should have started and is still listed as scheduled: the service's word comes late. */
export function kickoffDue(source: MatchSource): IslandContent | undefined {
  const start = knownStart(source.event)
  const { now } = source
  if (start === undefined || start > now || now > adding(start, IslandMetrics.kickoffDueWindow)) {
    return undefined
  }
  return waiting(source, kickoffWord(source.event.sport))
}

/** When a match to come starts, if anyone can say. */
function knownStart(event: Event): number | undefined {
  const isKnown =
    event.status.phase === 'scheduled' &&
    Event.hasConfirmedStartTime(event) &&
    notBeforeText(event) === undefined
  return isKnown ? EffectiveStart.of(event) : undefined
}

function waiting(source: MatchSource, clockText: string): IslandContent {
  return fitted(
    fromFields({
      clockText,
      clockIsRunning: true,
      isLive: false,
      isFinished: false,
      homeLines: [],
      awayLines: [],
      score: emptyScore(source.event.sport),
      pips: [],
      ...matchParts(source),
    }),
  )
}
