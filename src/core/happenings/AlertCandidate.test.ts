/*
 * Pins the exact identifiers of alert candidates, since the delivered log remembers an alert by
 * that text and a changed format would no longer match what it holds. Further cases check that
 * absent members are left out and how the minutes to a start are counted.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import type { Incident } from '../model/Incident'
import { AlertCandidate } from './AlertCandidate'

const goal: Incident = { id: 'i7', type: 'goal', minute: 12, side: 'home' }
const player = { id: 'fb:pl:9', name: 'Ada Lind' }

describe('the identifier under which an alert is remembered', () => {
  const live = match('football', 'live', { status: { clock: "12'" }, score: { home: 1 } })
  // Months count from 0 here, so 9 is October. The 999 milliseconds show that the identifier cuts
  // them off, as rounding would give 19:50:01.
  const at = Date.UTC(2026, 9, 13, 19, 50, 0, 999)

  // A detail names the alert before the incident id does, and that before the segment index; with
  // none of them a dash stands in. Index 0 still counts as a name.
  it.each([
    [AlertCandidate.forEvent('kickoff', live), 'fb:m:1:kickoff:-'],
    [AlertCandidate.forEvent('goal', live, { incident: goal }), 'fb:m:1:goal:i7'],
    [AlertCandidate.forEvent('goal', live, { incident: goal, detail: '2-1' }), 'fb:m:1:goal:2-1'],
    [AlertCandidate.forEvent('mapResult', live, { segmentIndex: 0 }), 'fb:m:1:mapResult:0'],
    [AlertCandidate.forPlayer('playerGoal', live, goal, player), 'fb:m:1:playerGoal:i7'],
    [AlertCandidate.playerLineup(live, player, 'bench', kickOff), 'fb:m:1:playerLineup:fb:pl:9'],
    [AlertCandidate.scoreFirst(live, 'home'), "fb:m:1:goal:score-home1@12'"],
    [
      AlertCandidate.scoreFirst(match('football', 'live', { score: {} }), 'away'),
      'fb:m:1:goal:score-away0@-',
    ],
    [AlertCandidate.goalDisallowed(live, 'away', 2), "fb:m:1:goal:off-away2@12'"],
    [AlertCandidate.awaySummary(at, [], []), 'away:2026-10-13T19:50:00Z'],
  ])('%#: %j', (candidate, id) => expect(candidate.id).toBe(id))

  it('comes with no member that has no value', () => {
    expect(AlertCandidate.forEvent('start', live)).toStrictEqual({
      id: 'fb:m:1:start:-',
      kind: 'start',
      eventId: 'fb:m:1',
      event: live,
      summaryEvents: [],
      coveredIds: [],
    })
  })

  it('of a line-up tells the minutes to the start, rounded up', () => {
    // Offsets from the start in milliseconds: 2,701,000 before it is 45.02 minutes and gives 46,
    // half a minute gives 1, and a minute after it would be -1 but is held at 0.
    const minutes = [-2_701_000, -30_000, 0, 60_000].map(
      (past) => AlertCandidate.playerLineup(live, player, 'starting', kickOff + past).minutesToStart,
    )
    expect(minutes).toEqual([46, 1, 0, 0])
  })
})
