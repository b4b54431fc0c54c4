import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { SyncStage } from '../../testing/SyncStage'
import { CancellationError } from '../desktop/timers'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedEvent } from '../follows/FollowedEvent'
import type { Event } from '../model/Event'
import { ReminderLead } from '../model/ReminderLead'
import { DAY, MINUTE, SECOND } from '../time/iso'
import { SyncTask } from './SyncTask'
import { TaskSleeper } from './TaskSleeper'

const league = FollowedCompetition.make({
  id: 'fb:lg:1',
  name: 'First League',
  sport: 'football',
  level: 'everyMoment',
})

const firedReminder = {
  sport: 'football',
  lead: ReminderLead.fifteenMinutes,
  fireDate: kickOff,
  bundled: false,
  startTime: kickOff,
} as const

describe('the loop', () => {
  it('ticks as often as what is followed calls for', async () => {
    const fixture = match('football', 'scheduled', { startTime: kickOff + 150 * MINUTE })
    const stage = new SyncStage({ events: [FollowedEvent.from(fixture)] })
    const { service, engine, clock, polling } = stage
    service.matches = [fixture]
    const waitAfter = async (seconds: number) => {
      clock.advance(seconds)
      await stage.settle()
      return (clock.due.at(-1)! - clock.now()) / SECOND
    }
    engine.start()
    expect(await waitAfter(0)).toBe(300)
    engine.setPopoverOpen(true)
    expect(await waitAfter(0)).toBe(10)
    // A window that stands open keeps no computer awake.
    expect(polling).toEqual([])
    engine.setPopoverOpen(false)

    // The reminder, 15 minutes before the start, is less than an hour away.
    clock.jumpTo(kickOff + 80 * MINUTE)
    expect(await waitAfter(0)).toBe(60)
    clock.jumpTo(fixture.startTime - 2 * MINUTE)
    expect(await waitAfter(0)).toBe(10)
    expect(polling).toEqual([true])
    engine.stop()
    expect(polling).toEqual([true, false])
    expect(engine.isRunning).toBe(false)
  })

  it('hurries for matches that nobody follows but somebody waits for', async () => {
    const closed: string[] = []
    const streamWindow = {
      openEventId: 'fb:m:9',
      matchEnded: () => void closed.push('ended'),
      closeIfDue: () => {},
    }
    const awaited = match('football', 'scheduled', { startTime: kickOff + 4 * MINUTE })
    const awaitingStart = [{ ...firedReminder, eventId: awaited.id }]
    const stage = new SyncStage({}, () => ({
      streamWindow,
      metrics: { state: { awaitingStart }, recordFired: () => {}, resolveStarts: () => {} },
    }))
    const { service, engine } = stage
    service.live = [match('football', 'live', { id: 'fb:m:9' })]
    await engine.tick()
    expect([service.takeAsked('live'), engine.currentInterval()]).toEqual([['live?events=fb:m:9'], 10])
    service.live = [match('football', 'finished', { id: 'fb:m:9' })]
    await engine.tick()
    expect([closed, engine.currentInterval()]).toEqual([['ended'], 300])

    const tonight = match('football', 'scheduled', { id: 'fb:m:8', startTime: kickOff + MINUTE })
    stage.snapshot.update(({ baseline }) => {
      baseline['fb:m:8'] = tonight
      baseline[awaited.id] = awaited
    })
    stage.change({
      matchNight: { eventId: 'fb:m:8', openStream: false, startedAt: kickOff, armedAlarm: false },
    })
    expect(engine.currentInterval()).toBe(10)
    stage.change({ matchNight: undefined })
    expect(engine.currentInterval()).toBe(300)
    // How exact its reminder was can only be told by seeing it begin.
    stage.follows.followEvent(awaited)
    expect(engine.currentInterval()).toBe(10)
  })

  it('leaves no followed match out of sight, whatever the last answer said of it', async () => {
    const live = match('football', 'live')
    const stage = new SyncStage({ competitions: [league] })
    const { service, snapshot, clock } = stage
    const store = (copy: Event) =>
      snapshot.update(({ baseline }) => {
        baseline[copy.id] = copy
      })
    const intervalAfter = async (seconds = 0) => {
      await stage.tickAfter(seconds)
      return stage.engine.currentInterval()
    }
    store(live)
    service.failures = { live: 503 }
    expect(await intervalAfter()).toBe(10)
    service.failures = {}
    expect(await intervalAfter()).toBe(10)
    // Only while it may be played.
    expect(await intervalAfter(9 * 3600)).toBe(300)

    const start = clock.now() + 10 * MINUTE
    store(match('football', 'scheduled', { startTime: start }))
    expect(await intervalAfter(200)).toBe(280)
    expect(await intervalAfter(280)).toBe(10)
    expect(await intervalAfter(120 + 31 * 60)).toBe(60)
    expect(await intervalAfter(8 * 3600)).toBe(300)
  })

  it('plans anew without a network, too', async () => {
    const fixture = match('football', 'scheduled', { startTime: kickOff + 90 * MINUTE })
    const stage = new SyncStage({ events: [FollowedEvent.from(fixture)] })
    const { service, engine, notifier } = stage
    service.matches = [fixture]
    await engine.tick()
    expect([...notifier.pending.keys()]).toEqual(['rem:fb:m:1:15'])
    engine.handleOnlineChange(false)
    service.failures = { '': new Error('No network') }
    stage.change({ mutedUntil: { [fixture.id]: kickOff + DAY } })
    engine.refreshNow()
    await stage.settle()
    expect([...notifier.pending.keys()]).toEqual([])
    expect(engine.isRunning).toBe(false)
  })

  it('gives a pending reminder the stream that is named after it was planned', async () => {
    const series = match('esports', 'scheduled', { startTime: kickOff + 90 * MINUTE })
    const stage = new SyncStage({ events: [FollowedEvent.from(series)] })
    const links: unknown[] = []
    for (const streams of [[], [{ url: 'https://www.twitch.tv/cup', official: true, main: true }]]) {
      stage.service.matches = [{ ...series, streams }]
      await stage.tickAfter(900)
      links.push(stage.notifier.pending.get('rem:es:m:1:15')?.alert.watchURL)
    }
    expect(links).toEqual([undefined, 'https://www.twitch.tv/cup'])
  })

  it('reads at once what was followed again without a network', async () => {
    const stage = new SyncStage()
    const { service, engine, follows } = stage
    const follow = () => follows.followTeam(side('fb:tm:1', 'Northgate'), 'football', undefined, [])
    follow()
    await stage.tickAfter()
    const asked = service.takeAsked('team/')
    expect(asked).not.toEqual([])
    engine.handleOnlineChange(false)
    for (const change of [() => follows.unfollowTeam('fb:tm:1'), follow]) {
      change()
      engine.refreshNow()
      await stage.settle()
    }
    engine.handleOnlineChange(true)
    await stage.settle()
    expect(service.takeAsked('team/')).toEqual(asked)
  })

  it('runs only while there is a network and the computer is awake, and only once', async () => {
    const stage = new SyncStage({ events: [FollowedEvent.from(match('football', 'live'))] })
    const { service, engine, state } = stage
    const ticks = async () => {
      await stage.settle()
      return service.takeAsked('live').length
    }
    engine.start()
    engine.start()
    expect(await ticks()).toBe(1)
    engine.handleOnlineChange(false)
    expect(state.isOffline).toBe(true)
    engine.refreshNow()
    engine.handleWillSleep()
    engine.handleOnlineChange(true)
    expect(await ticks()).toBe(0)
    engine.handleDidWake()
    expect(await ticks()).toBe(1)

    const before = stage.snapshot.state.lastLookedAt
    engine.setPopoverOpen(false)
    expect([await ticks(), before]).toEqual([0, undefined])
    engine.setPopoverOpen(true)
    expect([await ticks(), stage.snapshot.state.lastLookedAt]).toEqual([1, kickOff])
    engine.stop()
  })

  it('applies nothing that comes after its run was given up', async () => {
    const live = match('football', 'live')
    const stage = new SyncStage({ events: [FollowedEvent.from(live)] })
    const { service, engine, state } = stage
    await engine.tick()

    for (const late of ['answer', 'failure']) {
      let release = () => {}
      const isHeld = new Promise<void>((resolve) => {
        release = resolve
      })
      let isFirst = true
      service.beforeAnswer = async (asked) => {
        if (!isFirst || !asked.startsWith('live')) return
        isFirst = false
        await isHeld
        service.live = [match('football', 'live', { score: { home: 9, away: 9 } })]
        if (late === 'failure') service.failures = { live: new Error('cut off') }
      }
      service.live = [live]
      service.failures = {}
      engine.refreshNow()
      await stage.settle()
      let completed = 0
      engine.onTickCompleted = () => {
        completed += 1
      }
      engine.refreshNow()
      await stage.settle()
      expect([state.liveEvents, completed]).toEqual([[live], 1])
      release()
      await stage.settle()
      expect([state.liveEvents, state.isStale, state.lastError]).toEqual([[live], false, undefined])
      expect([completed, engine.isRunning]).toEqual([2, true])
    }
    engine.stop()
  })

  it('ends with the ticks beside the loop', async () => {
    const stage = new SyncStage({ events: [FollowedEvent.from(match('football', 'live'))] })
    const { service, engine, state } = stage
    service.live = [match('football', 'live')]
    service.beforeAnswer = (asked) => {
      if (asked.startsWith('live')) engine.stop()
    }
    await engine.tick()
    expect([service.takeAsked('live').length, state.liveEvents]).toEqual([1, []])
  })

  it('goes on whatever fails, and never tells anything twice', async () => {
    const live = match('football', 'live')
    const stage = new SyncStage({ competitions: [league] }, () => ({
      coordinator: {
        accept: () => {
          throw new Error('no stage')
        },
        acceptCatchUp: () => {},
      },
      alarms: {
        armedEventIds: [],
        get pendingFireDates(): never {
          throw new Error('no alarms')
        },
        sync: () => {},
      },
    }))
    const { service, engine, clock, log } = stage
    service.live = [live]
    service.competitions['fb:lg:1'] = { recent: [live] }
    engine.onTickCompleted = () => {
      throw new Error('no health')
    }
    engine.start()
    await stage.settle()
    service.live = [match('football', 'live', { score: { home: 1, away: 0 } })]
    for (let tick = 0; tick < 3; tick++) {
      clock.advance(60)
      await stage.settle()
    }
    expect(stage.takeTold()).toHaveLength(1)
    expect(service.takeAsked('live')).toHaveLength(4)
    expect(new Set(log)).toEqual(
      new Set(['no stage', 'no health', 'no alarms'].map((error) => `Sync tick failed: ${error}`)),
    )
    engine.stop()
  })
})

it('sleeps until the time is up or the run is given up', async () => {
  const sleeper = new TaskSleeper()
  const task = new SyncTask()
  const sleep = sleeper.sleep(1000, 100, task.signal)
  await sleeper.sleep(-1, 0)
  task.cancel()
  await expect(sleep).rejects.toThrow(CancellationError)
  await expect(sleeper.sleep(0, 0, task.signal)).rejects.toThrow(CancellationError)
})
