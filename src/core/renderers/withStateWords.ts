import type { Event } from '../model/Event'
import { bracketed } from './alertCopyOf'
import { joined } from './joined'
import { Outcome } from './Outcome'
import type { SportRenderer } from './SportRenderer'

/** What a match says of its state once it has begun. */
interface StateWords {
  live(event: Event): string
  break(event: Event): string
  finished(event: Event): string
}

/** The renderer with these words as its status, and behind the score in its tray title. */
export function withStateWords<Base extends Pick<SportRenderer, 'statusText' | 'menuBarCompactText'>>(
  base: Base,
  words: StateWords,
  trayWords = words,
) {
  const menuBarText = (event: Event) => joined(' ', base.menuBarCompactText(event), wordsOf(trayWords, event))
  const statusText: SportRenderer['statusText'] = (event, now, timeZone, clock) =>
    wordsOf(words, event) ?? base.statusText(event, now, timeZone, clock)
  const awaySummaryLine = (event: Event) => summaryLine(event, { ...base, menuBarText })
  return { ...base, statusText, menuBarText, awaySummaryLine }
}

function wordsOf(words: StateWords, event: Event): string | undefined {
  const { phase } = event.status
  if (phase === 'scheduled' || phase === 'postponed' || phase === 'cancelled') return undefined
  return words[phase](event)
}

/** The tray title, with the winner in place of the state where the score doesn't tell. */
export function summaryLine(
  event: Event,
  { menuBarText, menuBarCompactText }: Pick<SportRenderer, 'menuBarText' | 'menuBarCompactText'>,
): string {
  const winner = Outcome.remark(event)
  return winner ? menuBarCompactText(event) + bracketed(winner) : menuBarText(event)
}
