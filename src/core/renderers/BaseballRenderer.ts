/*
 * Gives baseball its own words on top of the general period sport. Labels such as "Top 5th" arrive
 * as text in the event's status, and a small parser at the end splits them into half and number.
 * The compact and the spoken forms are both built from that result, so a label it can't read falls
 * back to itself in one and to nothing in the other.
 */
import type { Event, EventStatus } from '../model/Event'
import { SportStyle } from '../model/SportStyle'
import { RenderText } from '../text/RenderText'
import { alertCopyOf, bracketed } from './alertCopyOf'
import { scoreLine } from './commonAnswers'
import { Outcome } from './Outcome'
import { PeriodSportRenderer } from './PeriodSportRenderer'
import type { SportRenderer } from './SportRenderer'
import { withStateWords } from './withStateWords'

/**
 * Shared by the finished state and the final alert, so the two can't drift apart.
 */
const finalWord = 'Final'

/** A period sport by its score and start, worded by half-innings and outs. */
export const BaseballRenderer = {
  make(): SportRenderer {
    const style = SportStyle.of('baseball')
    const base = PeriodSportRenderer.make(style)
    const words = {
      live: ({ status }: Event) => BaseballRenderer.liveText(status),
      break: ({ status }: Event) => BaseballRenderer.breakText(status),
      finished: () => finalWord,
    }
    // Only the live text is shortened for the tray; break and final keep the same words.
    const trayWords = { ...words, live: ({ status }: Event) => BaseballRenderer.liveTail(status) }
    return {
      ...withStateWords(base, words, trayWords),
      // The fixture text still comes from the base renderer, and only the final line is worded
      // here.
      alertCopy: (candidate) =>
        alertCopyOf(candidate, style, (event) => {
          const line = scoreLine(event)
          return {
            fixture: base.fixtureText(event),
            line,
            final: `${finalWord} — ${line}${bracketed(Outcome.remark(event))}`,
            body: event.competitionName,
          }
        }),
    }
  },

  /** "Top 5th · 2 out" */
  liveText: ({ periodLabel, clock }: EventStatus): string => withOuts(periodLabel, clock),

  /** "T5 · 2 out" */
  liveTail: ({ periodLabel, clock }: EventStatus): string =>
    withOuts(BaseballRenderer.compactInning(periodLabel), clock),

  // An empty label, too, becomes "Break", which `??` would let through.
  breakText: ({ periodLabel }: EventStatus): string => periodLabel || 'Break',

  /** "T5" for "Top 5th"; any other label as it is. */
  compactInning(label?: string): string | undefined {
    if (!label) return undefined
    const half = halfInning(label)
    return half ? half.letter + half.digits : label
  },

  /** "Top of the 5th"; nothing for a label that is no half-inning. */
  halfInningWords(label?: string): string | undefined {
    const half = halfInning(label ?? '')
    // Inning 0 parses as a number but is no inning to read aloud.
    if (!half || Number(half.digits) === 0) return undefined
    return `${half.letter === 'T' ? 'Top' : 'Bottom'} of the ${BaseballRenderer.ordinal(Number(half.digits))}`
  },

  inningWord: (inning: number): string => `${BaseballRenderer.ordinal(inning)} inning`,

  // Home comes first in both pairs; without a line score there is no text at all, rather than
  // zeros.
  hitsErrorsLine({ lineScore }: Event): string | undefined {
    if (!lineScore) return undefined
    const { home, away } = lineScore
    const { dash } = RenderText
    return `H ${home.hits}${dash}${away.hits} · E ${home.errors}${dash}${away.errors}`
  },

  /** The same for a screen reader. */
  hitsErrorsSpoken({ lineScore }: Event): string | undefined {
    if (!lineScore) return undefined
    const { home, away } = lineScore
    return `hits ${home.hits} to ${away.hits}, errors ${home.errors} to ${away.errors}`
  },

  ordinal(value: number): string {
    // Takes 11 to 13 out of the last-digit rule, by the last two digits: 11 and 112 get "th",
    // while 21 gets "st" and 22 "nd". Digits from 4 up fall outside the list and get "th" as well.
    const isTeen = value % 100 >= 11 && value % 100 <= 13
    const suffix = isTeen ? 'th' : (['th', 'st', 'nd', 'rd'][value % 10] ?? 'th')
    return `${value}${suffix}`
  },
}

/**
 * Without an inning the outs are dropped too, since they would mean nothing alone.
 */
function withOuts(inning: string | undefined, outs: string | undefined): string {
  if (!inning) return 'Live'
  return outs ? `${inning} · ${outs}` : inning
}

/**
 * Only the beginning must fit, so the ordinal ending is ignored: "Bot 10th" gives B and "10". A
 * label such as "Middle 5th" gives nothing.
 */
function halfInning(label: string): { letter: 'T' | 'B'; digits: string } | undefined {
  const match = /^(Top|Bottom|Bot) (\d+)/.exec(label)
  return match ? { letter: match[1] === 'Top' ? 'T' : 'B', digits: match[2]! } : undefined
}
