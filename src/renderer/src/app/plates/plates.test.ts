/*
 * Checks how colours, contents and whole matches become plates. The first tests change single
 * fields of one fixed content and pass no event, so they see only what the content gives. The last
 * one goes through plateFor with a snapshot and made-up matches, and so covers the clock, detail
 * and outcome, which need an event, as well as hidden scores.
 */
import { expect, test } from 'vitest'
import { fromFields } from '../../../../core/content/fromFields'
import type { IslandContent } from '../../../../core/content/IslandContent'
import type { Incident } from '../../../../core/model/Incident'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { barCaption, plateLabel } from '../../components/plate/plateWords'
import { plateFor, plateFromContent } from './matchPlate'
import { hex, rowTeam } from './sideColours'

const red = { r: 1, g: 0, b: 0 }
/**
 * A live football match in which only home has a colour and scorers, so that the same plate shows
 * both a filled side and a bare one.
 */
const content: IslandContent = fromFields({
  eventId: 'm',
  sport: 'football',
  homeCode: 'ROV',
  awayCode: 'UNI',
  homeName: 'Rovers',
  awayName: 'United',
  clockText: '',
  clockIsRunning: true,
  isLive: true,
  isFinished: false,
  competitionLine: 'First Division',
  homeLines: ["Okoro 23'", "Sato 61'"],
  awayLines: [],
  score: '2–0',
  pips: [],
  homeColour: red,
})
const plate = (changes: Partial<IslandContent>) =>
  plateFromContent({ ...content, ...changes }, { base: 'https://a.example', hidesScores: false })

test('colours are written as six digits, whatever the arithmetic left over', () => {
  // 1.02 is cut to 1 and gives FF, -0.01 is raised to 0 and gives 00, and 0.5 gives 80.
  expect(hex({ r: 1.02, g: -0.01, b: 0.5 })).toBe('#FF0080')
  // A side without a colour gets the neutral grey: 0.23 of 255 is 58.65, rounded to 59, which is
  // 3B. This path yields no image address, so there is no crest key.
  expect(rowTeam('Rovers', undefined, '/v1/live', 'https://a.example')).toEqual({
    name: 'Rovers',
    primary: '#3B3B3B',
    ink: '#FFFFFF',
  })
})

test('a content becomes a plate', () => {
  // The empty clock text and away's empty list of lines must leave no key behind.
  expect(plate({ homeCrest: '/v1/img/team/1', homeScore: '2', awayScore: '0' })).toEqual({
    id: 'm',
    home: {
      name: 'Rovers',
      code: 'ROV',
      primary: '#FF0000',
      ink: '#000000',
      crest: 'https://a.example/v1/img/team/1',
      score: '2',
      detail: "Okoro 23', Sato 61'",
    },
    away: { name: 'United', code: 'UNI', primary: '#3B3B3B', ink: '#FFFFFF', score: '0' },
    state: 'live',
    clockRunning: true,
    competition: 'First Division',
  })
  expect(plate({ clockIsRunning: false }).state).toBe('break')
  // The content is still marked live here, so this also proves that finished wins.
  expect(plate({ isFinished: true }).state).toBe('finished')
  expect(plate({ isLive: false }).state).toBe('scheduled')
  expect([plate({ servingSide: 'away' })].map(({ home, away }) => [home.serving, away.serving])).toEqual([
    [false, true],
  ])
})

test('a won map is filled with the winner’s colour', () => {
  const pip = { id: 1, label: 'M1', isLive: false, isScheduled: false }
  // The second fill differs from home's red only by a little green, which is enough to make it
  // away's. The last pip has no fill, so nobody has won it yet.
  const pips = [{ ...pip, fill: red }, { ...pip, fill: { ...red, g: 0.1 } }, { ...pip, isLive: true }, pip]
  expect(plate({ pips }).series).toEqual(['home', 'away', 'live', 'pending'])
  // Without a home colour there is nothing to compare with, and even the red pip goes to away.
  expect(plate({ pips, homeColour: undefined }).series).toEqual(['away', 'away', 'live', 'pending'])
})

test('a match that the window knows is drawn as the bar draws it, hidden scores too', () => {
  const goal: Incident = { id: 'g', type: 'goal', side: 'home', minute: 61, player: 'Okoro', assist: 'Sato' }
  const change: Incident = { id: 's', type: 'sub', side: 'away', minute: 62, player: 'Berg' }
  const sentOff: Incident = { id: 'r', type: 'red', side: 'away', minute: 63 }
  // The substitution in minute 62 is newer than the goal in minute 61, yet the goal is the line
  // expected below.
  const event = match('football', 'live', {
    score: { home: 1, away: 0 },
    incidents: [goal, change],
    status: { clock: "63'" },
  })
  const snapshot = appSnapshot()
  const shown = plateFor(snapshot, event, 'UTC', kickOff)
  expect([shown.home.score, shown.clock, shown.detail]).toEqual(['1', "63'", "Goal Northgate, Okoro 61'"])
  // The red card names no player, so the team's name stands in the line.
  const later = { ...event, incidents: [goal, change, sentOff] }
  expect(plateFor(snapshot, later, 'UTC', kickOff).detail).toBe("Red card Southport 63'")

  const status = { periodLabel: 'Stumps', detail: 'Day 3: Northgate lead by 189 runs.' }
  const test = plateFor(snapshot, match('cricket', 'break', { status }), 'UTC', kickOff)
  expect(test.detail).toBe('Day 3: Northgate lead by 189 runs')
  // A finished cricket match tells its sentence as the outcome, and the detail stays empty so that
  // it isn't said twice.
  const won = match('cricket', 'finished', { status: { detail: 'Northgate won by 3 wickets.' } })
  const { detail, outcome } = plateFor(snapshot, won, 'UTC', kickOff)
  expect([detail, outcome]).toEqual([undefined, 'Northgate won by 3 wickets'])

  // Months count from zero in Date.UTC, so 9 is October.
  const toCome = match('football', 'scheduled', { startTime: Date.UTC(2026, 9, 27, 15) })
  const ahead = plateFor(snapshot, toCome, 'UTC', kickOff)
  expect([ahead.clock, barCaption(ahead)]).toEqual(['15:00', expect.stringMatching(/^Tue 27 Oct, /)])
  expect(plateLabel(ahead)).toBe('Northgate v Southport, tue 27 Oct, 15:00')

  const hiding = { ...snapshot, settings: { ...snapshot.settings, spoilerMode: true } }
  const hidden = plateFor(hiding, event, 'UTC', kickOff)
  expect(hidden.scoresHidden).toBe(true)
  // One search for digits covers the score, the minute in the clock and the minute of the goal.
  // Values that are undefined become null in the JSON and pass.
  expect(JSON.stringify([hidden.home.score, hidden.clock, hidden.detail])).not.toMatch(/\d/)
})
