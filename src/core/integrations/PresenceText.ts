import type { FollowsState } from '../follows/FollowsState'
import { type Event, Phase } from '../model/Event'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import type { AppSettings } from '../settings/AppSettings'
import { MenuBarTitle } from '../shell/MenuBarTitle'
import { ScoresVisibility } from '../shield/ScoresVisibility'
import { prefixWithin } from '../text/characters'
import { trimSpaces } from '../text/trims'
import type { ClockStyle } from '../time/ClockStyle'

/** What Discord shows under the person's name. */
export interface Presence {
  details: string
  /** Absent while the score is hidden or there is none. */
  state?: string
  /** The start of the match. */
  startMs: number
}

interface Reading {
  registry: RendererRegistry
  now: number
  timeZone: string
  clock?: ClockStyle
}

interface Wish extends Reading {
  /** Whether the person wants it. */
  isOn: boolean
  isConfigured: boolean
  liveEvents: readonly Event[]
  /** As the tray title reads them. */
  pins: readonly string[]
  /** With the focus override applied. */
  settings: Pick<AppSettings, 'spoilerMode' | 'shield'>
  follows: FollowsState
}

export const PresenceText = {
  /** The most that Discord takes, in UTF-16 units. */
  maxLength: 128,

  wanted({
    isOn,
    isConfigured,
    liveEvents,
    pins,
    settings,
    follows,
    ...reading
  }: Wish): Presence | undefined {
    const match = isOn && isConfigured ? PresenceText.pick(liveEvents, pins) : undefined
    if (!match) return undefined
    const visibility = ScoresVisibility.for(match, settings, follows)
    return PresenceText.make(match, ScoresVisibility.hidesScores(visibility), reading)
  },

  /** Of the matches that the tray would name, the first in play. */
  pick: (liveEvents: readonly Event[], pins: readonly string[]): Event | undefined =>
    MenuBarTitle.candidates(liveEvents, pins).find(({ status }) => Phase.isInPlay(status.phase)),

  make(match: Event, hidesScores: boolean, { registry, now, timeZone, clock }: Reading): Presence {
    const renderer = registry.renderer(match.sport)
    const score = renderer.rowScoreText(match)
    const presence = {
      details: PresenceText.clipped(`Watching ${renderer.fixtureText(match)}`),
      startMs: match.startTime,
    }
    if (hidesScores || !isScore(score)) return presence
    const status = renderer.statusText(match, now, timeZone, clock)
    return { ...presence, state: PresenceText.clipped(`${score} · ${status}`) }
  },

  /** Never splits an emoji or a letter with its marks. */
  clipped(text: string): string {
    if (text.length <= PresenceText.maxLength) return text
    return `${trimSpaces(prefixWithin(text, PresenceText.maxLength - 1))}…`
  },
}

/** A match in play without a known score reads "vs", and a race has no score at all. */
export function isScore(rowScoreText: string): boolean {
  return rowScoreText !== '' && rowScoreText !== 'vs'
}
