/*
 * Runs the texts of `BacklogPlan` over tables of plain values: the suffixes and age of a badge,
 * the summary of missed or skipped events, and the title at rest. Badges come from the plan's own
 * `badge`, so its rule for a count of zero is tested along with the texts.
 */
import { expect, test } from 'vitest'
import { kickOff } from '../../testing/match'
import { moment } from '../../testing/moment'
import { SECOND } from '../time/iso'
import { BacklogPlan } from './BacklogPlan'
import { PresentationEntry } from './PresentationEntry'

const latestCue = PresentationEntry.make(moment('yellow_card'), new Set())
/**
 * `backlogCount` stays at 300 and differs from each `badgeCount`, so a text built from the wrong
 * count would fail.
 */
const badge = (badgeCount: number, spoilerSafe = false, backlogDelayed = true) =>
  BacklogPlan.badge(
    { backlogCount: 300, badgeCount, backlogDelayed, backlogOldest: kickOff, latestCue },
    spoilerSafe,
  )

// At 0 there is no badge, so each suffix is empty. The title stops counting after 9, while the
// tooltip and the spoken text still say 250.
test.each([
  [0, false, '', '', ''],
  [2, false, ' +2', ' · 2 waiting (latest: Yellow card)', ', 2 waiting, latest Yellow card'],
  [2, true, ' +2', ' · 2 waiting', ', 2 waiting'],
  [9, true, ' +9', ' · 9 waiting', ', 9 waiting'],
  [250, true, ' +9+', ' · 250 waiting', ', 250 waiting'],
])('%d waiting scenes (hidden: %s)', (count, isHidden, title, tooltip, spoken) => {
  const shown = badge(count, isHidden)
  expect(BacklogPlan.titleSuffix(shown)).toBe(title)
  expect(BacklogPlan.tooltipSuffix(shown)).toBe(tooltip)
  expect(BacklogPlan.accessibilitySuffix(shown)).toBe(spoken)
})

// Ages are cut, not rounded: 119 seconds are still "1m". A clock behind the oldest scene gives
// "0s".
test.each([
  [-5, '0s'],
  [59.9, '59s'],
  [60, '1m'],
  [119, '1m'],
])('after %d seconds they are "%s" old, if they take long', (seconds, text) => {
  const now = kickOff + seconds * SECOND
  expect(BacklogPlan.ageText(badge(1), now)).toBe(text)
  expect(BacklogPlan.ageText(badge(1, false, false), now)).toBeUndefined()
})

// Where both counts are above zero, as with 3 and 4, only the missed events are told.
test.each([
  [3, 4, 2, 'While you were away: 3 events', 3],
  [1, 0, 0, 'While you were away: 1 event', 1],
  [0, 4, 2, '4 events skipped their scenes (2 matches)', 4],
  [0, 1, 1, '1 event skipped its scene (1 match)', 1],
  [0, 0, 0, undefined, undefined],
])('%d missed, %d skipped in %d matches: %s', (missed, skipped, matches, line, count) => {
  const catchUp = { count: missed, since: kickOff }
  const eventIds = Array.from({ length: matches }, (_, i) => `${i}`)
  const overload = { count: skipped, eventIds, since: kickOff }
  const summary = BacklogPlan.summary(catchUp, overload, true, 'allEvents')
  expect(summary).toEqual(line === undefined ? undefined : { line, count })
  expect(BacklogPlan.summary(catchUp, overload, false, 'allEvents')).toBeUndefined()
  expect(BacklogPlan.summary(catchUp, overload, true, 'quiet')).toBeUndefined()
})

test.each([
  ['', undefined, ''],
  ['', 3, ' 3 new'],
  ['NOR 1–0', undefined, ' ●NOR 1–0'],
  ['NOR 1–0', 3, ' ●NOR 1–0 · 3 new'],
])('the title at rest, "%s" with %s new', (text, count, title) => {
  expect(BacklogPlan.restingTitle(text, '●', count ? { line: '', count } : undefined)).toBe(title)
})
