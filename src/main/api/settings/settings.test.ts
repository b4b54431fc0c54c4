/*
 * Drives the settings, quick, startup and onboarding calls by name through an ApiStage, as a page
 * would, and checks the stored settings, the follows, the requests sent or the refusals. Each test
 * starts from a new stage, and some replace it with one that has another build or display. The two
 * refusal tests come first and cover bad input in bulk; the rest follow what a person does, in
 * order, so later steps in a test build on earlier ones.
 */
import { beforeEach, expect, it } from 'vitest'
import { SearchResult } from '../../../core/model/SearchResult'
import { MINUTE } from '../../../core/time/iso'
import type { FeedbackRequest } from '../../../core/ui/settings/FeedbackRequest'
import { ApiStage } from '../../../testing/ApiStage'
import { display } from '../../../testing/island'
import { kickOff, match } from '../../../testing/match'
import { catalogueRow } from '../../../testing/ScriptedService'

let stage: ApiStage
/**
 * The stage reads this through a function, so a test can swap the screens while its stage stands.
 */
let screens = [display()]
/**
 * One character more than the 200 that names may have.
 */
const long = 'x'.repeat(201)
const set = (key: string, value?: unknown) => stage.call('settings.set', key, value)
/**
 * Gives a call as a tuple, which expectRefusals takes as a row and stage.call takes spread out.
 */
const feedback = (...args: unknown[]) => ['settings.sendFeedback', ...args] as const
/**
 * The names of the usage events that wait in the metrics queue, in order.
 */
const features = () => stage.environment.metrics.state.queue.map(({ name }) => name)

beforeEach(() => {
  screens = [display()]
  stage = new ApiStage({ screens: () => screens })
})

// Each key is the reason expected for all the calls listed under it. The rows named 'constructor'
// make sure that names inherited from Object.prototype are not taken for settings, and the quiet
// hours row that pairs it with 1440 shows that names are checked before values.
it('refuses settings that it does not offer or read', () =>
  stage.expectRefusals({
    'a setting it does not offer': [
      ['settings.set', 'launchAtLogin', true],
      ['settings.set', 'constructor', true],
      ['settings.set', 7],
    ],
    'the logos and flags switch': [1, 'true', undefined].map((on) => ['settings.set', 'showArtwork', on]),
    'a place to open the stream it does not offer': [['settings.set', 'alarmOpensStream', 'tab']],
    'a time zone it does not know': [
      ...['', 'Mars/Olympus', 'x'.repeat(101), undefined].map(
        (zone) => ['settings.set', 'timeZoneId', zone] as const,
      ),
      ['onboarding.setTimeZone', ''],
    ],
    'quiet hours it cannot read': [
      ['settings.set', 'quietHours', {}],
      ['settings.set', 'quietHours', { startMinutes: 1440, constructor: 1 }],
    ],
    'a quiet hours start outside the day': [['settings.set', 'quietHours', { startMinutes: 1440 }]],
    'a weekly plan day it does not offer': [['settings.set', 'digests', { weeklyDay: 0 }]],
    'a display it does not know': [
      ['settings.set', 'islandDisplay', null],
      ['settings.set', 'islandDisplay', { kind: 'display', id: '7' }],
    ],
    'a display that is not connected': [
      ['settings.set', 'islandDisplay', { kind: 'display', id: 'away', name: '' }],
    ],
    'the Wayland switch': [['settings.setRunAsWaylandApp', 'yes']],
    'a switch this system does not offer': [['settings.setRunAsWaylandApp', true]],
    'sports it cannot read': [['settings.setFavouriteSports', 'tennis']],
    'a sport it does not know': [
      ['settings.setFavouriteSports', ['tennis', 'darts']],
      ['settings.setSportSound', 'darts', 'alarm-bell'],
      ['onboarding.search', 'north', 'darts'],
    ],
    'an alert level it does not know': [
      ['settings.setDefaultAlertLevel', null],
      ['settings.setSportAlertLevel', 'loud', 'darts'],
      ['settings.setSportAlertLevel'],
    ],
    'a reminder it does not offer': [['settings.toggleReminderPreset', 30]],
    'a custom reminder it does not offer': [
      ['settings.chooseCustomReminder', 7],
      ['settings.chooseCustomReminder'],
    ],
    'a sound it does not know': [
      ['settings.setSportSound', 'tennis', 'alarm-bell'],
      ['settings.setSportSound', 'tennis'],
    ],
    'a pause it does not offer': [['quick.pauseAlerts', 'day']],
    'a switch': [
      ['quick.setScoresHidden', 1],
      ['startup.setEnabled', 'on'],
      ['onboarding.setShareUsageData'],
    ],
  }))

