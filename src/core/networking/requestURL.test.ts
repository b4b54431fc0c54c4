/*
 * Checks how a base, a path and query items become one address, and which server addresses the
 * configuration accepts. The tables pair inputs with exact results, since the text of an address
 * also serves as a cache key.
 */
import { describe, expect, it } from 'vitest'
import { joinPath, queryString } from './requestURL'
import { ServerConfig } from './ServerConfig'

describe('the address of a request', () => {
  // Surplus slashes vanish, ids keep their colons, and half a surrogate pair becomes the
  // replacement character while the whole emoji after it survives.
  it.each([
    ['https://a.example/', 'v1/event/fb:tm:42', 'https://a.example/v1/event/fb:tm:42'],
    ['https://a.example/prefix', '/v1//img/team/', 'https://a.example/prefix/v1/img/team'],
    ['https://a.example', 'v1/a b?c#d%é', 'https://a.example/v1/a%20b%3Fc%23d%25%C3%A9'],
    ['https://a.example', 'v1/\ud83c🏏', 'https://a.example/v1/%EF%BF%BD%F0%9F%8F%8F'],
  ])('%s and %s', (base, path, url) => expect(joinPath(base, path)).toBe(url))

  it('keeps ids in a query readable and a plus a plus', () => {
    expect(
      queryString([
        { name: 'events', value: 'fb:m:1,es:m:2' },
        { name: 'q', value: 'a+b&c=d e/f' },
      ]),
    ).toBe('?events=fb:m:1,es:m:2&q=a%2Bb%26c%3Dd%20e/f')
    expect(queryString([])).toBe('')
  })
})

// The last column lists what is reported. A missing value falls back silently; one without a
// scheme, with another scheme or with a space inside is reported.
it.each([
  [' https://a.example/prefix// ', 'https://a.example/prefix', []],
  [undefined, ServerConfig.fallbackFor(true), []],
  ['ftp://a.example', ServerConfig.fallbackFor(true), ['ftp://a.example']],
  ['https://a. example', ServerConfig.fallbackFor(true), ['https://a. example']],
  ['a.example', ServerConfig.fallbackFor(true), ['a.example']],
])('the server %j is taken as %s', (value, baseURL, reported) => {
  const rejected: string[] = []
  expect(ServerConfig.make(value, true, (text) => rejected.push(text))).toEqual({ baseURL })
  expect(rejected).toEqual(reported)
})
