/*
 * Drives the handler with one action at a time and compares the effects, in order, with a row of
 * the table. `press` builds a new store and handler on each call, so no row sees what another left
 * behind. Muting goes through a real `SettingsStore`, while the other dependencies just write down
 * that they were called.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { memoryFile } from '../../testing/memoryFile'
import { SettingsStore } from '../settings/SettingsStore'
import { DAY, HOUR } from '../time/iso'
import { type NotificationActionDetails, NotificationActionHandler } from './NotificationActionHandler'

/** What one press does, in order. */
function press(action: string, eventId?: string, details?: NotificationActionDetails): string[] {
  const done: string[] = []
  const store = new SettingsStore(memoryFile, kickOff)
  const note =
    (name: string) =>
    (...values: unknown[]) => {
      // Undefined values are left out, so `focusWeek(undefined)` is noted as plain "scroll to".
      done.push([name, ...values.filter((value) => value !== undefined)].join(' '))
    }
  new NotificationActionHandler({
    settings: {
      mute: (id, now, known) => {
        store.mute(id, now, known)
        // The hours are read back from the store, not from the call. The match starts 24 hours
        // after `now`, so the 34 expected below means the mute lasts ten hours past the start.
        note('mute')(id, 'for', (store.settings.mutedUntil[id]! - now) / HOUR, 'hours')
      },
      setShield: (on, id) => note('watch later')(on, id),
    },
    router: {
      focusWeek: note('scroll to'),
      focusRecent: note('scroll to recent'),
      focusWeekTop: note('scroll to the top'),
    },
    now: () => kickOff,
    match: (id) => match('football', 'scheduled', { id, startTime: kickOff + DAY }),
    openURL: note('open'),
    metrics: { recordFeature: ({ kind }) => note('count')(kind), recordOpened: note('opened') },
    // Not every route has an id, so "show following" ends after the kind.
    open: (route) => note('show')(route.kind, 'id' in route ? route.id : undefined),
  }).handle(action, eventId, details)
  return done
}

const links = { watchURL: 'https://a/', detailsURL: 'https://b/', clipURL: 'HTTPS://c/' }

// Order inside a row matters: a scroll must come before the "show" that uses it. The last row
// names an inherited object method, which must not count as an action.
it.each<[string, string | undefined, NotificationActionDetails, string[]]>([
  ['MUTE', 'm1', {}, ['mute m1 for 34 hours']],
  ['MUTE', undefined, {}, []],
  ['WATCH_LATER', 'm1', {}, ['watch later true m1', 'count shieldOn']],
  ['WATCH_LATER', undefined, {}, []],
  ['WATCH', 'm1', { ...links, requestIdentifier: 'r' }, ['opened r', 'open https://a/']],
  ['WATCH', 'm1', { requestIdentifier: 'r' }, ['opened r', 'show event m1']],
  ['DETAILS', undefined, { ...links, requestIdentifier: 'r' }, ['open https://b/']],
  ['DETAILS', undefined, {}, ['scroll to', 'show following']],
  ['CLIP', 'm1', links, ['open HTTPS://c/']],
  ['CLIP', 'm1', { clipURL: 'file:///c' }, ['show event m1']],
  ['OPEN', undefined, { digest: 'week' }, ['scroll to the top', 'show following']],
  ['OPEN', undefined, { digest: 'overnight' }, ['scroll to recent', 'show following']],
  [
    'DEFAULT',
    undefined,
    { requestIdentifier: 'away:2026-10-19T07:00:00Z' },
    ['opened away:2026-10-19T07:00:00Z', 'scroll to', 'show following'],
  ],
  [
    'DEFAULT',
    undefined,
    { weekTime: 5, requestIdentifier: 'r' },
    ['opened r', 'scroll to 5', 'show following'],
  ],
  ['DEFAULT', undefined, { detailsURL: 'https://b/' }, ['scroll to', 'show following']],
  ['toString', 'm1', {}, []],
])('%s of %s with %o', (action, eventId, details, expected) => {
  expect(press(action, eventId, details)).toEqual(expected)
})
