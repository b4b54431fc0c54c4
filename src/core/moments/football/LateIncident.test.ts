/*
 * Checks when a football incident counts as late and how a match clock is read. A small helper
 * builds a match with one incident and a moment that points to it, then asks
 * `LateIncident.isLate`. The tables sit on both sides of the five-minute tolerance and cover the
 * phases in which the match has no usable minute.
 */
import { expect, it } from 'vitest'
import { incident } from '../../../testing/MatchStory'
import { match } from '../../../testing/match'
import type { EventStatus } from '../../model/Event'
import type { Incident } from '../../model/Incident'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import type { MomentKind } from '../MomentKind'
import { momentMaker } from '../momentMaker'
import { LateIncident } from './LateIncident'

const live = (clock: string, periodLabel = '2H'): EventStatus => ({ phase: 'live', clock, periodLabel })
const card = (minute: number, extra?: number) => incident('yellow', minute, 'Berg', { extra })

/**
 * Gives two answers: one with the incident in the match, one with it gone. The second should be
 * false, since without the row there is no minute to compare.
 */
function isLate(
  status: EventStatus,
  row: Incident,
  kind: MomentKind = 'yellow_card',
  isDetailUpdate = false,
) {
  const event = { ...match('football'), status, incidents: [row] }
  const make = momentMaker(event, new RendererRegistry(), 1)
  const moment = make(kind, { id: 'm', incidentId: row.id, isDetailUpdate, evidence: 'explicitIncident' })
  return [LateIncident.isLate(moment, event), LateIncident.isLate(moment, { ...event, incidents: [] })]
}

// The gap must exceed five: 67 - 61 = 6 is late, 67 - 62 = 5 isn't. Added time counts on both
// sides, so 45+7 against 45+1 is 52 - 46 = 6. A finished match stands at 90, or at 120 after extra
// time, which is why the same card at 85 gives both results.
it.each<[string, EventStatus, Incident, boolean]>([
  ['six minutes behind', live("67'"), card(61), true],
  ['five minutes behind', live("67'"), card(62), false],
  ['in added time', live("45+7'", '1H'), card(45, 1), true],
  ['just in added time', live("45+2'", '1H'), card(45, 1), false],
  ['during the shoot-out', live("120'", 'PEN'), card(60), false],
  ['at half time', { phase: 'break', periodLabel: 'HT' }, card(39), true],
  ['at another break', { phase: 'break', detail: 'Suspended' }, card(9), false],
  ['before extra time', { phase: 'break', detail: 'Break before extra time' }, card(80), true],
  ['after full time', { phase: 'finished' }, card(85), false],
  ['after extra time', { phase: 'finished', detail: 'AET' }, card(85), true],
  ['at no minute that a match has', live("67'"), card(0, 301), false],
])('a card %s', (_, status, row, expected) => expect(isLate(status, row)).toEqual([expected, false]))

it('a goal is late only as a detail, and what moves the score never', () => {
  const goal = incident('goal', 20, 'Lund')
  // The goal lies 47 minutes back, so a false here comes from the kind or the detail flag, not
  // from the tolerance.
  const late = (kind: MomentKind, isDetail?: boolean) => isLate(live("67'"), goal, kind, isDetail)[0]
  expect([late('goal'), late('goal', true)]).toEqual([false, true])
  const moving: MomentKind[] = ['goal_disallowed', 'shootout_scored', 'shootout_missed']
  expect(moving.filter((kind) => late(kind))).toEqual([])
})

it('a clock is read strictly', () => {
  const clocks = ["67'", "45+2'", '90 + 3', 'HT', '45+', '1+2+3', '301', '-1', '', undefined]
  // Three clocks can be read, the other seven give undefined: too many pieces, an empty piece, no
  // number, or one outside 0 to 300. The method is passed unbound, so it must not use `this`.
  expect(clocks.map(LateIncident.clockMinute)).toEqual([67, 47, 93, ...Array(7).fill(undefined)])
})
