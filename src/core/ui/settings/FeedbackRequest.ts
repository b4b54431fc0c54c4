import { withoutUndefined } from '../../base/values'
import { writeSorted } from '../../json/writeSorted'
import { WindowsOs } from '../../metrics/WindowsOs'
import { prefixWithin } from '../../text/characters'
import { trimSeparators } from '../../text/trims'
import type { FeedbackDetails } from './FeedbackDetails'
import type { FeedbackKind } from './FeedbackKind'
import { SupportMail } from './SupportMail'

/** The body of the one request that feedback is sent with. */
export interface FeedbackRequest {
  kind: FeedbackKind['kind']
  message: string
  replyTo?: string
  details: {
    appVersion: string
    build: string
    installId: string
    macOS: string
    model: string
    notch: boolean
    os: string
    platform: string
  }
  crash?: { crashedAt: string; type?: string }
  match?: { home: string; away: string; competition: string }
}

// In UTF-16 units, as the service counts.
const maxMessageLength = 4000
const maxFieldLength = 120

export const FeedbackRequest = {
  /** The caller has checked the address, and holds the message to its limit while it is typed. */
  make(
    kind: FeedbackKind,
    message: string,
    replyTo: string,
    details: FeedbackDetails,
    timeZone: string,
  ): FeedbackRequest {
    return withoutUndefined({
      kind: kind.kind,
      message: FeedbackRequest.cleanMessage(message),
      replyTo: trimSeparators(replyTo) || undefined,
      details: detailsOf(details),
      crash: kind.kind === 'crash' ? crashOf(kind, timeZone) : undefined,
      match: kind.kind === 'derby' ? matchOf(kind) : undefined,
    })
  },

  cleanMessage: (text: string): string => plain(text).trim(),

  /** The longest start of the text that fits, cutting no character as a person sees it. */
  clamped: (text: string, limit = maxMessageLength): string => prefixWithin(text, limit),

  body: (request: FeedbackRequest): string => writeSorted(request),
}

function detailsOf(details: FeedbackDetails): FeedbackRequest['details'] {
  const { appVersion, build, installId, macOS, model, hasNotch, platform = 'windows' } = details
  const os = platform === 'linux' ? macOS : WindowsOs.feedbackText(macOS)
  return { appVersion, build, installId, macOS, model, notch: hasNotch, os, platform }
}

function crashOf({ crash }: FeedbackKind & { kind: 'crash' }, timeZone: string): FeedbackRequest['crash'] {
  return withoutUndefined({
    crashedAt: SupportMail.crashTime(crash.crashedAt, timeZone),
    type: crash.type === undefined ? undefined : clampedField(crash.type),
  })
}

function matchOf({ home, away, competition }: FeedbackKind & { kind: 'derby' }): FeedbackRequest['match'] {
  return { home: clampedField(home), away: clampedField(away), competition: clampedField(competition) }
}

/** With line feeds for line breaks, and without the control characters of a pasted log. */
function plain(text: string): string {
  return text.replace(/\r\n?/g, '\n').replace(/[^\P{Cc}\n\t]/gu, '')
}

function clampedField(text: string): string {
  return FeedbackRequest.clamped(text, maxFieldLength)
}
