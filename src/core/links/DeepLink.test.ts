/*
 * Runs one table of links through DeepLink.parse and compares each result with the target it must
 * give, or undefined where nothing may open.
 */
import { expect, it } from 'vitest'
import { DeepLink, type LinkTarget } from './DeepLink'

const [site, www] = DeepLink.webHosts
const matchOf = (id: string): LinkTarget => ({ kind: 'match', id })

// An empty id in the query falls back to the path, so match/a?id= gives a, while match?id= has
// neither. Without its slashes, tallyfin:match?id=1 has an empty host and fits no case.
it.each<[string, LinkTarget | undefined]>([
  ['tallyfin://match?id=fb:m:1', matchOf('fb:m:1')],
  ['TALLYFIN://Match/fb%3Am%3A1', matchOf('fb:m:1')],
  ['tallyfin://match/a?id=b', matchOf('b')],
  ['tallyfin://match/a?id=', matchOf('a')],
  ['tallyfin://match?id=', undefined],
  ['tallyfin://browse/anything?x=1', { kind: 'browse' }],
  ['tallyfin://follow?ids=x', undefined],
  ['tallyfin://settings', undefined],
  ['tallyfin:match?id=1', undefined],
  [`https://${site}/m/fb:m:1?s=9`, matchOf('fb:m:1')],
  [`https://${www?.toUpperCase()}/m/fb%3Am%3A1`, matchOf('fb:m:1')],
  [`http://${site}/m/fb:m:1`, undefined],
  ['https://example.org/m/fb:m:1', undefined],
  ...['/m/', '/m/a/', '/m/a.ics', '/m/%E0%A4%A', '/M/a', '/f/?follow=fb:tm:1', '/F?follow=fb:tm:1'].map(
    (path): [string, undefined] => [`https://${site}${path}`, undefined],
  ),
  ['match', undefined],
])('%s', (link, target) => expect(DeepLink.parse(link)).toEqual(target))
