/*
 * Checks how two snapshots of a match are compared, on rows and on scores. The first group sorts
 * incidents into new ones, withdrawn ones and known ones under another id; the second decides
 * whether a change of score is a goal and for whom. Small builders fill in whatever a case does
 * not mention, so the fields written in a case are the ones that decide it.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../testing/match'
import { GoalScore } from '../happenings/GoalScore'
import { IncidentDiff } from '../happenings/IncidentDiff'
import type { Score } from '../model/Event'
import type { Incident } from '../model/Incident'

/**
 * Only the id is required. Everything else defaults to a home goal in minute 20, so two bare rows
 * differ in nothing but their ids.
 */
type Row = Partial<Incident> & Pick<Incident, 'id'>
const incident = (row: Row): Incident => ({ type: 'goal', minute: 20, side: 'home', ...row })
/**
 * The period label matters: 'PEN' turns the same snapshot into a shoot-out, where other rules
 * hold.
 */
const live = (incidents: Row[], score: Score = { home: 0, away: 0 }, periodLabel = '2H') =>
  match('football', 'live', { incidents: incidents.map(incident), score, status: { periodLabel } })
const change = (before: Score, after: Score) => new GoalScore.Change(live([], before), live([], after))

describe('what became of an incident', () => {
  // The limit is three minutes: 20 against 23 is a correction, 24 is another goal. Added time is
  // summed first, so 45+2 equals 47. A change of side is forgiven for an own goal but not for a
  // goal, and a red card never passes for a corrected yellow.
  it.each<[string, Row, Row, 'rekeyed' | 'fresh']>([
    ['another scorer, three minutes later', { id: 'a' }, { id: 'b', minute: 23 }, 'rekeyed'],
    ['four minutes later', { id: 'a' }, { id: 'b', minute: 24 }, 'fresh'],
    [
      'added time against the plain minute',
      { id: 'a', minute: 45, extra: 2 },
      { id: 'b', minute: 47 },
      'rekeyed',
    ],
    ['an own goal for the other side', { id: 'a' }, { id: 'b', type: 'ownGoal', side: 'away' }, 'rekeyed'],
    ['a goal for the other side', { id: 'a' }, { id: 'b', side: 'away' }, 'fresh'],
    ['a card that turned red', { id: 'a', type: 'yellow' }, { id: 'b', type: 'red' }, 'fresh'],
  ])('%s', (_, old, next, outcome) => {
    const { fresh, rekeyed, withdrawn } = IncidentDiff.diff(live([old]), live([next]))
    const isPair = outcome === 'rekeyed'
    expect(rekeyed).toEqual(isPair ? [{ new: incident(next), old: incident(old) }] : [])
    // A pair leaves both other lists empty. Otherwise the old row counts as withdrawn and the new
    // one as fresh, so a failed match shows up in two places.
    expect([fresh, withdrawn]).toEqual(isPair ? [[], []] : [[incident(next)], [incident(old)]])
  })

  it('pairs with the first that fits, each once, and leaves known ids alone', () => {
    // Rows a and b are identical apart from their ids, so c would fit either. It takes a, the
    // first, and b is left as withdrawn. The row 'same' jumps from minute 20 to 80 and is still
    // not reported, because an equal id settles it before any comparison.
    const before = live([{ id: 'a' }, { id: 'b' }, { id: 'same' }])
    const { rekeyed, withdrawn, fresh } = IncidentDiff.diff(
      before,
      live([{ id: 'same', minute: 80 }, { id: 'c' }]),
    )
    expect(rekeyed.map((pair) => pair.old.id)).toEqual(['a'])
    expect(withdrawn.map(({ id }) => id)).toEqual(['b'])
    expect(fresh).toEqual([])
  })

  it('is a kick of the shoot-out, never a correction, once there is one', () => {
    // Apart from its id, b equals a and would normally pair with it. In a shoot-out it is a kick
    // instead, which leaves a withdrawn. The red card is no kick and stays an ordinary fresh row.
    const before = live([{ id: 'a', type: 'penaltyGoal' }])
    const after = live(
      [
        { id: 'b', type: 'penaltyGoal' },
        { id: 'c', type: 'red' },
      ],
      {},
      'PEN',
    )
    const { shootoutKicks, withdrawn, fresh } = IncidentDiff.diff(before, after)
    expect([shootoutKicks, withdrawn, fresh].map((rows) => rows.map(({ id }) => id))).toEqual([
      ['b'],
      ['a'],
      ['c'],
    ])
  })

  it('may be asked by player, who must have an id', () => {
    const old = incident({ id: 'a', playerId: 'p' })
    expect(IncidentDiff.samePlayerIncident(old, incident({ id: 'b', playerId: 'p', side: 'away' }))).toBe(
      true,
    )
    // Neither row has a player id, and two missing ids must not count as the same player. By the
    // default rule these two rows would have been paired.
    expect(
      IncidentDiff.diff(live([{ id: 'x' }]), live([{ id: 'y' }]), IncidentDiff.samePlayerIncident).fresh,
    ).toHaveLength(1)
  })
})

describe('a change of score', () => {
  it('counts a missing side as 0 when it rises, and not at all when it falls', () => {
    expect(change({}, { home: 1 }).rise('home')).toBe(1)
    // A fall needs a number on both ends. From 2 to nothing the score is merely missing, and
    // reading that as a fall would look like a goal taken back.
    expect([change({}, { home: 0 }), change({ home: 2 }, {})].map((moved) => moved.fell('home'))).toEqual([
      false,
      false,
    ])
    expect(change({ home: 2 }, { home: 1 }).fell('home')).toBe(true)
  })

  it('can be a goal from play unless a side fell or kicks are being taken', () => {
    const before = live([], { home: 0, away: 1 })
    const isGoal = (after: ReturnType<typeof live>) =>
      GoalScore.isGoalFromPlay(before, after, new GoalScore.Change(before, after))
    // A goal may arrive with the snapshot that ends the match. In the next case home rises but
    // away falls from 1 to 0, which rules out a goal; in the last, the label alone does.
    expect(isGoal(match('football', 'finished', { score: { home: 1, away: 1 } }))).toBe(true)
    expect(isGoal(live([], { home: 1, away: 0 }))).toBe(false)
    expect(isGoal(live([], { home: 1, away: 1 }, 'PEN'))).toBe(false)
  })

  it('credits an own goal to the side that rose alone', () => {
    const own = incident({ id: 'a', type: 'ownGoal', side: 'away' })
    const level = { home: 0, away: 0 }
    // The row is listed under away. If one side alone rose, that side gets the goal, whichever it
    // is. If both or neither did, the score says nothing and the goal goes to the opponent of the
    // listed side, here home.
    const credited = [{ home: 0, away: 1 }, { home: 1, away: 0 }, { home: 1, away: 1 }, level].map((after) =>
      GoalScore.beneficiary(own, change(level, after)),
    )
    expect(credited).toEqual(['away', 'home', 'home', 'home'])
    // An ordinary goal stays with the side it is listed under, whatever the score does.
    expect(GoalScore.beneficiary({ ...own, type: 'goal' }, change(level, level))).toBe('away')
  })
})

it('a scorer named "?" is unknown', () => {
  // Names are trimmed before they are judged, so blanks and a padded question mark count as
  // unknown too.
  expect([undefined, '', '  ', ' ? ', 'Ines'].map(GoalScore.isKnownPlayer)).toEqual([
    false,
    false,
    false,
    false,
    true,
  ])
})
