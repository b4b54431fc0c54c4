/*
 * Checks how usage data is written and read back: the stored form of events, the parsing of
 * reminder identifiers, the naming of operating systems and the recovery of a damaged state file.
 * The cases call the real objects with literal input, and one fixed moment takes the place of the
 * clock, so the results do not depend on when the tests run.
 */
import { expect, it } from 'vitest'
import { match } from '../../testing/match'
import { FollowedEvent } from '../follows/FollowedEvent'
import { FollowedMoment } from '../follows/FollowedMoment'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import { JSONCoding } from '../json/JSONCoding'
import { ReminderLead } from '../model/ReminderLead'
import { AppFacts } from './AppFacts'
import { FeatureUse } from './FeatureUse'
import { linuxOsValue, linuxPrettyName } from './linuxOs'
import { MetricEvent } from './MetricEvent'
import { MetricsState } from './MetricsState'
import { ReminderIdentifier } from './ReminderIdentifier'
import { WindowsOs } from './WindowsOs'

/**
 * Months count from zero here, so 9 is October and this equals the 2026-10-13T19:50:00.000Z in the
 * literal texts below.
 */
const at = Date.UTC(2026, 9, 13, 19, 50)

it('writes an event as the service reads it, and refuses values it has no place for', () => {
  const text = '{"at":"2026-10-13T19:50:00.000Z","name":"share_created","props":{"sport":"football"}}'
  const event = MetricEvent.shareCreated('football', at)
  expect(JSONCoding.encode(event, MetricEvent.codec)).toBe(text)
  expect(JSONCoding.decode(text, MetricEvent.codec)).toEqual(event)
  // This time has no milliseconds and still decodes, so both spellings must stay readable.
  const withValue = (value: unknown) => ({ name: 'x', at: '2026-10-13T19:50:00Z', props: { value } })
  expect(MetricEvent.decode(withValue([]))?.props).toEqual({ value: [] })
  // A fraction, a null, an object and a list that mixes text with numbers are refused, while the
  // empty list above passes.
  for (const value of [2.5, null, { a: 1 }, ['a', 1]]) {
    expect(() => MetricEvent.decodeOrThrow(withValue(value))).toThrow('Not a metric value')
  }
})

it('names every feature', () => {
  const uses = [
    FeatureUse.alarmArmed,
    FeatureUse.estimateShown,
    FeatureUse.clashResolved,
    FeatureUse.shieldOn,
    FeatureUse.calendarOn,
    FeatureUse.digestSent,
    FeatureUse.shortcutRun,
    FeatureUse.focusFilterSet,
    FeatureUse.discordOn,
    FeatureUse.momentFollowed('derbies'),
  ]
  // Names are matched by position, so a feature added to the list above needs its name at the same
  // place here.
  expect(uses.map((use) => MetricEvent.feature(use, at).name)).toEqual([
    'alarm_armed',
    'estimate_shown',
    'clash_resolved',
    'shield_on',
    'calendar_on',
    'digest_sent',
    'shortcut_run',
    'focus_filter_set',
    'discord_on',
    'moment_followed',
  ])
  expect(MetricEvent.feature(FeatureUse.momentFollowed('derbies'), at).props).toEqual({ kind: 'derbies' })
})

it('counts what is followed, a moment with its sport and a single match not at all', () => {
  const single = FollowedEvent.from(match('football'))
  expect(MetricEvent.followsSelected(FollowsState.make({ events: [single] }), at)).toBeUndefined()
  const follows = FollowsState.make({
    teams: [FollowedTeam.make({ id: 'at:p:1', name: 'A. Player', sport: 'tennis', alertKinds: new Set() })],
    moments: [FollowedMoment.make({ kind: 'derbies', scope: 'es:tm:1', name: 'Some team' })],
  })
  // One team and one moment make the count of 2. The moment, scoped to "es:tm:1", counts as
  // esports, and the sports are expected in alphabetical order although the tennis team is given
  // first.
  expect(MetricEvent.followsSelected(follows, at)?.props).toEqual({ count: 2, sports: ['esports', 'tennis'] })
})

it('reads which reminder was opened', () => {
  expect(ReminderIdentifier.parse('rem:fb:fx:1:15')).toEqual({
    eventId: 'fb:fx:1',
    lead: ReminderLead.fifteenMinutes,
    bundled: false,
  })
  expect(ReminderIdentifier.parse('bundle:2940:60')).toEqual({ lead: ReminderLead.oneHour, bundled: true })
  // Each breaks one rule: an empty subject, minutes that are no valid lead, a sign or a decimal
  // point where only digits may stand, a bundle slot that is no whole number, or an unknown kind.
  const others = ['rem::15', 'rem:x:10081', 'rem:x:-5', 'rem:x:1.5', 'bundle:x:15', 'alarm:x', 'bundle::15']
  expect(others.filter((identifier) => ReminderIdentifier.parse(identifier))).toEqual([])
  expect(MetricEvent.reminderOpened('rem:fb:fx:1:15', at)?.props).toEqual({
    lead: 15,
    bundled: false,
    sport: 'football',
  })
  expect(MetricEvent.reminderOpened('bundle:2940:60', at)?.props).toEqual({ lead: 60, bundled: true })
  // The identifier is well formed, with "zz:1" as its match, but no event comes of it, unlike the
  // "fb" one above.
  expect(MetricEvent.reminderOpened('rem:zz:1:15', at)).toBeUndefined()
})

