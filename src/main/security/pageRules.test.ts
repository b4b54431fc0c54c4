/*
 * Tables of addresses for the pure rules on pages, requests and stream frames. They need no
 * Electron, since each rule decides from its arguments alone.
 */
import { expect, test } from 'vitest'
import { isAppPage, mayRequest, mayStreamFrame, mayStreamRequest } from './pageRules'

test.each([
  ['file:///app/index.html?view=gallery&theme=dark', true],
  ['file:///app/index.html#top', true],
  ['file:///app/other.html', false],
  ['https://app/index.html', false],
  ['not an address', false],
])('%s is the application page: %s', (address, isPage) => {
  expect(isAppPage(address, 'file:///app/index.html')).toBe(isPage)
})

test('the application page is told however its Windows drive is written', () => {
  // Both paths become /C:/app/index.html before they are compared.
  expect(isAppPage('file:///C:/app/index.html?view=bar', 'file:///c:/app/index.html')).toBe(true)
})

test('the application page of a development server is told by its port too', () => {
  // An address without a path compares as "/", so the two match once the query is dropped.
  expect(isAppPage('http://localhost:5173/?view=bar', 'http://localhost:5173')).toBe(true)
  expect(isAppPage('http://localhost:5174/', 'http://localhost:5173')).toBe(false)
})

test.each([
  ['http://127.0.0.1:631/', 'https://service.example', false],
  ['ws://localhost:9229/', 'https://service.example', false],
  ['http://127.0.0.1:8787/images/a.png', 'http://127.0.0.1:8787', true],
  ['https://images.example/a.png', 'https://service.example', true],
  ['file:///app/index.html', 'https://service.example', true],
  ['nonsense', 'https://service.example', false],
])('an installed program requests %s with the service at %s: %s', (address, serviceAddress, allowed) => {
  expect(mayRequest(address, { isPackaged: true, serviceAddress })).toBe(allowed)
  // Unpackaged, the same rows all pass, even the one that isn't an address.
  expect(mayRequest(address, { isPackaged: false, serviceAddress })).toBe(true)
})

// The service is on a loopback port here, so plain http is allowed to that origin alone: port 8787
// passes, while 8788 fails both as another origin and as http.
test.each([
  ['wss://chat.example/', true],
  ['ws://chat.example/', false],
  ['http://player.example/', false],
  ['data:text/plain,a', true],
  ['blob:https://player.example/1', true],
  ['http://127.0.0.1:8787/embed', true],
  ['http://127.0.0.1:8788/embed', false],
  ['https://192.168.1.1/', false],
])('the stream player requests %s: %s', (address, allowed) => {
  expect(mayStreamRequest(address, 'http://127.0.0.1:8787')).toBe(allowed)
})

// Depth 0 is refused whatever the address, because the main frame has a rule of its own. The blank
// page passes from depth 2 on, and deeper frames may show any https host outside the local
// network.
test.each([
  [1, 'https://player.twitch.tv/?channel=a', true],
  [1, 'https://www.youtube-nocookie.com/embed/a', true],
  [1, 'https://user@player.twitch.tv/', false],
  [1, 'https://example.com/', false],
  [1, 'about:blank', false],
  [2, 'about:blank', true],
  [2, 'https://example.com/', true],
  [2, 'http://example.com/', false],
  [2, 'https://10.0.0.5/', false],
  [0, 'https://player.twitch.tv/', false],
])('a stream frame at depth %i shows %s: %s', (depth, address, allowed) => {
  expect(mayStreamFrame(address, depth)).toBe(allowed)
})
