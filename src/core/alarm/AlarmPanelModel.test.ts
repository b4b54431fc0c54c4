/*
 * Checks the panel's model as plain data, with no window or sound involved. Each case builds a
 * match, passes it through `panel` with a fixed zone, clock style and region, and compares the
 * texts or the optional fields. Those fields are tested for absence, since the model leaves out
 * what is undefined.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Event } from '../model/Event'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { MINUTE } from '../time/iso'
import { AlarmPanelModel } from './AlarmPanelModel'

/**
 * By default the alarm rings at the very start, has not been snoozed, and the program can play
 * streams.
 */
const panel = (
  event: Event,
  fields: { snoozes?: number; others?: string[]; now?: number; playsStreams?: boolean } = {},
) =>
  AlarmPanelModel.make({
    match: event,
    alarm: { snoozes: fields.snoozes ?? 0 },
    renderer: new RendererRegistry().renderer(event.sport),
    timeZone: 'UTC',
    clock: 'twentyFourHour',
    region: 'DE',
    now: fields.now ?? kickOff,
    others: fields.others,
    playsStreams: fields.playsStreams ?? true,
  })
const words = (event: Event) => {
  const { title, line } = panel(event)
  return `${title} | ${line}`
}

it('names the match and its start, whatever is known of them', () => {
  // With neither side known, the title falls back to the competition, or to stage and session in
  // Formula 1.
  const undecided = { home: undefined, away: undefined }
  // 45 minutes after 15:00 gives "About 15:45", with the confidence in place of the competition.
  // The live match below carries the same estimate but shows its scheduled start, and its score
  // stays out of the line.
  const estimate = {
    startTime: kickOff + 45 * MINUTE,
    confidence: 'low',
    basis: 'predecessor',
    at: kickOff,
  } as const
  expect([
    words(match()),
    words(match('football', 'scheduled', undecided)),
    words(match('formula-1', 'scheduled', { stageName: 'Lowland Grand Prix', round: 'Race' })),
    words(match('esports', 'scheduled', { estimate })),
    words(match('football', 'live', { estimate, score: { home: 3, away: 0 } })),
  ]).toEqual([
    'Northgate v Southport | Kick-off 15:00 · First League',
    'First League | Kick-off 15:00 · First League',
    'Lowland Grand Prix · Race | Session start 15:00 · First League',
    'Northgate v Southport | About 15:45 · low',
    'Northgate v Southport | Kick-off 15:00 · First League',
  ])
})

it('offers what can be done now', () => {
  const streams = [{ url: 'https://www.twitch.tv/first_league', official: true, main: true }]
  const series = match('esports', 'scheduled', { streams })
  // Two snoozes are below the limit of three, so a third is allowed; after that the button is off.
  expect(panel(series, { snoozes: 2 })).toMatchObject({
    snoozeEnabled: true,
    watch: { label: 'Twitch' },
    streamWindow: { kind: { channel: 'first_league' } },
  })
  expect(panel(series, { snoozes: 3 }).snoozeEnabled).toBe(false)
  // 16 minutes ahead is too early for the stream window.
  expect(panel(series, { now: kickOff - 16 * MINUTE })).not.toHaveProperty('streamWindow')
  // A program that cannot play streams loses only its own window; the outside link stays.
  expect(panel(series, { playsStreams: false })).toMatchObject({ watch: { label: 'Twitch' } })
  expect(panel(series, { playsStreams: false })).not.toHaveProperty('streamWindow')
  expect(panel(match())).not.toHaveProperty('watch')
  // Leaving out `others` counts as an empty list, which gives no line at all.
  expect(
    [undefined, ['A v B', 'C v D']].map((others) => AlarmPanelModel.alsoLine(panel(series, { others }))),
  ).toEqual([undefined, 'Also: A v B, C v D'])
})