it('refuses feedback that the form cannot have sent, and choices that the welcome does not show', async () => {
  const crash = { reportDate: 1, crashedAt: 1 }
  // Some rows break two rules at once and so fix the order of the checks: blank text with
  // 'me@home' is refused for its message, and a missing level with an empty team id for its level.
  // The long address has 310 + 12 = 322 characters, over the limit of 320, and the long message is
  // one over its own.
  await stage.expectRefusals({
    'a message it cannot read': [feedback('x'.repeat(20_001), 7), feedback()],
    'a reply address it cannot read': [
      feedback('Hello', null),
      feedback('Hello', 'me@home'),
      feedback('Hello', `${'x'.repeat(310)}@example.com`),
    ],
    'an empty message': [feedback(' \n\u0007', 'me@home')],
    'a feedback form it cannot read': [
      null,
      {},
      { kind: 'crash', crash: { ...crash, crashedAt: -1 } },
      { kind: 'crash', crash: { ...crash, type: '' } },
      { kind: 'derby', home: '', away: 'b', competition: '' },
    ].map((kind) => feedback('Hello', '', kind)),
    'a search it cannot run': [['onboarding.search', long, 'darts']],
    'a team it does not know': [
      ['onboarding.toggleTeam', { id: 'a' }, 'football'],
      ['onboarding.setLevel', null, ''],
    ],
    'a competition it does not know': [['onboarding.toggleCompetition', '']],
    'a competition it has not loaded': [['onboarding.toggleCompetition', 'fb:lg:1']],
    'a level it does not know': [
      ['onboarding.setDefaultLevel', 'loud'],
      ['onboarding.setLevel', undefined, ''],
    ],
    'a team that was not followed in this run': [['onboarding.setLevel', 'silent', 'fb:tm:1']],
    'a reminder time it does not offer': [['onboarding.setDefaultReminder', { minutes: 30 }]],
    'a scores choice it does not know': [['onboarding.setScores', 'hidden']],
  })
  stage = new ApiStage({}, { build: { supportEmail: '' } })
  // The message 7 would be refused too, so this also shows that the support address is checked
  // before anything else.
  await stage.expectRefusals({ 'feedback in a build with no support address': [feedback(7)] })
})

it('changes of the quiet hours only what was touched', async () => {
  // The calls start together, without waiting for one another. If a patch replaced the whole
  // value, the second would undo the first.
  await Promise.all([
    set('quietHours', { enabled: true }),
    set('quietHours', { startMinutes: 0 }),
    set('digests', { weeklyDay: 7 }),
  ])
  // The end of 420, which is 07:00, was not sent and keeps its default, as does the weekly time of
  // 540, or 09:00, below.
  expect(stage.settings.quietHours).toEqual({ enabled: true, startMinutes: 0, endMinutes: 420 })
  expect(stage.settings.digests).toMatchObject({ weeklyDay: 7, weeklyMinute: 540 })
})

it('marks the usage notice seen with its switch, and counts each time that Discord is turned on', async () => {
  // Turning the switch off counts as having read the notice just as turning it on does.
  await set('shareUsageData', false)
  expect(stage.settings).toMatchObject({ shareUsageData: false, usageNoticeSeen: true })
  await set('shareUsageData', true)
  // The second true changes nothing in the settings yet is counted again; the false is not
  // counted, which leaves two events.
  for (const isOn of [true, true, false]) await set('discordPresence', isOn)
  expect(features()).toEqual(['discord_on', 'discord_on'])
})

