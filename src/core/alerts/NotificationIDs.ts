import { lookUp } from '../base/lookUp'
import { parseIso } from '../time/iso'
import type { AlertCategory } from './ComposedAlert'

const keys = {
  eventId: 'eventId',
  watchURL: 'watchURL',
  detailsURL: 'detailsURL',
  clipURL: 'clipURL',
  /** Where My Week opens; with whole seconds. */
  weekTime: 'weekTime',
  digest: 'digest',
} as const

/** What a notification carries for whoever answers a press on it. */
export type UserInfo = { [Key in keyof typeof keys]?: string }

export const NotificationIDs = {
  defaultCategory: 'MATCH' satisfies AlertCategory,

  /** Reads the instant back. The desktop hands the information back as it likes. */
  weekTime(userInfo: Readonly<Record<string, unknown>>): number | undefined {
    const text = lookUp(userInfo, keys.weekTime)
    return typeof text === 'string' ? parseIso(text) : undefined
  },
}
