import type { PendingCrash } from '../../app/CrashOffer'

/** What the feedback form was opened on. */
export type FeedbackKind =
  | { kind: 'feedback' }
  | { kind: 'crash'; crash: PendingCrash }
  | { kind: 'derby'; home: string; away: string; competition: string }

export const FeedbackKind = {
  /** A crash or a derby may go with its details alone. */
  needsMessage: ({ kind }: FeedbackKind): boolean => kind === 'feedback',
}
