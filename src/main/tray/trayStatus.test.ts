/*
 * Checks what the tray says about live matches: its status and tooltip, the lines for the menu,
 * and the trimming of long tooltips. `reading` puts status and lines for one made-up environment
 * side by side, so a case can show that the match in the tooltip also heads the lines.
 */
import { expect, it, test } from 'vitest'
import { FollowsState } from '../../core/follows/FollowsState'
import type { Event } from '../../core/model/Event'
import { RendererRegistry } from '../../core/renderers/RendererRegistry'
import { ShieldState } from '../../core/settings/ShieldState'
import { kickOff, match } from '../../testing/match'
import { type TraySource, trayLiveLines, trayStatus, trayTooltip } from './trayStatus'

const goal = { score: { home: 1, away: 0 } }
const finished = match('football', 'finished', { id: 'finished', score: { home: 2, away: 1 } })
const live = match('football', 'live', { id: 'live', ...goal })
/**
 * Passed in first but expected behind `live`, so the order can't come from the input. `reading`
 * shields this id, hence its line without a score.
 */
const later = match('basketball', 'live', { id: 'later', startTime: kickOff + 1 })

/**
 * Holds just the parts that the tested functions read, which is why it needs the cast.
 */
function reading(liveEvents: Event[], more: { pins?: string[]; isHidden?: boolean; stream?: string } = {}) {
  const { pins: pinnedEventIds = [], isHidden: spoilerMode = false, stream: openEventId } = more
  const source = {
    state: { liveNow: liveEvents, registry: new RendererRegistry() },
    settingsStore: {
      effective: { pinnedEventIds, spoilerMode, shield: ShieldState.make({ events: new Set(['later']) }) },
    },
    followStore: { state: FollowsState.make() },
    streamWindow: { openEventId },
    system: { timeZone: 'UTC' },
    clockStyle: 'twentyFourHour',
  } as unknown as TraySource
  return { ...trayStatus(source, kickOff), lines: trayLiveLines(source, kickOff) }
}

const quiet = { live: false, tooltip: 'Tallyfin', badgeDescription: '', lines: [] }
const told = { live: true, badgeDescription: 'A followed match is live' }

it('says which match comes first, and lists every other one', () => {
  // A pin alone doesn't wake the tray while no match is in play.
  expect(reading([finished], { pins: ['finished'] })).toEqual(quiet)
  const [inPlay, shielded, over] = ['NOR 1–0 SOU', 'NOR v SOU', 'NOR 2–1 SOU FT']
  expect(reading([later, finished, live])).toEqual({
    ...told,
    tooltip: `Tallyfin\n${inPlay}`,
    lines: [inPlay, shielded],
  })
  // The match of the open stream window counts as pinned, and a pin in any phase comes first.
  for (const choice of [{ pins: ['finished'] }, { stream: 'finished' }]) {
    // Unpinned, the finished match was left out; chosen, it makes a third line.
    const { tooltip, lines } = reading([later, finished, live], choice)
    expect([tooltip, lines]).toEqual([`Tallyfin\n${over}`, [over, inPlay, shielded]])
  }
})

it('keeps hidden scores to itself', () => {
  const hidden = { ...told, tooltip: 'Tallyfin\nScores hidden', lines: ['Scores hidden'] }
  expect(reading([live], { isHidden: true })).toEqual(hidden)
  expect(reading([finished], { isHidden: true })).toEqual(quiet)
})

// The last text has 120 + 6 + 8 = 134 characters. It is cut to 126, loses the six spaces at its
// end, and the ellipsis makes it 121.
test.each([
  [' Tallyfin\r\nA\rB \n', 'Tallyfin\nA\nB'],
  ['a'.repeat(127), 'a'.repeat(127)],
  [`${'a'.repeat(120)}      and more`, `${'a'.repeat(120)}…`],
])('the tooltip of %j', (text, shown) => {
  expect(trayTooltip(text)).toBe(shown)
})
