/*
 * Sends requests through the seam's fetch and Electron's own to a local server that sets a new
 * cookie with each answer, and records which requests brought one back.
 */
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { net } from 'electron'
import { expect, test } from 'vitest'
import { onDisplay } from '../../../host/testing/onDisplay'
import { computerSeams } from './computerSeams'

const world = onDisplay()

test('no request of the program tells who sends it', async () => {
  const cookies: (string | undefined)[] = []
  const server = createServer((request, answer) => {
    cookies.push(request.headers.cookie)
    answer.setHeader('Set-Cookie', `visitor=${cookies.length}; Max-Age=9999; HttpOnly`).end()
  })
  // Port 0 lets the system pick a free one, which `address()` knows only once the server listens.
  await once(server.listen(0, '127.0.0.1'), 'listening')
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1/metrics`
  const folders = { data: world.folder, cache: world.folder, resources: world.folder, resource: () => '' }
  const { fetch } = computerSeams(folders, () => {})
  // The runtime itself remembers what the service has set.
  for (const send of [fetch, net.fetch, net.fetch, fetch, net.fetch]) {
    const { signal } = new AbortController()
    await send(address, { method: 'GET', headers: {}, cache: 'no-store', signal })
  }
  server.close()
  // Requests 1 and 4 are the seam's. They send no cookie and keep none: otherwise the second would
  // bring visitor=1, and the fifth visitor=4 instead of visitor=3.
  expect(cookies).toEqual([undefined, undefined, 'visitor=2', undefined, 'visitor=3'])
})
