/*
 * Words the feedback form from opening to outcome, along with the offer made after a crash.
 * headline, prompt and note vary with what the form was opened for: a crash, a derby suggestion or
 * general feedback. note also tells the person what is sent beside the message, so it has to
 * change whenever that data does.
 */
import { trimSeparators } from '../../text/trims'
import type { FeedbackDetails } from './FeedbackDetails'
import type { FeedbackKind } from './FeedbackKind'

const crashTitle = 'Tallyfin quit unexpectedly'

/** The words with which the person writes to the makers. */
export const FeedbackCopy = {
  // The form.
  windowTitle: 'Send Feedback',

  headline(opened: FeedbackKind): string {
    if (opened.kind === 'crash') return crashTitle
    if (opened.kind === 'derby') return `Suggest a derby: ${opened.home} v ${opened.away}`
    return 'Send Feedback'
  },

  prompt(opened: FeedbackKind): string {
    if (opened.kind === 'crash') return 'What were you doing when it happened? Anything you remember helps.'
    if (opened.kind === 'feedback') return "Tell us what works, what doesn't, and what you'd like to see."
    // Only a derby is left after the two returns above, which is what lets competition be read
    // here.
    const { competition } = opened
    const rivalry = 'Tell us about the rivalry, if you like.'
    // A competition that is blank or nothing but separators is left out, so the prompt doesn't
    // open with a stray full stop.
    return trimSeparators(competition) === '' ? rivalry : `${competition}. ${rivalry}`
  },

  emailLabel: 'Your email, for a reply (optional)',
  emailPlaceholder: 'you@example.com',
  emailHint: 'Check the email address.',

  /** What else goes with the message. */
  note({ kind }: FeedbackKind, details: FeedbackDetails): string {
    const { appVersion, build, macOS, model, platform } = details
    // Any platform but 'linux', including an absent one, reads as Windows. The macOS member holds
    // that system's release despite its name.
    const [system, machine] = platform === 'linux' ? ['Linux', 'computer'] : ['Windows', 'PC']
    const facts = `Tallyfin also sends its version (${appVersion}, build ${build}), your ${system} version (${macOS}), your ${machine}'s model (${model}), and a random ID.`
    if (kind === 'crash') return `${facts} It also sends the time of the crash and its type.`
    return kind === 'derby' ? `${facts} It also sends the match.` : facts
  },

  cancel: 'Cancel',
  send: 'Send',
  sending: 'Sending…',
  done: 'Done',
  tryAgain: 'Try Again',
  copyMessage: 'Copy Message',

  // What became of it.
  sentTitle: 'Thank you',
  sentText: 'Your message is on its way to us.',
  // The address comes from the caller, here and in copiedText, so both should be given the same
  // one.
  failed: (address: string): string =>
    `Your message couldn't be sent. Check your connection and try again, or copy it into an email to ${address}.`,
  copiedTitle: 'Message copied',
  copiedText: (address: string): string => `Paste it into a new email to ${address}.`,

  // The offer after a crash.
  crashTitle,
  crashText: 'Tell us what you were doing when it happened? A short form opens with the details filled in.',
  sendReport: 'Send Report…',
  notNow: 'Not Now',
}
