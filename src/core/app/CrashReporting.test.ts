/*
 * Checks which service addresses are accepted and what an event loses in scrubbing. Addresses go
 * through the packaged and the development entry points, which each refuse the other's kind of
 * run. Scrubbing is tried first on single texts under varying homes, then on one event that mixes
 * removed members, kept ones and deep lists.
 */
import { expect, it } from 'vitest'
import { CrashReporting } from './CrashReporting'

it('accepts only a whole address, of a packaged build or of this computer', () => {
  const address = 'https://key@reports.example.com/42'
  expect(CrashReporting.dsnToStart(` ${address} `, true)).toBe(address)
  expect(CrashReporting.dsnToStart(address, false)).toBeUndefined()
  // The entry ending in "$(PROJECT)" would otherwise parse as a whole address, so only the check
  // for "$(" refuses it.
  const refused = [
    '',
    '$(CRASH_ADDRESS)',
    'https://key@reports.example.com/$(PROJECT)',
    'http://key@reports.example.com/42',
    'https://reports.example.com/42',
    'https://key@reports.example.com/',
    'https://key@reports.example.com/42/',
    'https://',
  ]
  expect(refused.filter(CrashReporting.dsn)).toEqual([])

  const local = 'http://key@127.0.0.1:9000/1'
  expect(CrashReporting.testDsn(local, false)).toBe(local)
  expect(CrashReporting.testDsn(local, true)).toBeUndefined()
  expect(CrashReporting.testDsn(address, false)).toBeUndefined()
})

// Under the home of user1, user10 escapes the home pattern, which needs an end after the name, and
// falls to the general profile pattern. A bare root has fewer than two segments and gives no home
// pattern.
it.each([
  [
    'C:\\Users\\first last',
    'C:\\Users\\first last\\AppData\\Local\\Temp\\x.dmp',
    '~\\AppData\\Local\\Temp\\x.dmp',
  ],
  ['C:\\Users\\first last', 'file:///c:/users/first%20last/x', 'file:///~/x'],
  ['C:\\Users\\user1', 'at C:\\Users\\user10\\a', 'at ~\\a'],
  ['C:\\Users\\user1', 'C%3A%5CUsers%5Cuser2%5Cb', '~%5Cb'],
  ['C:\\', 'C:\\Program Files\\Tallyfin', 'C:\\Program Files\\Tallyfin'],
  ['C:\\Users\\user1', '/home/user1/.config/x', '/home/user1/.config/x'],
  ['/home/user1/', '/home/user1/.config/x and /home/user2', '~/.config/x and ~'],
  ['/srv/a+b', '"/srv/a+b": /srv/a+b2', '"~": /srv/a+b2'],
  ['/', 'https://example.com/home/page /usr/home/x', 'https://example.com/home/page /usr/home/x'],
])('with the home %s, writes %s as %s', (home, text, expected) => {
  const platform = home.startsWith('/') ? 'linux' : 'win32'
  expect(CrashReporting.scrub({ message: text }, home, platform)).toEqual({ message: expected })
})

it('takes the person and the computer out of an event, however deep', () => {
  // The event is level 0 and these lists start at level 2. Fifteen fill levels 2 to 16, so the
  // text inside is still rewritten; a sixteenth is at level 17, which tidy returns as it is.
  const nested = (levels: number): unknown =>
    Array.from({ length: levels }).reduce<unknown>((inner) => [inner], '/home/a/x')
  const event = {
    server_name: 'desk',
    user: { ip_address: '192.0.2.1' },
    request: { url: 'https://example.com' },
    contexts: {
      device: { name: 'desk', arch: 'x64' },
      app: { device_app_hash: 'f00', app_version: '1.2.0' },
      culture: { timezone: 'Europe/Berlin' },
      electron: { 'crashpad.ptype': 'browser', 'crashpad.ver': '1.2.0', 'crashpad.guid': 'abc', details: {} },
    },
    extra: { shallow: nested(15), deep: nested(16) },
  }
  expect(CrashReporting.scrub(event, '/home/a', 'linux')).toEqual({
    contexts: {
      device: { arch: 'x64' },
      app: { app_version: '1.2.0' },
      electron: { 'crashpad.ptype': 'browser', 'crashpad.ver': '1.2.0', details: {} },
    },
    extra: { shallow: JSON.parse(JSON.stringify(nested(15)).replace('/home/a', '~')), deep: nested(16) },
  })
})
