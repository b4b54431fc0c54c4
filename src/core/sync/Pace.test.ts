import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { SyncStage } from '../../testing/SyncStage'
import { FollowedTeam } from '../follows/FollowedTeam'
import { ReminderLead } from '../model/ReminderLead'
import type { AppSettings } from '../settings/AppSettings'
import type { AppState } from '../snapshot/AppState'
import { ChangeWatchEntry } from '../snapshot/ChangeWatchEntry'
import { MINUTE, SECOND } from '../time/iso'

const team = FollowedTeam.make({ id: 'fb:tm:1', name: 'Northgate', sport: 'football', alertKinds: new Set() })

interface World {
  /** The stored copy of the one match there is. */
  stored?: ReturnType<typeof match>
  /** Seconds to its start. */
  ahead?: number
  isFollowed?: boolean
  isStreamOpen?: boolean
  hasReminder?: boolean
  /** Whether the person is told when it is put off. */
  isWatched?: boolean
  /** Whether its start is to tell how exact its reminder was. */
  isMeasured?: boolean
  settings?: Partial<AppSettings>
  state?: Partial<Pick<AppState, 'liveEvents' | 'isLiveListOld' | 'isPopoverOpen'>>
}

function paceIn(world: World) {
  const { stored = match(), ahead = 0, isFollowed = true, settings = {}, state = {} } = world
  const reminder = { eventId: stored.id, lead: ReminderLead.fifteenMinutes }
  const fired = { ...reminder, sport: 'football', fireDate: kickOff, bundled: false } as const
  const awaitingStart = world.isMeasured ? [{ ...fired, startTime: kickOff }] : []
  const stage = new SyncStage(
    { teams: isFollowed ? [team] : [] },
    () => ({
      metrics: { state: { awaitingStart }, recordFired: () => {}, resolveStarts: () => {} },
      streamWindow: {
        openEventId: world.isStreamOpen ? stored.id : undefined,
        matchEnded: () => {},
        closeIfDue: () => {},
      },
    }),
    kickOff - ahead * SECOND,
  )
  const fireDate = stage.clock.now() + 60 * MINUTE
  stage.snapshot.update((snapshot) => {
    snapshot.baseline[stored.id] = stored
    if (world.isWatched) snapshot.changeWatch[stored.id] = ChangeWatchEntry.make(stored)
    if (world.hasReminder) snapshot.scheduledReminders.one = { fireDate, members: [reminder] }
  })
  stage.change(settings)
  Object.assign(stage.state, state)
  return stage.engine.pace()
}

const [live, over] = [match('football', 'live'), match('football', 'finished')]
const listed = { liveEvents: [match('football', 'break')] }
const night = { eventId: live.id, openStream: false, startedAt: kickOff, armedAlarm: false }
const unfollowed = { isFollowed: false }
const stumps = match('cricket', 'break', {
  status: { periodLabel: 'Stumps' },
  home: live.home,
  format: 'test',
})
const undated = match('football', 'scheduled', { status: { detail: 'Time TBD' } })
const putOff = match('football', 'postponed')
const paused = { temporaryMutes: { football: kickOff + 77 * SECOND, tennis: kickOff } }

it.each<[string, World, number, 'awake' | 'asleep']>([
  ['nothing is on', { stored: over }, 300, 'asleep'],
  ['the start is four minutes away', { ahead: 240 }, 120, 'asleep'],
  ['it is almost near', { ahead: 121 }, 10, 'asleep'],
  ['it is near', { ahead: 120 }, 10, 'awake'],
  ['it is late', { ahead: -1800 }, 10, 'awake'],
  ['it is very late', { ahead: -1801 }, 60, 'asleep'],
  ['it never came', { ahead: -9 * 3600 }, 300, 'asleep'],
  ['its time is not known', { stored: undated, isWatched: true }, 300, 'asleep'],
  ['it may be put off any minute', { ahead: 900, isWatched: true }, 60, 'asleep'],
  ['it has not quite come to that', { ahead: 901, isWatched: true }, 300, 'asleep'],
  ['it was put off', { stored: putOff, isWatched: true }, 300, 'asleep'],
  ['its start measures a reminder', { ahead: 300, isMeasured: true }, 10, 'awake'],
  ['its reminder fires within the hour', { ahead: 7200, hasReminder: true }, 60, 'awake'],
  ['a window is open', { stored: over, state: { isPopoverOpen: true } }, 10, 'asleep'],
  ['the list has it in play', { stored: live, state: listed }, 10, 'awake'],
  ['an old list has it in play', { stored: live, state: { ...listed, isLiveListOld: true } }, 60, 'asleep'],
  ['the list lacks it', { stored: live }, 10, 'asleep'],
  ['a Test rests overnight', { stored: stumps, state: { liveEvents: [stumps] } }, 60, 'asleep'],
  ['another match is on beside it', { stored: stumps, state: { liveEvents: [stumps, live] } }, 10, 'awake'],
  ['a pause of the alerts is about to end', { stored: over, settings: paused }, 77, 'asleep'],
  ['nobody waits for it', { ...unfollowed, stored: live, state: listed }, 300, 'asleep'],
  [
    'it is pinned and in play',
    { ...unfollowed, state: listed, settings: { pinnedEventIds: [live.id] } },
    10,
    'awake',
  ],
  ['it is pinned and near', { ...unfollowed, settings: { pinnedEventIds: [live.id] } }, 10, 'awake'],
  ["match night's is near", { ...unfollowed, settings: { matchNight: night } }, 10, 'awake'],
  [
    "the stream window's is in play",
    { ...unfollowed, stored: over, state: listed, isStreamOpen: true },
    10,
    'awake',
  ],
])('when %s, the next tick comes in time', (_, world, interval, rest) => {
  expect(paceIn(world)).toEqual({ interval, keepsAwake: rest === 'awake' })
})
