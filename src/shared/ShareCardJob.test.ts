/*
 * Checks that a share card job survives being encoded and decoded, that crests which aren't base64
 * pictures are dropped on the way, and that text without a job gives undefined.
 */
import { expect, it } from 'vitest'
import { crestDataUrl, decodeShareCardJob, encodeShareCardJob, type ShareCardJob } from './ShareCardJob'

const card = { homeName: 'N' } as ShareCardJob['card']

it('hands a page the card with the crests that are pictures', () => {
  const data = Uint8Array.from({ length: 100_000 }, (_, i) => i % 251)
  const homeCrest = crestDataUrl({ data, contentType: 'image/svg+xml' })!
  expect(homeCrest).toBe(`data:image/svg+xml;base64,${Buffer.from(data).toString('base64')}`)
  expect(decodeShareCardJob(encodeShareCardJob({ card, homeCrest }))).toEqual({ card, homeCrest })

  // One flaw each: not a picture, no base64 mark, a space in the data, a web address. The card
  // itself still comes through.
  for (const awayCrest of [
    'data:text/html;base64,AQID',
    'data:image/png,AQID',
    'data:image/png;base64,AQ ID',
    'https://example.com/crest.png',
  ]) {
    expect(decodeShareCardJob(encodeShareCardJob({ card, awayCrest }))).toEqual({ card })
  }
  const none = [
    undefined,
    { data, contentType: 'text/html' },
    { data: new Uint8Array(), contentType: 'image/png' },
  ]
  expect(none.map(crestDataUrl)).toEqual([undefined, undefined, undefined])
})

it('reads nothing but a job', () => {
  // An empty card is refused, while the one above passes with `homeName` alone.
  for (const text of [undefined, '', '[]', 'null', '7', '{}', '{"card":{}}', '{"card":[]}', '{']) {
    expect(decodeShareCardJob(text)).toBeUndefined()
  }
})
