/*
 * Checks which stream or broadcaster a match offers and how the choice is worded. The first group
 * tests `WatchLink` alone: ranking, platform names and language names. The second goes through
 * `WatchTarget`, which takes streams for esports and regional broadcasters for other sports, and
 * compares the link rules of both.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../testing/match'
import type { StreamLink } from './Event'
import { WatchLink } from './WatchLink'
import { WatchTarget } from './WatchTarget'

const stream = (url: string, official: boolean, main: boolean, more?: Partial<StreamLink>): StreamLink => ({
  url,
  official,
  main,
  ...more,
})

describe('the stream to watch', () => {
  it('is the best that a browser can open, never a co-stream', () => {
    const streams = [
      stream('https://example.com/neither', false, false),
      stream('https://example.com/costream', true, true, { kind: 'costream' }),
      stream('https://example.com/main', false, true),
      stream('https://example.com/first', true, false),
      stream('https://example.com/second', true, false),
      stream('rtmp://example.com/both', true, true),
    ]
    // The last stream ranks highest with 3 but isn't a web link. The two official ones tie at 2,
    // and the stable sort keeps the earlier one ahead.
    expect(WatchLink.best(streams)).toBe('https://example.com/first')
    // Neither of these passes the filter: one has rank 0, the other is a co-stream.
    expect(WatchLink.best(streams.slice(0, 2))).toBeUndefined()
  })

  // `nottwitch.tv` keeps its own name because a subdomain must end in a dot plus the domain. Text
  // that doesn't parse as a URL comes back whole.
  it.each([
    ['https://WWW.Example.com/a', 'example.com'],
    ['https://m.twitch.tv/a', 'Twitch'],
    ['https://youtu.be/a', 'YouTube'],
    ['https://nottwitch.tv/a', 'nottwitch.tv'],
    ['some text', 'some text'],
  ])('at %s is named %s', (link, name) => expect(WatchLink.platformName(link)).toBe(name))

  // Underscores become hyphens before the lookup, and `de_XX` falls back to `de`. A malformed code
  // or locale makes `Intl` throw, which is caught and yields no name.
  it.each([
    ['en', 'en_GB', 'English'],
    ['de_XX', 'en', 'German'],
    ['pt-BR', 'en', 'Brazilian Portuguese'],
    [' ', 'en', undefined],
    ['zzz', 'en', undefined],
    ['not a code', 'en', undefined],
    ['en', '?', undefined],
  ])('in %s for %s speaks %s', (code, locale, name) =>
    expect(WatchLink.languageName(code, locale)).toBe(name),
  )
})

describe('where to watch a match', () => {
  it('is the best stream of an esports match, over for good or not', () => {
    const streams = [stream('https://www.twitch.tv/a', true, true, { language: 'en' })]
    // No region is needed, since streams ignore it, and a finished phase doesn't rule them out.
    const target = WatchTarget.make(match('esports', 'finished', { streams }), undefined)
    expect(target).toEqual({ url: 'https://www.twitch.tv/a', label: 'Twitch', language: 'English' })
    expect(WatchTarget.title(target!)).toBe('Watch on Twitch (English)')
  })

  // Each earlier entry fails one condition: plain HTTP, a name that trims to nothing, another
  // country. The chosen one matches `us` to `US`, with its label trimmed and its link untouched.
  it("is the first broadcaster of the person's region with a safe link", () => {
    const broadcasts = [
      { name: 'Plain', country: 'us', url: 'http://example.com' },
      { name: '\u0085 ', country: 'us', url: 'https://example.com' },
      { name: 'Abroad', country: 'gb', url: 'https://example.com' },
      { name: ' Channel 5\n', country: 'us', url: 'HTTPS://example.com/5' },
    ]
    const target = (phase: 'postponed' | 'finished', region?: string) =>
      WatchTarget.make(match('football', phase, { broadcasts }), region)
    expect(target('postponed', 'US')).toEqual({ url: 'HTTPS://example.com/5', label: 'Channel 5' })
    // A finished match, an unknown region and a region without a broadcaster each give no target.
    expect([target('finished', 'US'), target('postponed'), target('postponed', 'FR')]).toEqual([
      undefined,
      undefined,
      undefined,
    ])
  })

  it('accepts capitals in the scheme for a safe link but not for a web link', () => {
    const links = [
      'HTTPS://example.com',
      'http://example.com',
      'https://a@example.com',
      'https://exa mple.com',
    ]
    // `safeURL` lower-cases the scheme before comparing and insists on HTTPS; `webURL` compares it
    // as written but also takes HTTP. Both refuse a user name and a host with a space.
    expect(links.map(WatchTarget.safeURL)).toEqual([links[0], undefined, undefined, undefined])
    expect(links.map(WatchLink.webURL)).toEqual([undefined, links[1], undefined, undefined])
  })
})
