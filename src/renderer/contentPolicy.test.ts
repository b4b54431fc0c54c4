/*
 * Calls the plugin's two hooks by hand in Vite's order on the real `index.html`, since the second
 * writes in what the first has worked out.
 */
import { readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { contentPolicy } from './contentPolicy'

afterEach(() => vi.unstubAllEnvs())

// Only the origin is kept, so `/api/` falls away. Empty or without a scheme, the address gives way
// to the default.
test.each([
  ['https://sport.example/api/', 'https://sport.example'],
  ['', 'https://tallyfin.example'],
  ['sport.example', 'https://tallyfin.example'],
])('built for the service %j, pages show pictures from %s', (address, origin) => {
  vi.stubEnv('MAIN_VITE_SERVER_BASE_URL', address)
  const { configResolved, transformIndexHtml } = contentPolicy()
  ;(configResolved as (config: object) => void)({ mode: 'production', root: import.meta.dirname })
  const page = readFileSync(new URL('index.html', import.meta.url), 'utf8')
  const html = (transformIndexHtml as (html: string) => string)(page)
  expect(html).toContain(`img-src 'self' data: ${origin} http://localhost:*`)
})
