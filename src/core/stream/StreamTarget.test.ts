/*
 * Feeds matches that carry one stream link through `StreamTarget.make` and checks which links are
 * playable, when they may open and which page plays them. A link that can't be played yields no
 * target at all, so those rows expect undefined.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Phase } from '../model/Event'
import { StreamTarget } from './StreamTarget'

const withStream = (url: string, phase: Phase = 'live') =>
  match('esports', phase, {
    streams: [{ url, kind: 'official', official: true, main: true, language: 'en' }],
  })

/**
 * Eleven characters, the exact length of a video id, with both cases, a digit, an underscore and a
 * hyphen. The row that appends `1` makes twelve and is refused.
 */
const video = 'aB3_-567890'

it.each([
  ['https://www.twitch.tv/Some_Channel/', 'some_channel'],
  ['https://m.twitch.tv/abc', 'abc'],
  ['https://twitch.tv/ab', undefined],
  [`https://twitch.tv/${'a'.repeat(26)}`, undefined],
  ['https://twitch.tv/some-channel', undefined],
  ['https://twitch.tv/directory', undefined],
  ['https://twitch.tv/some_channel/videos', undefined],
  [`https://www.youtube.com/watch?t=1&v=${video}`, video],
  [`https://youtu.be/${video}?t=1`, video],
  [`https://youtube.com/live/${video}`, video],
  ['https://youtube.com/watch', undefined],
  [`https://youtube.com/watch?v=${video}1`, undefined],
  [`https://youtube.com/shorts/${video}/more`, undefined],
  [`https://m.youtube.com/watch?v=${video}`, undefined],
  ['https://streams.example/some_channel', undefined],
])('%s plays %s', (url, expected) => {
  const kind = StreamTarget.make(withStream(url), kickOff)?.kind
  expect(kind?.kind === 'youtube' ? kind.videoId : kind?.channel).toBe(expected)
})

it('may open in play, and from 15 minutes before the planned start until three hours after it', () => {
  // Seconds count from the planned start: -900.001 is one millisecond too early, 10,800.001 one
  // too late.
  const may = (phase: Phase, seconds: number) =>
    StreamTarget.make(withStream('https://twitch.tv/abc', phase), kickOff + seconds * 1000)?.eligible
  expect([-900.001, -900, 10_800, 10_800.001].map((seconds) => may('scheduled', seconds))).toEqual([
    false,
    true,
    true,
    false,
  ])
  // A match in play ignores the clock, so 99,999 seconds, far past the late limit, still passes.
  expect([may('break', 99_999), may('finished', 0), may('postponed', 0)]).toEqual([true, false, false])
})

it('names the page that plays it', () => {
  const twitch = StreamTarget.make(withStream('https://twitch.tv/abc'), kickOff)!
  const youtube = StreamTarget.make(withStream(`https://youtu.be/${video}`), kickOff)!
  // The base's trailing slashes and its own query go: `//` shrinks to nothing before `/embed` is
  // added.
  expect(StreamTarget.embedURL(twitch, 'https://api.example//?key=1')).toBe(
    'https://api.example/embed?platform=twitch&channel=abc',
  )
  expect(StreamTarget.embedURL(youtube, 'https://api.example/v2/', true)).toBe(
    `https://api.example/v2/embed?platform=youtube&video=${video}&muted=1`,
  )
  expect(StreamTarget.equals(twitch, { ...twitch, eligible: false })).toBe(false)
  // A copied `kind` still counts as equal, because values are compared and not references.
  expect(StreamTarget.equals(twitch, { ...twitch, kind: { ...twitch.kind } })).toBe(true)
  expect([StreamTarget.equals(undefined, undefined), StreamTarget.equals(twitch, undefined)]).toEqual([
    true,
    false,
  ])
})
