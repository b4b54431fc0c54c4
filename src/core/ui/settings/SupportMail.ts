/*
 * Puts feedback into the text of an e-mail: recipient and subject, the message, then the details
 * and what the feedback is about. clipboardText joins these from subject and lines. The crash time
 * is also used by the request that is sent, so a change to its format shows in both.
 */
import { trimSeparators } from '../../text/trims'
import { calendarOf } from '../../time/ZoneCalendar'
import { FeedbackDetails } from './FeedbackDetails'
import type { FeedbackKind } from './FeedbackKind'

const noMessage = '(no message)'

/** The same feedback as an e-mail, for the person to paste where sending it failed. */
export const SupportMail = {
  subject(kind: FeedbackKind, { appVersion, build }: FeedbackDetails): string {
    // A derby's subject names the match and leaves out the version, which the lines below still
    // give.
    if (kind.kind === 'derby') return `Suggest a derby: ${kind.home} v ${kind.away}`
    const topic = kind.kind === 'crash' ? 'Tallyfin quit unexpectedly' : 'Tallyfin feedback'
    return `${topic}, ${appVersion} (${build})`
  },

  lines: (kind: FeedbackKind, details: FeedbackDetails, timeZone: string): string[] => [
    ...FeedbackDetails.lines(details),
    ...kindLines(kind, timeZone),
  ],

  clipboardText(
    to: string,
    kind: FeedbackKind,
    message: string,
    details: FeedbackDetails,
    timeZone: string,
  ): string {
    const head = `To: ${to}\nSubject: ${SupportMail.subject(kind, details)}`
    const lines = SupportMail.lines(kind, details, timeZone).join('\n')
    // Blank lines part the three blocks. A message of nothing but separators becomes the
    // placeholder, so the middle block is never empty.
    return [head, trimSeparators(message) || noMessage, lines].join('\n\n')
  },

  /** "2025-03-09 08:05:07 -05:00" */
  crashTime(instant: number, timeZone: string): string {
    const calendar = calendarOf(timeZone)
    const { year, month, day, hour, minute, second } = calendar.parts(instant)
    // In whole minutes, with the sign kept: -18000 seconds make -300.
    const offset = Math.trunc(calendar.secondsFromGMT(instant) / 60)
    // Works on the size alone, because rounding a negative offset down would give the wrong hour:
    // -210 minutes must be 03:30, not start from -4. The sign is added below.
    const zone = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60].map(twoDigits).join(':')
    return [
      [String(year).padStart(4, '0'), twoDigits(month), twoDigits(day)].join('-'),
      [hour, minute, second].map(twoDigits).join(':'),
      `${offset < 0 ? '-' : '+'}${zone}`,
    ].join(' ')
  },
}

function kindLines(kind: FeedbackKind, timeZone: string): string[] {
  switch (kind.kind) {
    case 'feedback':
      return []
    case 'crash': {
      const { crashedAt, type } = kind.crash
      const crashed = `Crashed at: ${SupportMail.crashTime(crashedAt, timeZone)}`
      return type === undefined ? [crashed] : [crashed, `Type: ${type}`]
    }
    case 'derby':
      return [`Match: ${kind.home} v ${kind.away}`, `Competition: ${kind.competition}`]
  }
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0')
}