it('keeps the chosen display while it is away', async () => {
  const choice = { kind: 'display', id: screens[0]!.displayId, name: '' }
  expect(await stage.call('settings.displays')).toEqual([
    { id: choice.id, name: screens[0]!.name, isPrimary: screens[0]!.isPrimary },
  ])
  await set('islandDisplay', choice)
  // The only screen left has an empty id, so the chosen one is away, and the list of displays
  // below comes out empty.
  screens = [{ ...display(), displayId: '' }]
  // Accepted because the id is the stored one. The new name is kept and the extra member dropped.
  await set('islandDisplay', { ...choice, name: 'Desk', more: 1 })
  expect(stage.settings.islandDisplay).toEqual({ ...choice, name: 'Desk' })
  expect(await stage.call('settings.displays')).toEqual([])
  // The id means nothing for the automatic choice and must not be stored with it.
  await set('islandDisplay', { kind: 'automatic', id: 7 })
  expect(stage.settings.islandDisplay).toEqual({ kind: 'automatic' })
})

it('ticks the leads of the default reminder', async () => {
  // Makes one call and returns whether the rule is on, followed by the minutes of its leads.
  const leads = async (call: string, minutes: number | null) => {
    await stage.call(`settings.${call}`, minutes)
    const { defaultReminderRule: rule } = stage.settings
    return [rule.enabled, ...rule.leads.map((lead) => lead.minutes)]
  }
  // The rule starts with 15 alone, so unticking it leaves no lead and turns the rule off.
  expect(await leads('toggleReminderPreset', 15)).toEqual([false])
  // Ticking a preset turns the rule on again.
  expect(await leads('toggleReminderPreset', 60)).toEqual([true, 60])
  // The custom lead of 45 is placed before 60, since the leads stand in rising order.
  expect(await leads('chooseCustomReminder', 45)).toEqual([true, 45, 60])
  // There is one custom lead at a time: 90 takes the place of 45, while the preset 60 stays.
  expect(await leads('chooseCustomReminder', 90)).toEqual([true, 60, 90])
  // Choosing the same custom lead again must not remove it, unlike ticking a preset twice.
  expect(await leads('chooseCustomReminder', 90)).toEqual([true, 60, 90])
  // Null takes away the custom lead only, and the second null finds none and changes nothing.
  expect(await leads('chooseCustomReminder', null)).toEqual([true, 60])
  expect(await leads('chooseCustomReminder', null)).toEqual([true, 60])
})

it('takes null for none', async () => {
  await set('timeZoneId', 'Asia/Bangkok')
  await stage.call('settings.setSportAlertLevel', 'silent', 'tennis')
  await stage.call('settings.setSportSound', 'football', 'drum')
  await stage.call('settings.setSportSound', 'tennis', 'horn')
  const { timeZoneId, sportAlertLevels, sportSounds } = stage.settings
  expect([timeZoneId, sportAlertLevels, sportSounds]).toEqual([
    'Asia/Bangkok',
    { tennis: 'silent' },
    { football: 'drum', tennis: 'horn' },
  ])
  // Each null clears one choice; the sound for football, which was not touched, has to remain.
  await set('timeZoneId', null)
  await stage.call('settings.setSportAlertLevel', null, 'tennis')
  await stage.call('settings.setSportSound', 'tennis', null)
  // The keys are compared because the name itself has to be gone, not merely hold undefined.
  expect(Object.keys(stage.settings)).not.toContain('timeZoneId')
  expect([stage.settings.sportAlertLevels, stage.settings.sportSounds]).toEqual([{}, { football: 'drum' }])
})

