/*
 * Runs the client against a real HTTP server on the local machine, which answers with the listed
 * statuses in turn and notes each request. Once the server is closed, one more send shows what a
 * failed connection gives.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, it, onTestFinished } from 'vitest'
import { FetchMetricsClient } from './FetchMetricsClient'
import { MetricEvent } from './MetricEvent'

it('posts a batch, and gives up on it only when the service refuses it', async () => {
  const statuses = [204, 400, 500, 404]
  const received: string[] = []
  const service = createServer(async (request, response) => {
    let body = ''
    for await (const chunk of request) body += chunk
    received.push(`${request.method} ${request.url} ${request.headers['content-type']} ${body}`)
    response.writeHead(statuses.shift() ?? 500).end()
  })
  await new Promise<void>((resolve) => service.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => {
    service.close()
  })
  const client = new FetchMetricsClient(`http://127.0.0.1:${(service.address() as AddressInfo).port}/`, fetch)
  const batch = { installId: 'an id', events: [MetricEvent.weekViewed(0)] }
  const outcomes = []
  // The server shifts statuses while this loop runs, so it goes over a copy; over the array itself
  // it would end after two sends.
  for (const _ of [...statuses]) outcomes.push(await client.send(batch))
  expect(outcomes).toEqual(['accepted', 'rejected', 'retryLater', 'retryLater'])
  // Keys come out sorted, at each level: "events" before "installId", and "at" before "name".
  expect(received[0]).toBe(
    'POST /v1/metrics application/json ' +
      '{"events":[{"at":"1970-01-01T00:00:00.000Z","name":"week_viewed","props":{}}],"installId":"an id"}',
  )
  // Connections kept alive could otherwise hold back the callback of close.
  service.closeAllConnections()
  await new Promise((resolve) => service.close(resolve))
  expect(await client.send(batch)).toBe('retryLater')
})
