/*
 * Holds the fixed matches, timeline, table and lists that the gallery's components are shown with.
 * The teams come from one shared list, and each match adds its own score and detail to a copy, so
 * the same club can stand in several matches. Only the table computes anything: `standing` derives
 * the matches played and the points from the results. The rest is written by hand, so values that
 * tell of the same match have to be changed together.
 */
import { SportAmericanFootball24Regular } from '@fluentui/react-icons/svg/sport-american-football'
import { SportBasketball24Regular } from '@fluentui/react-icons/svg/sport-basketball'
import { SportHockey24Regular } from '@fluentui/react-icons/svg/sport-hockey'
import { SportSoccer24Regular } from '@fluentui/react-icons/svg/sport-soccer'
import { XboxController24Regular } from '@fluentui/react-icons/svg/xbox-controller'
import type { ReactNode } from 'react'
import type { Side } from '../components/identity/Side'
import type { PlateMatch } from '../components/plate/PlateMatch'
import type { StandingsRow } from '../components/rows/StandingsTable'
import type { TimelineEntry } from '../components/timeline/Timeline'
import { row, teams } from './teams'

/**
 * The score, the scorers and the latest detail agree with `arsenalChelseaTimeline`: goals at 23'
 * and 61' for the home side, and a penalty at 55' for the away side.
 */
export const arsenalChelsea: PlateMatch = {
  id: 'pl-ars-che',
  home: { ...teams.arsenal, score: '2', detail: "Varley 23', Okoro 61'" },
  away: { ...teams.chelsea, score: '1', detail: "Lindqvist 55' pen" },
  state: 'live',
  clock: "63'",
  competition: 'Premier League, matchweek 13',
  detail: "61' Okoro",
}

/**
 * The series has one member for each map of the best of 3: the first went to the home side, which
 * gives the 1–0, the second is being played and the third is to come.
 */
export const naviFaze: PlateMatch = {
  id: 'esl-navi-faze',
  home: { ...teams.navi, score: '1', detail: 'Mirage 13–9' },
  away: { ...teams.faze, score: '0', detail: 'Ancient, 7–5 now' },
  state: 'live',
  clock: 'Map 2',
  competition: 'ESL Pro League, best of 3',
  detail: 'Ancient',
  series: ['home', 'live', 'pending'],
}

/**
 * A match at its break: the clock holds a label instead of a minute, and the sides have scores but
 * no scorers.
 */
export const gironaSevilla: PlateMatch = {
  id: 'll-gir-sev',
  home: { ...teams.girona, score: '1' },
  away: { ...teams.sevilla, score: '1' },
  state: 'break',
  clock: 'HT',
  competition: 'LaLiga, matchday 14',
  detail: 'Half time',
}

/**
 * Before the start there is neither score nor clock, so the teams are used as they are, and the
 * kick-off time and the day stand in their place. The countdown sample spreads this match, so a
 * change here shows there too, except in what it overrides.
 */
export const arsenalLeeds: PlateMatch = {
  id: 'fac-ars-lee',
  home: teams.arsenal,
  away: teams.leeds,
  state: 'scheduled',
  competition: 'FA Cup, third round',
  kickoff: '17:45',
  day: 'Sat',
}

/** The last minutes before kick-off, when the score bar counts down. */
export const arsenalLeedsCountdown: PlateMatch = {
  ...arsenalLeeds,
  id: 'fac-ars-lee-countdown',
  day: 'Today',
  clock: '16m',
  clockRunning: true,
}

/**
 * A finished match, with as many goal minutes as goals: three at home and one away.
 */
export const liverpoolSpurs: PlateMatch = {
  id: 'pl-liv-tot',
  home: { ...teams.liverpool, score: '3', detail: "Maddern 12', 70', Ferreyra 88'" },
  away: { ...teams.spurs, score: '1', detail: "Holt 41'" },
  state: 'finished',
  clock: 'FT',
  competition: 'Premier League, matchweek 13',
  detail: 'Full time',
}

/**
 * Hiding is only a flag. The scores and the scorers are still in the data, so whatever shows this
 * match has to heed it.
 */
export const madridBarcelona: PlateMatch = {
  id: 'll-rma-bar',
  home: { ...teams.madrid, score: '2', detail: "Castellan 34'" },
  away: { ...teams.barcelona, score: '2', detail: "Ruvira 51', Domenge 70'" },
  state: 'live',
  clock: "78'",
  scoresHidden: true,
  competition: 'LaLiga, matchday 14',
  detail: "70' Domenge",
}

