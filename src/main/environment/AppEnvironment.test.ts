/*
 * Runs a whole program against test seams for the service, clock, notifier and monitors, and
 * checks what it tells, shows, saves and asks as time passes. A test sets what the service will
 * answer, lets time pass, then reads the outcome, so the answer has to be in place before the pass
 * that fetches it. The `take…` calls empty what they return, which limits an expectation to what
 * happened since the call before. A restart keeps the seams and the data folder, so what a later
 * process knows must come from them.
 */
import { mkdirSync, readdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { expect, it, onTestFinished, vi } from 'vitest'
import type { Presence } from '../../core/integrations/PresenceText'
import type { Event, Phase } from '../../core/model/Event'
import { ReminderLead } from '../../core/model/ReminderLead'
import { ReminderRule } from '../../core/model/ReminderRule'
import { AppSettings } from '../../core/settings/AppSettings'
import { JSONFileStore } from '../../core/store/JSONFileStore'
import { MINUTE } from '../../core/time/iso'
import { kickOff, match, side } from '../../testing/match'
import { TestProgram } from '../../testing/TestProgram'
import { testSeams } from '../../testing/testSeams'
import { trayStatus } from '../tray/trayStatus'
import type { BuildFacts } from './EnvironmentSeams'
import { snapshotSections } from './snapshotSections'

/**
 * In seconds, as `pass` takes them. The imported `MINUTE` is in milliseconds, like `kickOff` and
 * the clock, so the two must not be mixed.
 */
const minute = 60
const fixture = match()
/**
 * The match's id between a prefix and the lead in minutes: a lead of 5 gives `rem:fb:m:1:5`.
 */
const reminder = 'rem:fb:m:1:15'
const live = (home = 0): Event => match('football', 'live', { score: { home, away: 0 } })

/** A program whose person follows Northgate, half an hour before its match. */
function follower(build: Partial<BuildFacts> = {}) {
  // Thirty minutes before kick-off: the reminder with a lead of 15 falls due after 15 minutes, and
  // a pass of 30 ends at the kick-off itself.
  const seams = testSeams({ start: kickOff - 30 * MINUTE, build })
  const team = fixture.home!
  seams.service.matches = [fixture]
  seams.service.teams = { [team.id]: { next: [fixture] } }
  const program = new TestProgram(seams)
  program.environment.followStore.followTeam(team, 'football', undefined, new Set(['kickoff', 'goal']))
  return { program, seams, service: seams.service }
}

it('finds a followed match and tells each thing once, whatever becomes of the process', async () => {
  const { program, service } = follower()
  await program.start()
  await program.pass(30 * minute)
  expect(program.takeTold()).toEqual(['Northgate v Southport kicks off at 15:00 (in 15 min) | First League'])

  service.live = [live()]
  await program.pass(minute)
  expect(program.takeTold()).toEqual(['⚽ Kick-off — Northgate vs Southport | First League'])
  // The new process gets the same live match again. That the next list holds the goal alone shows
  // that the kick-off was remembered across the restart; the second restart tests the same for the
  // goal.
  await program.restart()
  service.live = [live(1)]
  await program.pass(minute)
  await program.restart(20)
  await program.pass(minute)
  expect(program.takeTold()).toEqual(['⚽ GOAL — Northgate 1–0 Southport | Northgate'])
})

it('hands the notifier again what a restart took from it', async () => {
  const { program, seams, service } = follower()
  // A permission, or news of the match, would have everything sent again as well.
  seams.notifier.permission = 'denied'
  await program.start()
  expect([...seams.notifier.pending.keys()]).toEqual([reminder])
  // With the service failing there is no fresh news of the match, so the reminder can be pending
  // again only because the restarted program handed it over from what it had kept.
  service.failures = { '': 503 }
  await program.restart(minute)
  expect([...seams.notifier.pending.keys()]).toEqual([reminder])
})

it('reminds at once as the settings say now', async () => {
  const { program, seams } = follower()
  await program.start()
  const { settingsStore } = program.environment
  const defaultReminderRule = ReminderRule.make([ReminderLead.make(5)], true)
  settingsStore.settings = { ...settingsStore.settings, defaultReminderRule }
  // Passing no time still lets the waiting work run. The list must hold the new reminder alone, so
  // the one with a lead of 15 has to be withdrawn as well.
  await program.pass(0)
  expect([...seams.notifier.pending.keys()]).toEqual(['rem:fb:m:1:5'])
})

it('tells the windows when an alarm rings and when it is snoozed', async () => {
  const { program } = follower()
  const { environment } = program
  await program.start()
  environment.alarm.arm(fixture, 15)
  const heard = vi.fn()
  // Reads the alarm inside the listener, so a change that is told before the alarm's own state has
  // moved would record the old value.
  const isArmed = () => heard(environment.alarm.hasLiveAlarm(fixture))
  onTestFinished(environment.onChange(isArmed))
  // Thirty minutes before the match less a lead of 15 leaves 15 minutes until it rings. A ringing
  // alarm no longer counts as live; snoozing makes it live again.
  await program.pass(15 * minute)
  expect(heard).toHaveBeenLastCalledWith(false)
  environment.alarm.snooze()
  expect(heard).toHaveBeenLastCalledWith(true)
})

it('plans the evening without a network, unless the service needs none', async () => {
  const { program, seams, service } = follower()
  await program.start()
  program.environment.alarm.arm(fixture, 5)

  seams.monitors.isOnline = false
  service.failures = { '': new Error('no network') }
  await program.restart()
  expect([program.environment.syncEngine.isRunning, program.environment.state.isOffline]).toEqual([
    false,
    true,
  ])
  // The engine stands still, so the reminder comes from what was saved. The alarm does too: its
  // lead of 5 falls due 25 minutes after the start, which the next pass reaches.
  expect([...seams.notifier.pending.keys()]).toContain(reminder)
  await program.pass(25 * minute)
  expect(seams.desk.panel.isShowing).toBe(true)

  // A service at the computer's own loopback address can be reached without a network, so its
  // engine must run although the monitor reports being offline.
  const local = follower({ serverBaseURL: 'http://127.0.0.1:8787' })
  local.seams.monitors.isOnline = false
  await local.program.start()
  expect(local.program.environment.syncEngine.isRunning).toBe(true)
})

it.each([
  ['the service fails', true],
  ['there is no network', false],
])('lets a match stand as live for a quarter of an hour while %s', async (_, isOnline) => {
  const { program, seams, service } = follower({ discordApplicationID: '1' })
  const { environment } = program
  const { settingsStore, discord, state } = environment
  settingsStore.settings = { ...settingsStore.settings, discordPresence: true }
  let presence: Presence | undefined
  // Keeps the last presence asked for; `undefined` means that none is to be shown.
  discord.update = (wanted) => {
    presence = wanted
  }
  // The four places that depend on a match being live, read together so that one which drops out
  // earlier or later than the others fails the test.
  const standing = () => ({
    tray: trayStatus(environment, seams.now()).live,
    scoreBar: environment.scoreBar.visible,
    discord: presence !== undefined,
    awake: seams.activity.isPolling,
  })
  const everywhere = { tray: true, scoreBar: true, discord: true, awake: true }
  const nowhere = { tray: false, scoreBar: false, discord: false, awake: false }
  await program.start()
  service.live = [live()]
  await program.pass(31 * minute)
  expect(standing()).toEqual(everywhere)

  if (isOnline) service.failures = { live: 503 }
  else seams.monitors.setOnline(false)
  // The last good answer is about 14 minutes old here, inside the quarter of an hour. Without a
  // network there is nothing to poll, so `awake` alone has already gone.
  await program.pass(14 * minute)
  expect(standing()).toEqual({ ...everywhere, awake: isOnline })
  await program.pass(2 * minute)
  // At 16 minutes the match has gone from all four places, yet it stays in `liveEvents`: its age
  // decides what is shown, and the stored list is left alone.
  expect([standing(), state.liveEvents]).toEqual([nowhere, service.live])
  service.takeAsked()
  await program.pass(10 * minute)
  // Online, ten minutes bring ten questions, one a minute, even though `isPolling` was already
  // false. That is how the recovery below is noticed within a minute.
  expect(service.takeAsked('live')).toHaveLength(isOnline ? 10 : 0)

  service.failures = {}
  if (!isOnline) seams.monitors.setOnline(true)
  await program.pass(minute)
  expect(standing()).toEqual(everywhere)
})

it('takes no match of last night for live when the computer wakes, before the service answers', async () => {
  const { program, seams, service } = follower()
  await program.start()
  service.live = [live()]
  await program.pass(31 * minute)
  seams.monitors.onWillSleep?.()
  seams.clock.jumpTo(seams.now() + 9 * 60 * MINUTE)
  // A promise that never settles holds back the answers. It has to be set before the wake, which
  // may ask at once; otherwise a fresh answer could hide the bar and prove nothing about the old
  // match.
  service.beforeAnswer = () => new Promise(() => {})
  seams.monitors.onDidWake?.()
  await program.pass(0)
  const { scoreBar, state } = program.environment
  expect([scoreBar.visible, state.liveEvents]).toEqual([false, service.live])
})

it('leaves nothing running when it stops', async () => {
  const { program, seams, service } = follower()
  const { environment } = program
  await program.start()
  service.live = [live()]
  // Goes second by second until the kick-off scene is on the bar, so that the stop comes in the
  // middle of a scene and has to clear it.
  while (seams.scoreBar.scene?.entry.key.kind !== 'kickoff') await program.pass(1)
  let changes = 0
  environment.onChange(() => changes++)

  environment.stop()
  service.takeAsked()
  await program.pass(0)
  // Set back after the stop has run its course, so that changes caused by stopping itself don't
  // count. From here on the count must stay at zero.
  changes = 0
  expect([seams.scoreBar.scene, seams.monitors.isRunning, seams.activity.isPolling]).toEqual([
    undefined,
    false,
    false,
  ])
  // Everything that could stir the program is tried after the stop: a wake, a changed setting, a
  // navigation, a second stop and a new start. An hour later there must be no request, change or
  // navigation.
  seams.monitors.onDidWake?.()
  environment.settingsStore.setFavouriteSports(['tennis'])
  environment.navigate('show', { kind: 'browse' })
  environment.stop()
  await environment.start()
  await program.pass(60 * minute)
  expect([service.takeAsked(), changes, program.navigations]).toEqual([[], 0, []])
})

it('is never started by a start that comes too late', async () => {
  const program = new TestProgram(testSeams())
  const starting = program.environment.start()
  // The start is still under way when the stop comes. Once it goes on, it must find itself stopped
  // and leave neither monitors running nor a timer due.
  program.environment.stop()
  await starting
  expect([program.seams.monitors.isRunning, program.seams.clock.due]).toEqual([false, []])
})

it.each<[string, Partial<BuildFacts>, string | undefined, [status: string, setting: boolean]]>([
  ['an installed build', { isPackaged: true }, undefined, ['enabled', true]],
  ['a build that the system refuses', { isPackaged: true }, 'No.', ['notRegistered', false]],
  ['a development run', {}, undefined, ['notRegistered', false]],
])('turns the start at sign-in on at the first run of %s', async (_which, build, failure, expected) => {
  const program = new TestProgram(testSeams({ build }))
  const { loginItems } = program.seams
  loginItems.failure = failure
  await program.start()
  const { settings } = program.environment.settingsStore
  // The setting must agree with the system's own status. When the system refuses, it ends as off,
  // although a first run wanted it on.
  expect([loginItems.status(), settings.launchAtLogin]).toEqual(expected)
})

it('leaves a start at sign-in off that the person turned off', async () => {
  const program = new TestProgram(testSeams({ build: { isPackaged: true } }))
  await program.start()
  program.environment.setLaunchAtLogin(false)
  await program.restart()
  expect(program.seams.loginItems.status()).toBe('notRegistered')
})

it('shows the welcome to who follows nothing, and asks nobody for permission', async () => {
  const fresh = new TestProgram(testSeams())
  await fresh.start()
  expect([fresh.environment.onboarding.isActive, fresh.seams.notifier.timesAsked]).toEqual([true, 0])

  const { program, seams } = follower()
  // The state in which asking would be possible. Even then a start must leave the question for
  // later.
  seams.notifier.permission = 'notDetermined'
  await program.start()
  expect([program.environment.onboarding.isActive, seams.notifier.timesAsked]).toEqual([false, 0])
})

it('starts from what can be read of its files', async () => {
  const seams = testSeams()
  const pinnedEventIds = ['a', 'b', 'c', 'd', 'e']
  const settings = { ...AppSettings.make(), pinnedEventIds }
  const path = join(seams.dataFolder, 'settings.json')
  writeFileSync(path, JSON.stringify(AppSettings.encode(settings)))
  const { environment } = new TestProgram(seams)
  // Of five stored pins the last three remain. The files are read while the program is built, so
  // no start is needed here.
  expect(environment.settingsStore.settings.pinnedEventIds).toEqual(['c', 'd', 'e'])
  expect(environment.firstRun).toBe(false)

  writeFileSync(path, 'not JSON')
  const damaged = new TestProgram(seams).environment
  // A damaged file gives the default settings but doesn't count as a first run, which would turn
  // the start at sign-in on again.
  expect([damaged.firstRun, damaged.settingsStore.settings.pinnedEventIds]).toEqual([false, []])
  expect(seams.logged.join()).toContain('settings.json unreadable')
})

it('tells nothing but its reminder of a match that is followed by itself, also where an older version followed it', async () => {
  const seams = testSeams({ start: kickOff - 30 * MINUTE })
  const { dataFolder, service } = seams
  const startTime = new Date(kickOff).toISOString()
  const follow = (id: string, members: object) => {
    return { id, sport: 'football', homeName: id, awayName: 'Southport', startTime, ...members }
  }
  // The three forms a stored follow can take: the flag set, the flag off, and no flag at all. All
  // of them must behave alike.
  const events = [
    follow('Aston', { onlyReminds: true }),
    follow('Bexley', { onlyReminds: false }),
    follow('Corby', {}),
  ]
  // Without leads the rule is disabled, so Corby has no reminder and must stay silent throughout.
  const reminder = (...leads: number[]) => ({ rule: { leads, enabled: leads.length > 0 }, startTime })
  const matchReminderRules = { Aston: reminder(10), Bexley: reminder(5), Corby: reminder() }
  writeFileSync(join(dataFolder, 'follows.json'), JSON.stringify({ events }))
  writeFileSync(join(dataFolder, 'settings.json'), JSON.stringify({ matchReminderRules }))
  const copies = (phase: Phase, home = 0) =>
    events.map(({ id }) => match('football', phase, { id, home: side(id, id), score: { home, away: 0 } }))

  service.matches = copies('scheduled')
  const program = new TestProgram(seams)
  await program.start()
  await program.pass(30 * minute)
  // The first round brings the kick-off at 0–0, the second a goal at 1–0. Neither may be told for
  // these matches.
  for (const goals of [0, 1]) {
    service.live = copies('live', goals)
    await program.pass(minute)
  }
  // Makes sure that the matches did arrive as live; otherwise the silence checked next would prove
  // nothing.
  expect(program.environment.state.liveEvents).toHaveLength(3)
  expect(program.takeTold().map((line) => line.split(' | ')[0])).toEqual([
    'Aston v Southport kicks off at 15:00 (in 10 min)',
    'Bexley v Southport kicks off at 15:00 (in 5 min)',
  ])
})

it('says that the disk refuses a change, and writes it as soon as it can, at the latest when it stops', async () => {
  const { program, seams } = follower()
  await program.start()
  const { environment } = program
  const [follows, settings] = ['follows.json', 'settings.json'].map((name) => join(seams.dataFolder, name))
  const fill = (path: string) => {
    rmSync(path, { force: true })
    // A folder with something in it can't be replaced by a file, so saving to this path fails
    // until the folder is removed.
    mkdirSync(join(path, 'in the way'), { recursive: true })
  }
  const told: (true | undefined)[] = []
  environment.saves.onChange(() => told.push(snapshotSections(environment).unsaved))
  // No tick comes meanwhile.
  seams.monitors.setOnline(false)
  seams.monitors.onWillSleep?.()
  fill(follows!)
  environment.followStore.unfollowTeam(fixture.home!.id)
  await program.pass(0)
  // A refused write isn't reported at once. Only when it still fails within the next minute is it
  // told, and then once, however often it was tried.
  expect(told).toEqual([])
  await program.pass(minute)
  expect(told).toEqual([true])
  rmSync(follows!, { recursive: true })
  // With the path free again, the change is written within ten seconds and the warning is
  // withdrawn, without another change by the person.
  await program.pass(10)
  expect(told).toEqual([true, undefined])
  expect(readFileSync(follows!, 'utf8')).not.toContain(fixture.home!.id)

  fill(settings!)
  environment.settingsStore.setFavouriteSports(['tennis'])
  await program.pass(0)
  rmSync(settings!, { recursive: true })
  // No time passes between the stop and the reading, so the outstanding settings must be on disk
  // before `stop` returns.
  environment.stop()
  expect(readFileSync(settings!, 'utf8')).toContain('tennis')
})

it('saves each file once for all that is done in one go, and before anything of it is told', async () => {
  const { program, seams, service } = follower()
  const saves = vi.spyOn(JSONFileStore.prototype, 'save')
  onTestFinished(() => saves.mockRestore())
  const take = () => {
    // The spy still lets the real save run. Its contexts are the stores that `save` was called on,
    // whose paths tell which file was written.
    const names = saves.mock.contexts.map((file) => basename((file as unknown as { path: string }).path))
    saves.mockClear()
    return names.filter((name) => !['aliases.json', 'metrics.json'].includes(name))
  }
  await program.start()
  expect(take()).toEqual(['follows.json', 'snapshot.json'])
  await program.restart()
  // The follows haven't changed since they were saved, so a restart leaves their file alone.
  expect(take()).toEqual(['snapshot.json'])
  service.teams[fixture.away!.id] = { next: [fixture] }
  program.environment.followStore.followTeam(fixture.away!, 'football', undefined, new Set(['goal']))
  await program.pass(0)
  expect(take()).toEqual(['follows.json', 'snapshot.json'])

  service.live = [live()]
  await program.pass(31 * minute)
  take()
  const known: string[] = []
  // Reads the file at the very moment of the announcement. The goal must already be in it; told
  // first and saved later, it could be told again if the process ended in between.
  seams.scoreBar.announce = () => known.push(readFileSync(join(seams.dataFolder, 'snapshot.json'), 'utf8'))
  service.live = [live(1)]
  await program.pass(10)
  expect(take()).toEqual(['snapshot.json'])
  expect(known).toEqual([expect.stringContaining('fb:m:1:goal:')])
})

// Limited to Linux because the unreadable file is one of its `/proc` entries.
it.runIf(process.platform === 'linux')(
  'begins without the files that the person may not read, and keeps them aside',
  () => {
    const seams = testSeams()
    const names = ['follows.json', 'settings.json', 'snapshot.json']
    // Nobody may read this one, whoever asks.
    for (const name of names) symlinkSync('/proc/sys/vm/compact_memory', join(seams.dataFolder, name))
    new TestProgram(seams)
    const kept = readdirSync(seams.dataFolder).filter((name) => name.includes('.corrupt-'))
    expect(kept.map((name) => name.replace(/\.corrupt-.*/, ''))).toEqual(names)
  },
)

// --- where the main window goes ---

it('opens links and the presses on notifications where they point', async () => {
  const program = new TestProgram(testSeams())
  const { environment, navigations, seams } = program
  // The service knows this team but gives no name, so the pack shows its id instead. The other id
  // in the link is unknown and ends up under `unresolved`.
  seams.service.teams['es:tm:7'] = {}
  const named = { kind: 'team', id: 'es:tm:7', name: 'es:tm:7', sport: 'esports' }
  const pack = { title: 'A Tallyfin follow pack', entries: [named], refollow: [], skipped: 0 }
  for (const link of [
    'tallyfin://match?id=fb:m:1',
    'https://tallyfin.example/m/fb:m:2',
    'tallyfin://browse',
    'tallyfin://follow?ids=es:tm:7,es:tm:8',
  ]) {
    await environment.handle(link)
  }
  environment.handleToast('digest:week:2026-10-19', undefined, { digest: 'week' })
  environment.handleToast('bundle:1:15', 'OPEN', { weekTime: '2026-10-17T15:00:00Z' })
  // A time that can't be read still opens the followed matches, only without a week to focus on.
  environment.handleToast('bundle:1:15', 'OPEN', { weekTime: 'soon' })
  // A focus waits for the next navigation, and a later one replaces it: the push below gets
  // `recent`, not the week. It is used up by that, so the show after it has none.
  environment.router.focusWeek(kickOff)
  environment.router.focusRecent()
  environment.navigate('push', { kind: 'following' })
  environment.navigate('show', { kind: 'following' })
  expect(navigations).toEqual([
    { how: 'show', route: { kind: 'event', id: 'fb:m:1' } },
    { how: 'show', route: { kind: 'event', id: 'fb:m:2' } },
    { how: 'show', route: { kind: 'browse' } },
    { how: 'show', route: { kind: 'followPack', preview: { ...pack, unresolved: ['es:tm:8'] } } },
    { how: 'show', route: { kind: 'following' }, focus: { kind: 'weekTop' } },
    { how: 'show', route: { kind: 'following' }, focus: { kind: 'week', time: kickOff } },
    { how: 'show', route: { kind: 'following' } },
    { how: 'push', route: { kind: 'following' }, focus: { kind: 'recent' } },
    { how: 'show', route: { kind: 'following' } },
  ])

  await environment.handle(`gopher://${'x'.repeat(200)}?secret=1`)
  expect(seams.logged.at(-1)).toBe(`Ignored a link Tallyfin does not read: gopher://${'x'.repeat(51)}`)
})
