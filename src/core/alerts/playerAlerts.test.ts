/*
 * Follows the news of followed players along two paths. PlayerAlertRules compares two copies of a
 * live match and turns the difference into candidates, which its merge then sets against what the
 * match itself would tell. LineupAlerts takes scheduled matches, a clock, the statuses of an
 * earlier evaluation and a log of deliveries, and returns new statuses beside the candidates.
 */
import { describe, expect, it } from 'vitest'
import { incident } from '../../testing/MatchStory'
import { kickOff, match } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { AlertCandidate } from '../happenings/AlertCandidate'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Incident } from '../model/Incident'
import { AlertContext } from './AlertContext'
import { LineupAlerts } from './LineupAlerts'
import { PlayerAlertRules } from './PlayerAlertRules'

/**
 * The id doubles as the name, so 'Lind' in an incident or a line-up means this player. Goals and
 * cards yield candidates below although the set holds line-ups only: these rules don't filter by
 * it.
 */
const follow = (id: string) =>
  FollowedPlayer.make({
    id,
    name: id,
    sport: 'football',
    teamIds: ['fb:tm:1'],
    teamNames: [],
    alertKinds: new Set(['playerLineup']),
  })
const lind = follow('Lind')
const vik = follow('Vik')
const ode = follow('Ode')

describe('what happens to a followed player', () => {
  const live = (...incidents: Incident[]) => match('football', 'live', { incidents })
  // Shortens a candidate to its id and the ids it covers, without the match prefix, so that a row
  // of the table shows what one alert stands for.
  const told = (before: Incident[], after: Incident[]) =>
    PlayerAlertRules.candidates(live(...before), live(...after), [lind, ode]).map(({ id, coveredIds }) =>
      [id, ...coveredIds].map((each) => each.replace('fb:m:1:', '')).join(' + '),
    )
  const goal = incident('goal', 20, 'Lind')
  const yellow = incident('yellow', 60, 'Lind')
  const red = incident('red', 60, 'Lind')

  // An id holds type, player and minute, so Ode's goal is new although a goal at 20 was known. A
  // substitution concerning two followed players gives one alert, under the id of the row's
  // player.
  it.each<[string, Incident[], Incident[], string[]]>([
    ['a goal', [], [goal], ['playerGoal:goal:Lind:20']],
    ['somebody else’s goal', [], [incident('goal', 20, 'Berg')], []],
    ['a goal made an own goal', [goal], [incident('ownGoal', 22, 'Lind')], []],
    ['a goal given to the other player', [goal], [incident('goal', 20, 'Ode')], ['playerGoal:goal:Ode:20']],
    ['a second booking', [], [yellow, red], ['playerCard:red:Lind:60 + playerCard:yellow:Lind:60']],
    ['a yellow card turned red', [yellow], [red], ['playerCard:red:Lind:60']],
    ['coming on', [], [incident('sub', 70, 'Lind', { assistId: 'Ode' })], ['playerSub:sub:Lind:70']],
    ['going off', [], [incident('sub', 70, 'Berg', { assistId: 'Ode' })], ['playerSub:sub:Berg:70']],
  ])('%s', (_, before, after, alerts) => expect(told(before, after)).toEqual(alerts))

  it('stands in the place of what the match would tell of it', () => {
    const current = live(goal)
    // The identifier 'b' differs from the player alert's own, which shows below that the merged
    // alert takes over the banner.
    const ofMatch = {
      ...AlertCandidate.forEvent('goal', current, { incident: goal }),
      notificationIdentifier: 'b',
    }
    const fullTime = AlertCandidate.forEvent('fullTime', current)
    const ofPlayer = AlertCandidate.forPlayer('playerGoal', current, goal, lind)
    const card = AlertCandidate.forPlayer('playerCard', current, yellow, lind)
    expect(PlayerAlertRules.merge([ofMatch, fullTime], [ofPlayer, card])).toEqual([
      { ...ofPlayer, coveredIds: [ofMatch.id], notificationIdentifier: 'b' },
      card,
      fullTime,
    ])
  })
})

describe('a line-up', () => {
  const entry = ({ id, name }: FollowedPlayer) => ({ id, name })
  // The clock counts in milliseconds: 14.5 minutes are 870,000 before kick-off. The fields come
  // last so that a case can override a default.
  const minutesBefore = (minutes: number, fields: Partial<AlertContext> = {}) =>
    AlertContext.create({
      now: kickOff - minutes * 60_000,
      teamAlertKinds: {},
      competitionAlertKinds: {},
      mutedEventIds: new Set(),
      isQuietHours: false,
      players: [lind, vik, ode],
      ...fields,
    })
  // Ode stands in neither list, which makes him 'absent' once the line-up is out.
  const published = match('football', 'scheduled', {
    lineups: { home: { starting: [entry(lind)], bench: [entry(vik)] } },
  })
  const statuses = { [published.id]: { Lind: 'starting', Vik: 'bench', Ode: 'absent' } }

  it('is told once, with the minutes that are left', () => {
    const log = DeliveredLog.make()
    const first = LineupAlerts.evaluate([published], minutesBefore(14.5), {}, log)
    expect(first.statuses).toEqual(statuses)
    expect(first.candidates.map((told) => [told.playerName, told.playerStatus, told.minutesToStart])).toEqual(
      [
        ['Lind', 'starting', 15],
        ['Vik', 'bench', 15],
        ['Ode', 'absent', 15],
      ],
    )
    expect(LineupAlerts.evaluate([published], minutesBefore(14), first.statuses, log).candidates).toEqual([])
    // With the earlier statuses forgotten, only the log that the first evaluation wrote to keeps
    // the line-up from being told again.
    expect(LineupAlerts.evaluate([published], minutesBefore(14), {}, log).candidates).toEqual([])
  })

  it('isn’t out yet', () => {
    const { statuses: none } = LineupAlerts.evaluate([match()], minutesBefore(40), {}, DeliveredLog.make())
    expect(none).toEqual({})
  })

  // Zero minutes is kick-off itself and already too late. The other two cases leave nine minutes,
  // so time can't be what silences them.
  it.each([
    ['after kick-off', minutesBefore(0)],
    ['of a muted match', minutesBefore(9, { mutedEventIds: new Set([published.id]) })],
    ['in quiet hours', minutesBefore(9, { isQuietHours: true })],
  ])('is known but not told %s', (_, context) => {
    const log = DeliveredLog.make()
    expect(LineupAlerts.evaluate([published], context, {}, log)).toEqual({ statuses, candidates: [] })
  })
})