// The rows sit on the boundaries: build 22000 is the first called 11, 21999 is still 10, and 999
// is too low to name an edition. Without an edition the feedback text is the trimmed release
// itself.
it.each([
  ['10.0.22000', 'win11.22000', '11 (10.0.22000)'],
  [' 10.0.21999 ', 'win10.21999', '10 (10.0.21999)'],
  ['10.0.999', 'win', '10.0.999'],
  ['6.3.9600', 'win', '6.3.9600'],
  ['', 'win', ''],
])('names the Windows of kernel %j', (release, prop, feedback) => {
  expect([WindowsOs.prop(release), WindowsOs.feedbackText(release)]).toEqual([prop, feedback])
})

// The fourth row reaches the length limit: "linux." and 33 letters make 39 characters, the joining
// dot is the 40th, and the cut leaves that dot to be stripped. The third shows that a version is
// dropped when the ID yields nothing, though the readable name still uses it.
it.each([
  [
    'ID="Ubuntu"\r\nVERSION_ID="24.04"\nPRETTY_NAME="Ubuntu 24.04 \\"LTS\\""',
    'linux.ubuntu.24.04',
    'Ubuntu 24.04 "LTS"',
  ],
  ["# a comment\nID=arch\nNAME='Arch Linux'", 'linux.arch', 'Arch Linux'],
  ['ID=!\nPRETTY_NAME=\nNAME=Fedora Linux\nVERSION_ID=41', 'linux', 'Fedora Linux 41'],
  [
    `ID=${'a'.repeat(33)}\nVERSION_ID=..5\nPRETTY_NAME=${'é'.repeat(40)}`,
    `linux.${'a'.repeat(33)}`,
    'é'.repeat(32),
  ],
  [undefined, 'linux', 'Linux'],
])('names the Linux of %j', (osRelease, value, prettyName) => {
  expect([linuxOsValue(osRelease), linuxPrettyName(osRelease)]).toEqual([value, prettyName])
})

it('tells only what it knows about the installation', () => {
  const full = { os: 'linux.arch', shortVersion: '1.2.0', arch: 'x64', lang: 'pt_BR', channel: 'deb' }
  expect(AppFacts.props(AppFacts.make(full))).toEqual({
    version: '1.2.0',
    build: 1,
    os: 'linux.arch',
    platform: 'linux',
    arch: 'x64',
    lang: 'pt',
    channel: 'deb',
  })
  // Unusable facts are left out or bounded: the build is capped at 100,000, "ia32" and "x" vanish,
  // and "deb" is not reported for Windows. The missing version becomes "0".
  const odd = { os: 'win', bundleVersion: '9999999', arch: 'ia32', lang: 'x', channel: 'deb' }
  expect(AppFacts.props(AppFacts.make(odd))).toEqual({
    version: '0',
    build: 100_000,
    os: 'win',
    platform: 'windows',
  })
  expect(AppFacts.archOf('x64', true)).toBe('arm64')
})

it('keeps of a damaged file whatever can be read', () => {
  const fresh = '00000000-0000-4000-8000-000000000001'
  const decode = (raw: unknown) => MetricsState.decode(raw, () => fresh)
  // The capital letters make the id invalid, so a fresh one replaces it and lastSentAt is cleared
  // with it. The queued event has no time and is not kept, "yes" is no boolean and falls back to
  // false, and the unknown key is ignored.
  const stored = {
    installId: '0F8FAD5B-D9CB-469F-A165-70867728950E',
    queue: [{ name: 'week_viewed', props: {} }],
    firstLaunchRecorded: true,
    noticeArmed: 'yes',
    lastSentAt: '2026-10-13T19:50:00.000Z',
    lastActiveDay: '2026-10-13',
    from: 'a newer build',
  }
  const state = { ...MetricsState.make(fresh), firstLaunchRecorded: true, lastActiveDay: '2026-10-13' }
  expect(decode(stored)).toEqual(state)
  // In lower case the same id is valid, so the stored time of the last send survives.
  expect(decode({ ...stored, installId: stored.installId.toLowerCase() }).lastSentAt).toBe(at)
  expect(decode(MetricsState.encode(state))).toEqual(state)
  expect(() => decode([])).toThrow('metrics.json is not an object')
})
