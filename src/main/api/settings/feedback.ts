/*
 * Checks the untyped arguments of a feedback form, builds a request from them and posts it.
 * sendFeedback tests its arguments one after another and ends at the first that refuse turns down,
 * so nothing is sent unless all of them pass. It then adds the time zone and what feedbackDetails
 * says of the computer, and hands the request to FeedbackClient, whose answer becomes the result.
 */
import { release } from 'node:os'
import type { PendingCrash } from '../../../core/app/CrashOffer'
import { isObject } from '../../../core/json/codec'
import { settingsTimeZone } from '../../../core/settings/settingsTimeZone'
import { FeedbackClient } from '../../../core/ui/settings/FeedbackClient'
import type { FeedbackDetails } from '../../../core/ui/settings/FeedbackDetails'
import { FeedbackEmail } from '../../../core/ui/settings/FeedbackEmail'
import { FeedbackKind } from '../../../core/ui/settings/FeedbackKind'
import { FeedbackRequest } from '../../../core/ui/settings/FeedbackRequest'
import type { AppEnvironment } from '../../environment/AppEnvironment'
import { isText, refuse, text } from '../checks'

/** What goes with all feedback, as it is now. */
export function feedbackDetails({ build, seams }: Pick<AppEnvironment, 'build' | 'seams'>): FeedbackDetails {
  const { appVersion, linuxFeedback } = build
  // Each call draws a new install id, so details that were fetched to be shown and those that are
  // sent later carry different ones.
  const common = { appVersion, build: '1', hasNotch: false, installId: seams.newId() }
  // The system's name or version goes in the macOS field on both branches; only the Linux one sets
  // a platform.
  return linuxFeedback
    ? { ...common, macOS: linuxFeedback.prettyName, model: linuxFeedback.model, platform: 'linux' }
    : { ...common, macOS: release(), model: `Windows PC (${process.arch})` }
}

/** Whether the service took it. Only what the form should not have sent fails. */
export async function sendFeedback(
  env: AppEnvironment,
  typed: unknown,
  address: unknown,
  opened: unknown,
): Promise<boolean> {
  if (env.build.supportEmail === '') refuse('feedback in a build with no support address')
  // Empty text passes here, because a crash report may go without a message; the kind decides
  // below.
  const message = text(typed, 20_000, 'a message it cannot read')
  // The limit counts the text before trimming, and an empty address means that no reply is wanted.
  const replyTo = text(address, 320, 'a reply address it cannot read').trim()
  const kind = feedbackKind(opened)
  if (FeedbackKind.needsMessage(kind) && FeedbackRequest.cleanMessage(message) === '') {
    refuse('an empty message')
  }
  if (replyTo !== '' && !FeedbackEmail.isValid(replyTo)) refuse('a reply address it cannot read')
  const timeZone = settingsTimeZone(env.settingsStore.settings, () => env.system.timeZone)
  const request = FeedbackRequest.make(kind, message, replyTo, feedbackDetails(env), timeZone)
  return FeedbackClient.send(FeedbackClient.live(env.serverBaseURL, env.seams.fetch), request)
}

function feedbackKind(value: unknown): FeedbackKind {
  // Anything but an object leaves all five names undefined. Only a value of undefined then counts
  // as plain feedback; null and {} are refused at the end.
  const { kind, crash, home, away, competition } = isObject(value) ? value : {}
  if (value === undefined || kind === 'feedback') return { kind: 'feedback' }
  if (kind === 'crash' && isCrash(crash)) {
    const { reportDate, crashedAt, type } = crash
    // Copied member by member, so that extra members from the page do not travel on.
    return { kind, crash: { reportDate, crashedAt, ...(type !== undefined && { type }) } }
  }
  // The competition may be empty text, the team names may not.
  if (kind === 'derby' && isText(competition, 200) && isTeamName(home) && isTeamName(away)) {
    return { kind, home, away, competition }
  }
  return refuse('a feedback form it cannot read')
}

function isCrash(value: unknown): value is PendingCrash {
  // Number.isFinite converts nothing, so '1' and NaN fail, as does -1; zero passes.
  const isInstant = (member: unknown) => Number.isFinite(member) && (member as number) >= 0
  if (!isObject(value) || !isInstant(value.reportDate) || !isInstant(value.crashedAt)) return false
  return value.type === undefined || (isText(value.type, 100) && value.type !== '')
}

function isTeamName(value: unknown): value is string {
  return isText(value, 200) && value !== ''
}