it('starts again as a Wayland app once the choice is saved', async () => {
  const told: string[] = []
  // Hides the imported helper of the same name within this test. Its save fails for false, in
  // place of a disk that cannot be written.
  const display = {
    save: ({ wayland }: { wayland: boolean }) => {
      if (!wayland) throw new Error('disk full')
      told.push('saved')
    },
    relaunch: () => void told.push('started'),
  }
  stage = new ApiStage({ display })
  // The error of the failed save reaches the caller, and the list checked at the end shows that no
  // start followed it.
  await expect(stage.call('settings.setRunAsWaylandApp', false)).rejects.toThrow('disk full')
  await stage.call('settings.setRunAsWaylandApp', true)
  // The order matters: an app started before the save could still read the old choice.
  expect(told).toEqual(['saved', 'started'])
})

it('sends feedback with what it says of the computer, and tells whether it was taken', async () => {
  const linuxFeedback = { prettyName: 'Ubuntu 24.04', model: 'Linux computer (x64)' }
  stage = new ApiStage({}, { build: { linuxFeedback } })
  expect(await stage.call('settings.feedbackDetails')).toMatchObject({
    macOS: 'Ubuntu 24.04',
    platform: 'linux',
  })
  const posts: unknown[] = []
  // Read by the fake fetch at the time of each call, so a later assignment changes the next
  // answer.
  let status = 204
  // Keeps the address and the parsed body of each post, so the test can look at what would have
  // left the computer.
  stage.seams.fetch = async (url, options) => {
    posts.push([url, JSON.parse(String(options?.body))])
    return new Response(null, { status })
  }
  const { environment } = stage
  const crash = { reportDate: kickOff, crashedAt: kickOff, type: 'SIGSEGV', more: 1 }
  expect(environment.serverBaseURL).toBe('https://service.test')
  // The message is empty, which a crash report may be, and the blanks around the address are
  // trimmed before it is checked.
  expect(await stage.call(...feedback('', ' me@example.com ', { kind: 'crash', crash }))).toBe(true)
  status = 200
  // Only the 204 counted as taken; a 200 is a success in HTTP but gives false here.
  expect(await stage.call(...feedback('Hello', ''))).toBe(false)
  expect(posts[0]).toMatchObject([
    'https://service.test/v1/feedback',
    { kind: 'crash', replyTo: 'me@example.com', crash: { type: 'SIGSEGV' }, details: { os: 'Ubuntu 24.04' } },
  ])
  // Nothing may lead from an address to the usage data.
  const sent = posts.map((post) => (post as [string, FeedbackRequest])[1].details.installId)
  // Two posts and the metrics give three ids, so a size of 3 means that no two are the same.
  expect(new Set([...sent, environment.metrics.state.installId]).size).toBe(3)
})

// --- the quick switches ---

it('pauses all alerts for an hour or the day, as was chosen last', async () => {
  const { facts, clock } = stage.seams
  facts.timeZone = 'Asia/Bangkok'
  // Months count from zero, so this is 17 October at 17:00 UTC, which is midnight in Bangkok,
  // seven hours ahead.
  const midnight = Date.UTC(2026, 9, 17, 17)
  // Collects the ends of all the mutes in a set; a single member means that they all end together.
  const ends = async (length: string) => {
    await stage.call('quick.pauseAlerts', length)
    return new Set(Object.values(stage.settings.temporaryMutes))
  }
  expect(await ends('hour')).toEqual(new Set([kickOff + 60 * MINUTE]))
  expect(await ends('tomorrow')).toEqual(new Set([midnight]))
  // The zone chosen in the settings goes before that of the computer, which is still Bangkok. New
  // York is four hours behind UTC in October, so its midnight falls at 04:00 UTC.
  await set('timeZoneId', 'America/New_York')
  expect(await ends('tomorrow')).toEqual(new Set([Date.UTC(2026, 9, 18, 4)]))
  // The clock moves on by 60 seconds, so an hour from then ends 61 minutes after kick-off. It also
  // replaces the longer pause set before.
  clock.advance(60)
  expect(await ends('hour')).toEqual(new Set([kickOff + 61 * MINUTE]))
  expect(await ends('off')).toEqual(new Set())
})

// --- the welcome ---

