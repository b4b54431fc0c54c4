import type { AlertCandidate } from '../happenings/AlertCandidate'
import type { AlertKind } from '../model/AlertKind'
import type { Event } from '../model/Event'
import type { SportStyle } from '../model/SportStyle'
import type { AlertCopy } from './SportRenderer'

/** A match in the words of its notifications. The sport's emoji goes before the words of a moment. */
interface AlertWords {
  /** The match without a score: what may be said while scores are hidden. */
  fixture: string
  /** The match as it stands, for every moment without words of its own. */
  line: string
  /** Absent, the sport's start noun and the fixture. */
  start?: string
  periodEnd?: string
  leadChange?: string
  final?: string
  body: string
}

/** What a notification says that is about no match. */
export const copyWithoutMatch: AlertCopy = { title: 'Tallyfin', body: '' }

/** The notification of a sport that words starts, period ends and finals. */
export function alertCopyOf(
  { event, kind }: AlertCandidate,
  style: SportStyle,
  wordsOf: (event: Event) => AlertWords,
): AlertCopy {
  if (!event) return copyWithoutMatch
  const words = wordsOf(event)
  return { title: title(kind, style, words), body: words.body }
}

export function startingSoonTitle(fixture: string): string {
  return `⏰ Starting in 15 min — ${fixture}`
}

/** " (AET)" behind a title, or nothing. */
export function bracketed(detail: string | undefined): string {
  return detail ? ` (${detail})` : ''
}

function title(kind: AlertKind, { emoji, startNoun }: SportStyle, words: AlertWords): string {
  switch (kind) {
    case 'start':
    case 'kickoff':
    case 'matchLive':
      return `${emoji} ${words.start ?? `${startNoun} — ${words.fixture}`}`
    case 'startingSoon':
      return startingSoonTitle(words.fixture)
    case 'playerLineup':
      return words.fixture
    case 'periodEnd':
    case 'leadChange':
    case 'final': {
      const moment = words[kind]
      return moment === undefined ? words.line : `${emoji} ${moment}`
    }
    default:
      return words.line
  }
}
