/*
 * Checks that a `TZ` naming a file becomes the zone behind "/zoneinfo/", or is deleted without
 * one.
 */
import { expect, test } from 'vitest'
import { nameTimeZone } from './nameTimeZone'

test.each([
  [':/etc/localtime', undefined],
  ['/etc/localtime', undefined],
  ['/usr/share/zoneinfo/Europe/Berlin', 'Europe/Berlin'],
  [':/usr/share/zoneinfo/America/Argentina/Salta', 'America/Argentina/Salta'],
  ['Asia/Tokyo', 'Asia/Tokyo'],
  [undefined, undefined],
])('a time zone given as %s', (TZ, named) => {
  // Spreading undefined adds no key, so the last row starts without `TZ`.
  const env = { ...(TZ && { TZ }) }
  nameTimeZone(env)
  expect(env.TZ).toBe(named)
})