it('follows in the welcome what its search found', async () => {
  const { client } = stage.environment
  const asked: string[] = []
  // The second row belongs to another sport and has to be missing from what a football search
  // returns.
  let competitions = [catalogueRow('fb:lg:1'), { ...catalogueRow('es:lg:1'), sport: 'esports' }]
  // Notes the query that is really sent and reads the competitions when called, so the list can be
  // changed between searches.
  client.search = async (query) => {
    asked.push(query)
    const data = SearchResult.decodeOrThrow({ teams: [], competitions })
    return { data, stale: true, updatedAt: kickOff, sources: [], artwork: [] }
  }
  const search = (text: string) => stage.call('onboarding.search', text, 'football')
  // Two letters once trimmed, which is too few to ask the service; the list of queries below holds
  // only 'nor'.
  expect(await search('no ')).toEqual({ teams: [], competitions: [], stale: false })
  expect(await search('nor ')).toMatchObject({ competitions: [{ id: 'fb:lg:1' }], stale: true })
  await stage.call('onboarding.toggleCompetition', 'fb:lg:1')
  expect([asked, stage.follows.competitions]).toMatchObject([['nor'], [{ id: 'fb:lg:1' }]])

  // 200 new ids fill the store of found competitions and push out the first league. It is followed
  // by now, but that alone does not make it known to toggleCompetition.
  competitions = Array.from({ length: 200 }, (_, i) => catalogueRow(`fb:lg:x${i}`))
  await search('nor')
  await stage.expectRefusals({
    'a competition it has not loaded': [['onboarding.toggleCompetition', 'fb:lg:1']],
  })
})

it('has clubs that were picked without the service ready for what its search finds', async () => {
  const { program, environment, seams } = stage
  const { client, onboarding, syncEngine } = environment
  const { service } = seams
  service.failures = { '': 503 }
  onboarding.present()
  syncEngine.handleDidWake()
  // Picked while the service fails, under an id that its later list does not hold.
  await stage.call('onboarding.toggleTeam', { id: 'fb:tm:42', name: 'Arsenal' }, 'football')
  await program.pass(0)

  service.failures = {}
  service.generation = 2
  // The same club name under another id, which lets the sync match the pick by its name.
  const row = {
    id: 'fb:tm:902',
    name: 'Arsenal',
    country: 'England',
    sport: 'football',
    aliases: ['Arsenal'],
  }
  service.aliases = [row]
  const data = SearchResult.decodeOrThrow({ teams: [], competitions: [] })
  // The follows do not come from this generation yet, so the answer counts as foreign and search
  // asks for a sync.
  const generation = { football: 2 }
  client.search = async () => ({
    data,
    generation,
    stale: false,
    updatedAt: kickOff,
    sources: [],
    artwork: [],
  })
  await stage.call('onboarding.search', 'liv', 'football')
  await program.pass(0)
  // The pick now has the service's id, none is left unmatched, and the follows have moved to
  // generation 2.
  expect(stage.follows).toMatchObject({ teams: [{ id: row.id }], unmatched: [], footballGeneration: 2 })
  // The run has to take over the new id as well, or setLevel would refuse the team that was just
  // picked.
  expect([...onboarding.runTeamIds]).toEqual([row.id])
})

it('lays out the first alerts in the welcome', async () => {
  const { home } = match()
  // Has to come before setLevel, which takes only teams that were followed in this run.
  await stage.call('onboarding.toggleTeam', home, 'football')
  await stage.call('onboarding.setLevel', 'silent', home!.id)
  expect(stage.follows.teams).toMatchObject([{ id: home!.id, level: 'silent' }])
  // 60 is among the presets; the refusal test above sends 30, which is not.
  await stage.call('onboarding.setDefaultReminder', { minutes: 60 })
  expect(stage.settings.defaultReminderRule.leads).toEqual([{ minutes: 60 }])
  expect(await stage.call('onboarding.refreshPermission')).toBe('allowed')
  await stage.call('onboarding.sendTestAlert')
  // The title and the body of the one alert delivered, joined by a bar.
  expect(stage.program.takeTold()).toEqual(['Tallyfin test alert | This is how your alerts will reach you.'])
})
