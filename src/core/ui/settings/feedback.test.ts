/*
 * Tests feedback from the typed text to the answer of the service. The same few fixtures go
 * through the request body and the e-mail text, in different time zones, so that both are seen to
 * hold the same facts. Further tests cover the length limit, the address check, what counts as
 * sent, and the legal links. The network is replaced by a function that records each call.
 */
import { describe, expect, it } from 'vitest'
import type { Fetch } from '../../desktop/Fetch'
import { FeedbackClient } from './FeedbackClient'
import type { FeedbackDetails } from './FeedbackDetails'
import { FeedbackEmail } from './FeedbackEmail'
import type { FeedbackKind } from './FeedbackKind'
import { FeedbackRequest } from './FeedbackRequest'
import { SiteLinks } from './SiteLinks'
import { SupportMail } from './SupportMail'

const details: FeedbackDetails = {
  appVersion: '1.4.2',
  build: '1',
  macOS: '10.0.26100',
  model: 'Windows PC (x64)',
  hasNotch: false,
  installId: '0d2f',
}
const linux = { ...details, macOS: 'Debian 13', model: 'Linux computer (arm64)', platform: 'linux' }
/**
 * Months count from 0 in Date.UTC, so this is 9 March, 13:05:07 UTC.
 */
const crash: FeedbackKind = {
  kind: 'crash',
  crash: { reportDate: 0, crashedAt: Date.UTC(2025, 2, 9, 13, 5, 7), type: 'SIGSEGV' },
}
/**
 * The home name is longer than the 120 units a field may have, and the empty competition must
 * still be sent.
 */
const derby: FeedbackKind = { kind: 'derby', home: 'N'.repeat(150), away: 'Southport', competition: '' }

const body = (kind: FeedbackKind, message = '', replyTo = '', about: FeedbackDetails = details) =>
  FeedbackRequest.body(FeedbackRequest.make(kind, message, replyTo, about, 'America/Jamaica'))

describe('the body of a request', () => {
  const windows =
    '"details":{"appVersion":"1.4.2","build":"1","installId":"0d2f","macOS":"10.0.26100",' +
    '"model":"Windows PC (x64)","notch":false,"os":"11 (10.0.26100)","platform":"windows"}'

  it('is the same to the byte, whatever was typed', () => {
    // The escape character goes but its "[1m" stays, line breaks become \n, and the final trim
    // takes the byte-order mark at the start. Keys come out sorted.
    expect(body({ kind: 'feedback' }, '\ufeff It\u001b[1m "works"\r\n\tétape 1/2 \r')).toBe(
      `{${windows},"kind":"feedback","message":"It[1m \\"works\\"\\n\\tétape 1/2"}`,
    )
    // A blank message stays in the body as an empty string, whereas an empty reply address is left
    // out, as the first case shows. Jamaica is five hours behind UTC.
    expect(body(crash, ' \r\n', ' me@example.com ')).toBe(
      `{"crash":{"crashedAt":"2025-03-09 08:05:07 -05:00","type":"SIGSEGV"},${windows},"kind":"crash",` +
        '"message":"","replyTo":"me@example.com"}',
    )
    expect(body(derby, '', '', linux)).toBe(
      '{"details":{"appVersion":"1.4.2","build":"1","installId":"0d2f","macOS":"Debian 13",' +
        '"model":"Linux computer (arm64)","notch":false,"os":"Debian 13","platform":"linux"},' +
        `"kind":"derby","match":{"away":"Southport","competition":"","home":"${'N'.repeat(120)}"},"message":""}`,
    )
  })

  it('holds a message to its limit without cutting a character', () => {
    // One character to the eye, but 8 UTF-16 units: three emoji of 2 and two joiners of 1.
    const family = '👨‍👩‍👧'
    const text = `${'a'.repeat(3995)}${family}b`
    // 3995 + 8 + 1 = 4004. The limit of 4000 falls inside the family, so all of it is dropped.
    expect([text.length, FeedbackRequest.clamped(text)]).toEqual([4004, 'a'.repeat(3995)])
    expect(FeedbackRequest.clamped(text, 4003)).toBe(text.slice(0, -1))
    expect(FeedbackRequest.clamped(text, 4004)).toBe(text)
    // The thumb alone would fit into 4 units, but its skin tone belongs to the same character.
    expect(FeedbackRequest.clamped('ab👍🏽', 4)).toBe('ab')
    const log = 'A pasted log.\n'.repeat(100_000)
    expect(FeedbackRequest.clamped(log)).toBe(log.slice(0, 4000))
  })
})

