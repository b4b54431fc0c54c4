import { allShortcutMoment, type ShortcutMoment } from '../model/ShortcutAction'

const prefix = 'shortcut:'

/** Names one run of a Shortcut, so that it is made only once. */
export const ShortcutKey = {
  of: (eventId: string, moment: ShortcutMoment): string => `${prefix}${eventId}:${moment}`,

  /** The match a key names, or nothing for any other text. */
  eventId(key: string): string | undefined {
    const colon = key.lastIndexOf(':')
    const eventId = key.slice(prefix.length, colon)
    const known = allShortcutMoment.some((moment) => moment === key.slice(colon + 1))
    return key.startsWith(prefix) && known && eventId !== '' ? eventId : undefined
  },
}
