/*
 * Checks how command-line arguments turn into a link, a route, an exit request, a hidden start or
 * a log line. The functions take plain arguments and return values, so no case needs Electron or
 * shared state.
 */
import { expect, test } from 'vitest'
import { asksToExit, describeArguments, isTallyfinLink, launchTargetOf, startsHidden } from './LaunchTarget'

const link = (url: string) => ({ kind: 'link', url })
const route = (name: string) => ({ kind: 'route', route: name })

// A route that is not a launch route is passed over instead of ending the search: "competitions"
// is skipped, "SETTINGS" matches once lowercased, and the later "browse" is never reached.
test.each([
  [['"tallyfin://match/1"'], link('tallyfin://match/1')],
  [['TALLYFIN://match/1'], link('TALLYFIN://match/1')],
  [['--route=browse', '/app', 'tallyfin://browse'], link('tallyfin://browse')],
  [['--route=competitions', '--route=SETTINGS', '--route=browse'], route('settings')],
  [['--route=competitions'], undefined],
  [['/usr/bin/tallyfin', '--hidden', 'https://example.com'], undefined],
])('%j opens %j', (args, target) => {
  expect(launchTargetOf(args)).toEqual(target)
})

test.each([
  ['tallyfin:// match', false],
  ['tallyfin://', false],
  ['tallyfin://a\tb', false],
  [`tallyfin://${'a'.repeat(4085)}`, true],
  [`tallyfin://${'a'.repeat(4086)}`, false],
])('%#: only a well-formed link is handed on', (text, isLink) => {
  expect(isTallyfinLink(text)).toBe(isLink)
})

test('a line asks to exit, unless it holds a link', () => {
  expect(asksToExit(['tallyfin', ' --exit '])).toBe(true)
  expect(asksToExit(['--route=browse', '--exit'])).toBe(true)
  expect(asksToExit(['--exit', 'tallyfin://browse'])).toBe(false)
})

test.each([
  ['--hidden', true],
  ['-Embedding', true],
  ['--Hidden', false],
])('a start with %s begins without a window: %s', (argument, isHidden) => {
  expect(startsHidden(['tallyfin', argument])).toBe(isHidden)
})

test('the log keeps no more of a link than its host', () => {
  const args = ['--hidden', '"tallyfin://follow?pack=secret"', 'TallyFin://match/fb:1#x']
  expect(describeArguments(args)).toBe('--hidden tallyfin://follow… tallyfin://match…')
})