/**
 * Runs from the earliest moment to the latest. The half-time line says 1–0 because only the goal
 * at 23' comes before it.
 */
export const arsenalChelseaTimeline: readonly TimelineEntry[] = [
  {
    kind: 'incident',
    id: 't1',
    minute: "23'",
    side: 'home',
    type: 'goal',
    text: 'Varley',
    detail: 'Assisted by Penhale',
  },
  { kind: 'incident', id: 't2', minute: "34'", side: 'away', type: 'yellow', text: 'Brandt' },
  { kind: 'period', id: 't3', text: 'Half time, 1–0' },
  {
    kind: 'incident',
    id: 't4',
    minute: "55'",
    side: 'away',
    type: 'penalty',
    text: 'Lindqvist',
    detail: 'Penalty',
  },
  {
    kind: 'incident',
    id: 't5',
    minute: "58'",
    side: 'home',
    type: 'substitution',
    text: 'Sato',
    detail: 'On for Penhale',
  },
  {
    kind: 'incident',
    id: 't6',
    minute: "61'",
    side: 'home',
    type: 'goal',
    text: 'Okoro',
    detail: 'Assisted by Varley',
  },
  {
    kind: 'incident',
    id: 't7',
    minute: "62'",
    side: 'away',
    type: 'red',
    text: 'Moreau',
    detail: 'Serious foul play',
  },
]

/**
 * Ranks are given by hand and not derived from the points, which run 29, 26, 24, 23, 21, 19. After
 * changing a result, check that the order still holds. Each team has played 12.
 */
export const premierLeagueTable: readonly StandingsRow[] = [
  { ...standing(1, teams.arsenal, 9, 2, 1, 17), followed: true },
  standing(2, teams.city, 8, 2, 2, 15),
  standing(3, teams.chelsea, 7, 3, 2, 11),
  standing(4, teams.liverpool, 7, 2, 3, 8),
  standing(5, teams.villa, 6, 3, 3, 5),
  standing(6, teams.spurs, 6, 1, 5, -1),
]

/** The flyout's next matches. */
export const upcoming = [
  {
    id: 'fac-ars-lee',
    home: row(teams.arsenal),
    away: row(teams.leeds),
    competition: 'FA Cup, third round',
    when: 'Saturday',
    time: '17:45',
  },
  {
    id: 'iem-navi-ts',
    home: row(teams.navi),
    away: row(teams.spirit),
    competition: 'IEM Rio, quarter-final, best of 3',
    when: 'Saturday',
    time: '18:30',
  },
  {
    id: 'pl-che-mci',
    home: row(teams.chelsea),
    away: row(teams.city),
    competition: 'Premier League, matchweek 14',
    when: 'Sunday',
    time: '16:30',
  },
]

/**
 * A sport without `live` has no running match to count. Football's 3 equals the football samples
 * above that are live or at half time, and the 1 of esports is the Counter-Strike series.
 */
export const sports: readonly { name: string; icon: ReactNode; detail: string; live?: number }[] = [
  {
    name: 'Football',
    icon: <SportSoccer24Regular />,
    detail: 'Premier League, LaLiga and 14 more',
    live: 3,
  },
  {
    name: 'Esports',
    icon: <XboxController24Regular />,
    detail: 'Counter-Strike 2, Valorant, Dota 2',
    live: 1,
  },
  { name: 'Basketball', icon: <SportBasketball24Regular />, detail: 'NBA and EuroLeague' },
  { name: 'American football', icon: <SportAmericanFootball24Regular />, detail: 'NFL' },
  { name: 'Ice hockey', icon: <SportHockey24Regular />, detail: 'NHL' },
]

/**
 * The results are plain numbers in a fixed order, so swapping two of them still compiles. The goal
 * difference has to be handed in, as it can't be told from wins and losses.
 */
function standing(
  rank: number,
  team: Side,
  won: number,
  drawn: number,
  lost: number,
  goalDiff: number,
): StandingsRow {
  // Three points for a win and one for a draw: 9 won and 2 drawn make 29.
  const points = 3 * won + drawn
  return { rank, team: row(team), played: won + drawn + lost, won, drawn, lost, goalDiff, points }
}
