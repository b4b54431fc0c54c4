/*
 * Checks what a match gives when it is shared: the link, the addresses that may carry one, and the
 * card's words and crests. The `share` helper runs the whole path through ShareContext, while the
 * parts of ShareLinks and ShareCard are also called by themselves. Times come from fixed events
 * and named zones, so the expected text doesn't hang on the machine's own clock or zone.
 */
import { expect, test } from 'vitest'
import { kickOff, match, side } from '../../../testing/match'
import type { ArtworkKind } from '../../model/Artwork'
import type { Event } from '../../model/Event'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { ShareCard } from './ShareCard'
import { ShareContext } from './ShareContext'
import { ShareLinks } from './ShareLinks'

const registry = new RendererRegistry()
const share = (event: Event, kinds: ArtworkKind[] = ['teams'], base = 'https://tallyfin.example/') =>
  ShareContext.make({
    event,
    base,
    shareId: 'share',
    renderer: registry.renderer(event.sport),
    colours: {},
    artworkKinds: new Set(kinds),
    timeZone: 'Asia/Bangkok',
  })

// Slashes at the end of the base are dropped. One inside an id is escaped, so that the id stays a
// single part of the path. In the query `&`, `=`, `+` and `#` are escaped, since they would cut or
// change the value, while `/?:` stand. The lone surrogate goes through as it is, where
// encodeURIComponent would throw.
test.each([
  ['https://a.example//', 'fb:m:1', 'x', 'https://a.example/m/fb:m:1?s=x'],
  ['https://a.example', 'a/b c+é', 'x', 'https://a.example/m/a%2Fb%20c+%C3%A9?s=x'],
  ['https://a.example', 'm', '&=+#/?:', 'https://a.example/m/m?s=%26%3D%2B%23/?:'],
  ['https://a.example', '\ud800', 'x', 'https://a.example/m/\ud800?s=x'],
])('%s, %j shared as %j', (base, id, shareId, url) => {
  expect(ShareLinks.matchURL(base, id, shareId)).toBe(url)
})

test('links are made from web addresses only', () => {
  const bases = [
    'http://localhost:8080',
    'HTTPS://a.example',
    'ftp://a.example',
    'https://a b',
    'https://',
    'a',
  ]
  // The scheme may be in capitals, but an address needs a host, and one without spaces.
  expect(bases.map(ShareLinks.isShareable)).toEqual([true, true, false, false, false, false])
  expect(share(match(), [], 'ftp://a.example')).toBeUndefined()
  // The base is a good one here, so it is the event that yields no card.
  expect(share(match('formula-1'))).toBeUndefined()
})

test('a card announces a match, with the crests that may be shown', () => {
  const home = { ...side('fb:tm:42', 'Northgate'), artwork: { badge: '/v1/img/team/fb:tm:42' } }
  const event = match('football', 'scheduled', { home, away: undefined, round: 'Regular Season - 8' })
  expect(share(event)).toEqual({
    url: 'https://tallyfin.example/m/fb:m:1?s=share',
    title: 'Northgate v TBD',
    base: 'https://tallyfin.example/',
    homeCrestPath: '/v1/img/team/fb:tm:42',
    card: {
      sport: 'football',
      typeName: 'Football',
      mark: { kind: 'symbol', value: 'soccerball' },
      startNoun: 'Kick-off',
      homeName: 'Northgate',
      awayName: 'TBA',
      homeCode: 'NOR',
      awayCode: 'TBA',
      competitionLine: 'First League, matchweek 8',
      timeLine: 'Sat 17 Oct 22:00',
      zoneLine: 'GMT+7 · Asia/Bangkok',
      homeCrestId: 'fb:tm:42',
    },
  })
  // Without the 'teams' kind the same event loses both the path and the id of its crest.
  const plain = share(event, [])!
  expect([plain.homeCrestPath, plain.card.homeCrestId]).toEqual([undefined, undefined])
})

test.each([
  [
    match('football', 'scheduled', { status: { detail: 'Time TBD' }, startTime: Date.UTC(2026, 9, 17) }),
    'Time to be confirmed',
    'Sat 17 Oct',
  ],
  [match('football', 'postponed'), 'Postponed', 'Sat 17 Oct 11:00'],
  [match('football', 'finished'), 'Played', 'Sat 17 Oct 11:00'],
  [match('football', 'live'), undefined, 'Sat 17 Oct 11:00'],
])('the card of a match %#', (event, phaseWords, timeLine) => {
  // Midnight UTC on 17 October is still the evening of the 16th in New York, yet the first case
  // expects the 17th: a day without a confirmed time isn't moved into the viewer's zone.
  expect(ShareCard.phaseWords(event)).toBe(phaseWords)
  expect(ShareCard.timeLine(event, 'America/New_York')).toBe(timeLine)
})

test('the zone of a card', () => {
  const zones = ['UTC', 'Europe/London', 'America/New_York']
  // The short name follows the date. In October, at kick-off, London is still on summer time,
  // hence GMT+1 and EDT.
  expect(zones.map((zone) => ShareCard.zoneLine(zone, kickOff))).toEqual([
    'UTC',
    'GMT+1 · Europe/London',
    'EDT · America/New_York',
  ])
  expect(ShareCard.competitionLine(match('esports'))).toBe('First League, best of 3')
})
