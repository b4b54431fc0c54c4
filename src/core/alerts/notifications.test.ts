/*
 * Pins down the text, buttons, sound and urgency of notifications on their way to the desktop. A
 * candidate is composed into an alert, whose defaults are filled in when it is made, and the alert
 * is then turned into the content that the desktop shows. The tests enter this path at different
 * points: some compose from a match, others start from a bare alert and override single fields.
 * They compare whole objects where an extra or missing field would matter.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { AlertCandidate } from '../happenings/AlertCandidate'
import type { Event } from '../model/Event'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { MINUTE } from '../time/iso'
import { AlertComposer } from './AlertComposer'
import { ClipLink } from './ClipLink'
import { ComposedAlert } from './ComposedAlert'
import { actionsOf } from './NotificationActions'
import { NotificationContentFactory } from './NotificationContentFactory'
import { NotificationIDs } from './NotificationIDs'
import { SoundCatalog } from './SoundCatalog'

const registry = new RendererRegistry()

describe('what the desktop shows', () => {
  // The smallest possible alert: about no match and not urgent. A test overrides only the fields
  // it is about.
  const content = (fields: Partial<Parameters<typeof ComposedAlert.make>[0]>) =>
    NotificationContentFactory.make(
      ComposedAlert.make({ identifier: 'i', title: 't', body: 'b', timeSensitive: false, ...fields }),
    )

  it('has neither buttons nor company when it is about no match', () => {
    // Without a match, category, thread and subtitle are empty strings and userInfo an empty
    // object, not undefined. The strict list of fields keeps that so.
    expect(content({ sound: 'whistle' })).toEqual({
      title: 't',
      body: 'b',
      sound: { kind: 'named', fileName: 'whistle.wav' },
      categoryIdentifier: '',
      threadIdentifier: '',
      subtitle: '',
      userInfo: {},
      interruptionLevel: 'active',
    })
    // With a category but no match, the thread is the category in lower case, so notifications of
    // one sort are grouped together.
    expect(content({ category: 'REWARD', detailsURL: 'https://example.com' })).toMatchObject({
      categoryIdentifier: 'REWARD',
      threadIdentifier: 'reward',
      userInfo: { detailsURL: 'https://example.com' },
    })
  })

  it('carries what its buttons need', () => {
    // The time is written in whole seconds, so the extra 250 milliseconds are dropped and reading
    // it back gives the kick-off exactly.
    const { userInfo } = content({ category: 'BUNDLE', weekTime: kickOff + 250 })
    expect(userInfo).toEqual({ weekTime: '2026-10-17T15:00:00Z' })
    expect(NotificationIDs.weekTime(userInfo)).toBe(kickOff)
    // A missing value, an unreadable text and a number all give undefined instead of throwing. An
    // empty Array(3) passes here because toEqual treats its holes as undefined.
    expect([{}, { weekTime: 'soon' }, { weekTime: 5 }].map(NotificationIDs.weekTime)).toEqual(Array(3))
    expect(actionsOf('REMINDER_WATCH').map(({ title }) => title)).toEqual([
      'Watch',
      'Open',
      'Watch later',
      'Mute match',
    ])
  })

  it('is urgent when it should be, and never when it is silent', () => {
    expect(content({ timeSensitive: true })).toMatchObject({
      interruptionLevel: 'timeSensitive',
      sound: { kind: 'default' },
    })
    // Silence wins over both urgency and a chosen sound: the alert becomes passive and plays
    // nothing.
    expect(content({ timeSensitive: true, silent: true, sound: 'horn' })).toMatchObject({
      interruptionLevel: 'passive',
      sound: { kind: 'none' },
    })
  })
})

describe('a live alert', () => {
  const clips = [{ url: 'https://example.com/clip', title: '' }]
  // Fixes every argument but the candidate. The sound 'bell' therefore turns up in each composed
  // alert that is compared in full.
  const compose = (candidate: AlertCandidate) => AlertComposer.compose(candidate, registry, true, 'bell')

  it('offers the highlights of a match that is over, and the recording of one that begins', () => {
    const event = match('football', 'finished', { clips })
    // The clip leads to both the MATCH_CLIP category and the clipURL field. The identifier starts
    // with the match id and the kind, so alerts of different kinds for one match do not replace
    // each other.
    expect(compose(AlertCandidate.forEvent('fullTime', event))).toEqual({
      identifier: 'fb:m:1:fullTime:-',
      title: '⚽ Full time — Northgate 0–0 Southport',
      body: 'First League',
      eventId: 'fb:m:1',
      timeSensitive: true,
      category: 'MATCH_CLIP',
      clipURL: 'https://example.com/clip',
      subtitle: 'Football',
      sound: 'bell',
    })
    // The same match with the same clip gets other buttons for other kinds: the kind decides
    // first, and a goal ignores the clip.
    expect(compose(AlertCandidate.forEvent('kickoff', event)).category).toBe('MATCH_START')
    expect(compose(AlertCandidate.forEvent('goal', event)).category).toBe('MATCH')
  })

  it('takes the place of an earlier one without a sound', () => {
    const goal = AlertCandidate.forEvent('goal', match('football', 'live'))
    // The given identifier takes the place of the one built from match and kind, which lets the
    // new notification replace the earlier one. Being silent, it is not time-sensitive either.
    expect(compose({ ...goal, notificationIdentifier: 'banner', silent: true })).toMatchObject({
      identifier: 'banner',
      silent: true,
      timeSensitive: false,
    })
  })

  it('sums up an absence with a dot between matches alone, and names its source for esports', () => {
    const drivers = ['Swift', 'Olm'].map((name, index) => ({ position: index + 1, driver: side(name, name) }))
    const events = [
      match('football', 'finished'),
      match('esports', 'live', { score: { home: 0, away: 1 }, status: { periodLabel: 'Game 2' } }),
      match('formula-1', 'finished', { stageName: 'Lowland Grand Prix', round: 'Race', results: drivers }),
    ]
    // The dot is kept for separating matches, so within one match the parts are joined by commas,
    // as in "Northgate 0–1 Southport, G2". The source follows once, after the last match.
    const summary = compose(AlertCandidate.awaySummary(kickOff, events, []))
    expect(summary).toEqual({
      identifier: 'away:2026-10-17T15:00:00Z',
      title: 'While you were away',
      body: 'NOR 0–0 SOU FT · Northgate 0–1 Southport, G2 · Lowland Grand Prix, Race: 1 Swift, 2 Olm · Source: PandaScore',
      timeSensitive: false,
      category: 'MATCH',
      sound: 'bell',
    })
  })

  it('names every match of an absence for which Windows has room', () => {
    const lines = (count: number) =>
      compose(
        AlertCandidate.awaySummary(
          kickOff,
          Array.from({ length: count }, () => match('football', 'finished')),
          [],
        ),
      ).body.split(' · ')
    const line = 'NOR 0–0 SOU FT'
    // A line has 14 characters and a separator 3, so 117 matches make 117 × 14 + 116 × 3 = 1986
    // characters, and all are listed.
    expect(lines(117)).toEqual(Array.from({ length: 117 }, () => line))
    // Of 121 matches, 117 are still written out. Slicing at 116 leaves the last of them and the
    // count of the rest, 121 − 117 = 4.
    expect(lines(121).slice(116)).toEqual([line, 'and 4 more'])
  })
})

// With no lead the text says "now", with 15 minutes it gives the time. An estimate overrides both:
// although the lead is 0, the text names the estimated start, 45 minutes after 15:00, and marks it
// as approximate.
it.each<[string, number, Partial<Event>, string]>([
  ['at the start', 0, {}, 'Kicks off now · First League'],
  ['before it', 15, {}, 'Kicks off at 15:00 · First League'],
  [
    'by an estimate',
    0,
    { estimate: { startTime: kickOff + 45 * MINUTE, confidence: 'low', basis: 'schedule', at: kickOff } },
    'About 15:45 · First League',
  ],
])('the notification behind an alarm %s', (_, leadMinutes, members, body) => {
  const event = match('football', 'scheduled', members)
  expect(AlertComposer.alarm(event, { leadMinutes }, registry, 'UTC', 'twentyFourHour')).toEqual({
    identifier: 'alarm:fb:m:1',
    title: 'Alarm: Northgate v Southport',
    body,
    eventId: 'fb:m:1',
    timeSensitive: true,
    category: 'ALARM',
    subtitle: 'Football',
  })
})

describe('a composed notification', () => {
  it('stands with those of its match, or with all of its sort', () => {
    const alert = ComposedAlert.make({
      identifier: 'a',
      title: 't',
      body: '',
      timeSensitive: false,
      eventId: 'm',
    })
    // No category was given, so having a match makes it MATCH, and the thread is the match id. A
    // BUNDLE goes by its category even when it has a match id.
    expect(alert.category).toBe('MATCH')
    expect(ComposedAlert.threadIdentifier(alert)).toBe('m')
    expect(ComposedAlert.threadIdentifier({ ...alert, category: 'BUNDLE' })).toBe('bundle')
  })

  it('offers the first clip with a safe link, as it is written', () => {
    // The first link is not https and the second has no host, so both are passed over. The third
    // is accepted despite its capitals and returned unchanged, not in a normalised form.
    const clips = ['http://example.com', 'https:///x', 'HTTPS://Example.com/c'].map((url) => ({
      url,
      title: '',
    }))
    expect(ClipLink.first(clips)).toBe('HTTPS://Example.com/c')
    expect(ClipLink.first(undefined)).toBeUndefined()
  })

  it('plays a sound of the catalogue or the system’s own', () => {
    expect(SoundCatalog.notificationSound('two-note')).toEqual({ kind: 'named', fileName: 'two-note.wav' })
    // Names must match the catalogue exactly. A missing or unlisted name falls back to the
    // system's default sound instead of pointing to a file that may not exist.
    for (const name of [undefined, 'Horn', 'horn.wav', 'alarm-bell']) {
      expect(SoundCatalog.notificationSound(name)).toEqual({ kind: 'default' })
    }
  })
})
