import type { Event, EventStatus } from '../model/Event'
import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'
import { BaseballRenderer } from '../renderers/BaseballRenderer'
import { CricketRenderer } from '../renderers/CricketRenderer'
import { HandballRenderer } from '../renderers/HandballRenderer'
import { PeriodSportRenderer } from '../renderers/PeriodSportRenderer'
import { RugbyRenderer } from '../renderers/RugbyRenderer'
import type { SportRenderer } from '../renderers/SportRenderer'
import { TennisRenderer } from '../renderers/TennisRenderer'
import { TennisScore } from '../renderers/TennisScore'
import { VolleyballRenderer } from '../renderers/VolleyballRenderer'
import { clockFits, hasNumber } from './islandLayout'

/** What stands at the bar's right end. A running one is drawn amber. */
export interface Tail {
  text: string
  isRunning: boolean
}

/** The same for every surface that shows a match's state shortly. With scores hidden it is the state in words only. */
export function clock(
  event: Event,
  renderer: SportRenderer,
  timeZone: string,
  now: number,
  hidesScores = false,
): Tail {
  const { sport, status } = event
  const { phase } = status
  if (phase !== 'live' && phase !== 'break' && phase !== 'finished') {
    // In 24 hours for everybody: "Mon 3:00 PM" would lose its day.
    return { text: renderer.statusText(event, now, timeZone), isRunning: false }
  }
  if (hidesScores) return hiddenTail(sport, status)
  return {
    text: tails[sport][phase](event),
    // The pause between two maps is too short to call one.
    isRunning: phase === 'live' || (phase === 'break' && sport === 'esports'),
  }
}

type TailText = (event: Event) => string
type SportTails = Record<'live' | 'break' | 'finished', TailText>

const periodTails: SportTails = {
  live: ({ sport, status }) => periodSportLiveText(status, SportStyle.of(sport)),
  break({ status }) {
    const text = PeriodSportRenderer.breakText(status)
    // Words may be drawn smaller, a number may not.
    return hasNumber(text) ? fittingBreak(text) : text
  },
  finished: () => 'Final',
}

function ownTail(islandTail: (status: EventStatus) => string): SportTails {
  const tail: TailText = ({ status }) => islandTail(status)
  return { live: tail, break: (event) => fittingBreak(tail(event)), finished: tail }
}

const tails: Record<Sport, SportTails> = {
  football: {
    live: ({ status }) => status.clock ?? status.periodLabel ?? 'Live',
    break: ({ status }) => footballBreakText(status),
    finished: ({ status }) => (status.detail === 'Penalties' ? 'FT pens' : 'FT'),
  },
  esports: {
    live: ({ status }) => status.periodLabel ?? 'Live',
    break: ({ status }) => status.periodLabel ?? 'Live',
    finished: () => 'Final',
  },
  basketball: periodTails,
  'american-football': periodTails,
  'ice-hockey': periodTails,
  cricket: {
    live: ({ status }) => cricketLiveText(status),
    break: ({ status }) => fittingBreak(CricketRenderer.breakText(status)),
    finished: () => 'Final',
  },
  rugby: ownTail(RugbyRenderer.islandTail),
  handball: ownTail(HandballRenderer.islandTail),
  volleyball: ownTail(VolleyballRenderer.islandTail),
  baseball: {
    live: ({ status }) => baseballLiveText(status),
    break: ({ status }) => fittingBreak(BaseballRenderer.breakText(status)),
    finished: () => 'Final',
  },
  tennis: {
    live: (event) => tennisLiveText(event),
    break: ({ status }) => fittingBreak(TennisRenderer.breakText(status)),
    finished: () => 'Final',
  },
  'formula-1': {
    live: () => 'Live',
    break: ({ status }) => fittingBreak(status.periodLabel || 'Break'),
    finished: () => 'Final',
  },
}

/** The label by which the service calls half time, where a sport has one. */
const halfTimeLabels: { [S in Sport]?: string } = {
  football: 'HT',
  rugby: 'Half time',
  handball: 'Half time',
}
const fullTimeSports: ReadonlySet<Sport> = new Set(['football', 'rugby', 'handball', 'volleyball'])

/** Any pause but half time counts as play: one after 90 minutes says that it is level. */
function hiddenTail(sport: Sport, { phase, periodLabel }: EventStatus): Tail {
  if (phase === 'finished') return { text: fullTimeSports.has(sport) ? 'FT' : 'Final', isRunning: false }
  const isHalfTime = phase === 'break' && periodLabel !== undefined && periodLabel === halfTimeLabels[sport]
  return isHalfTime ? { text: 'HT', isRunning: false } : { text: 'Live', isRunning: true }
}

/** "HT", or why play stands still. */
function footballBreakText({ periodLabel, detail }: EventStatus): string {
  return periodLabel ?? (detail === 'Interrupted' || detail === 'Suspended' ? detail : 'Break')
}

/** "Q3 7:42"; where that is too wide, the clock alone, so that the time left always shows. */
export function periodSportLiveText(status: EventStatus, style: SportStyle): string {
  const text = PeriodSportRenderer.liveText(status, style)
  return style.showsClock && status.clock && !clockFits(text) ? status.clock : text
}

/** "26.2 ov", or the bare number: the overs always show. */
export function cricketLiveText({ clock }: EventStatus): string {
  if (!clock) return 'Live'
  return clockFits(clock) ? clock : /^[\p{N}.]+/u.exec(clock)?.[0] || 'Live'
}

/** "B5 · 2 out", or as much of it as fits. */
export function baseballLiveText(status: EventStatus): string {
  return firstFitting(BaseballRenderer.liveTail(status), BaseballRenderer.compactInning(status.periodLabel))
}

/** The points, "40–AD", or the games of the set. */
export function tennisLiveText(event: Event): string {
  return firstFitting(event.status.clock, TennisScore.currentGames(event))
}

function firstFitting(...texts: (string | undefined)[]): string {
  return texts.find((text) => text && clockFits(text)) ?? 'Live'
}

function fittingBreak(text: string): string {
  return clockFits(text) ? text : 'Break'
}