it('knows an address that an answer can be sent to', () => {
  const long = (length: number) => `${'a'.repeat(length - 12)}@example.com`
  const valid = ['me@example.com', 'first.last+x@a.b', long(254)]
  const invalid = [
    '',
    'me',
    'me@com',
    '@a.b',
    'me@.com',
    'me@com.',
    'a@b@c.d',
    'm e@a.b',
    'a@b.c;d',
    long(255),
  ]
  expect(valid.filter((address) => !FeedbackEmail.isValid(address))).toEqual([])
  // Passed without its object, which works because isValid does not use `this`.
  expect(invalid.filter(FeedbackEmail.isValid)).toEqual([])
})

it('offers the same as an e-mail', () => {
  const mail = (kind: FeedbackKind, message: string, about = details) =>
    SupportMail.clipboardText('help@example.com', kind, message, about, 'Asia/Kolkata')
  // India is 5:30 ahead of UTC, so 13:05:07 becomes 18:35:07.
  expect(mail(crash, '  ')).toBe(
    [
      'To: help@example.com',
      'Subject: Tallyfin quit unexpectedly, 1.4.2 (1)',
      '',
      '(no message)',
      '',
      'App version: 1.4.2 (1)',
      'Windows: 10.0.26100',
      'PC: Windows PC (x64)',
      'Random ID: 0d2f',
      'Crashed at: 2025-03-09 18:35:07 +05:30',
      'Type: SIGSEGV',
    ].join('\n'),
  )
  const suggested = mail({ ...derby, home: 'Northgate' }, 'Please', linux)
  expect(suggested).toContain('Subject: Suggest a derby: Northgate v Southport\n\nPlease\n\n')
  // The two `.*` stand for exactly one line each, the computer and the random ID.
  expect(suggested).toMatch(/\nLinux: Debian 13\n.*\n.*\nMatch: Northgate v Southport\nCompetition: $/)
})

it('counts as sent only what the service took', async () => {
  const request = FeedbackRequest.make({ kind: 'feedback' }, 'Hello', '', details, 'UTC')
  const sent: unknown[] = []
  const send = (answer: number | Error) => {
    const fetchFn: Fetch = async (url, { method, headers, body: text, cache }) => {
      sent.push({ url, method, headers, text, cache })
      if (answer instanceof Error) throw answer
      // The body is null because a Response with status 204 may not have one.
      return new Response(null, { status: answer })
    }
    return FeedbackClient.send(FeedbackClient.live('https://service.example/', fetchFn), request)
  }
  // The calls are awaited one after another, so `sent[0]` below is the one answered with 204. Even
  // a 200 does not count as taken, and a failed connection gives false instead of throwing.
  expect([await send(204), await send(200), await send(500), await send(new Error('offline'))]).toEqual([
    true,
    false,
    false,
    false,
  ])
  expect(sent[0]).toEqual({
    url: 'https://service.example/v1/feedback',
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    text: FeedbackRequest.body(request),
    cache: 'no-store',
  })
})

it('links the legal pages of a service that is reached over HTTPS', () => {
  // The scheme is matched in either case and kept as written; slashes at the end are dropped.
  expect(SiteLinks.make('HTTPS://service.example/app//')?.terms).toBe('HTTPS://service.example/app/terms')
  expect(SiteLinks.make('http://127.0.0.1:8080')).toBeUndefined()
})
