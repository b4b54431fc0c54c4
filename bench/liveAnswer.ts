/*
 * Generates the service's answer as JSON text from row numbers alone, without chance or the
 * current time, so the same count gives the same text. `row` picks the sport and whether the match
 * is live from its index, and the helpers below fill in sides, segments, incidents, lineups and
 * statistics to match. Live rows carry far more than scheduled ones, which gives the text its mix
 * of large and small records.
 */
import type { Incident, IncidentType } from '../src/core/model/Incident'
import type { Lineup } from '../src/core/model/Lineups'
import type { Segment } from '../src/core/model/Segment'
import { allSport, type Sport } from '../src/core/model/Sport'

/** The service's answer for a busy evening, as it comes over the wire: every sport, half of it under way. */
export function liveAnswer(matches = 500): string {
  // Rows don't depend on the count, so a longer answer begins with the rows of a shorter one.
  return JSON.stringify({ data: Array.from({ length: matches }, (_, index) => row(index)) })
}

/**
 * Months count from 0, so 9 is October.
 */
const start = Date.UTC(2026, 9, 17, 15)
/**
 * Minutes may be negative: `at(-30)` is half past two, as the start is 15:00 UTC.
 */
const at = (minutes: number) => new Date(start + minutes * 60_000).toISOString()

/**
 * A sport that is missing here gets an empty list of incidents, even when live.
 */
const incidentTypes: { [S in Sport]?: readonly IncidentType[] } = {
  football: ['goal', 'yellow', 'sub', 'var'],
  basketball: ['score'],
  'american-football': ['score', 'turnover'],
  'ice-hockey': ['goal'],
  cricket: ['wicket'],
  baseball: ['score'],
  handball: ['goal'],
}

/**
 * Row 4 is live, belongs to `lg:4`, began two minutes after its start time, stands 0 to 1 and has
 * 2 + 1 = 3 segments. Spreading false adds nothing, so a sport without lineups lacks the key
 * instead of holding null.
 */
function row(index: number) {
  const sport = allSport[index % allSport.length]!
  const live = index % 2 === 0
  const types = incidentTypes[sport]
  return {
    id: `m:${index}`,
    sport,
    title: sport === 'esports' ? 'cs-go' : null,
    competitionId: `lg:${index % 40}`,
    competitionName: `League ${index % 40}`,
    seasonId: `s:${index % 40}`,
    stageName: 'Regular Season',
    round: `Regular Season - ${index % 30}`,
    startTime: at(-index),
    bestOf: sport === 'esports' ? 3 : null,
    status: {
      phase: live ? 'live' : 'scheduled',
      clock: live ? "63'" : null,
      periodLabel: live ? '2H' : null,
      detail: null,
    },
    home: side(index, 'home'),
    away: side(index, 'away'),
    score: live ? { home: index % 4, away: index % 3 } : { home: null, away: null },
    winnerSide: null,
    segments: live ? Array.from({ length: 2 + (index % 3) }, (_, i) => segment(i, sport)) : [],
    incidents:
      live && types ? Array.from({ length: 12 }, (_, i) => incident(i, types[i % types.length]!)) : [],
    streams: [
      { url: 'https://example.com/live', language: 'en', official: true, main: true, kind: 'official' },
    ],
    ...(sport === 'football' && { lineups: { home: lineup(index * 2), away: lineup(index * 2 + 1) } }),
    ...(live && { stats: stats(12) }),
    broadcasts: [{ name: 'Channel 5', country: 'GB', url: 'https://example.com/5' }],
    beganAt: live ? at(-index + 2) : null,
    source: 'feed',
    timeStatus: live ? 'live' : 'fixed',
    stakes: index % 10 === 0 ? ['derby'] : [],
    sourceUpdatedAt: at(1),
  }
}

function side(index: number, name: string) {
  // The row number is part of the id, so no two matches share a club.
  const id = `tm:${index}:${name}`
  return {
    id,
    name: `Club ${id}`,
    shortName: 'CLB',
    countryCode: 'GB',
    artwork: { badge: `/v1/img/team/${id}` },
  }
}

/**
 * The undefined `asOf` comes after the spread and so replaces the time from `stats`; turning the
 * row into JSON then leaves the key out.
 */
function segment(index: number, sport: Sport): Segment {
  return {
    index,
    label: `P${index + 1}`,
    home: index,
    away: 1,
    status: 'finished',
    ...(sport === 'esports' && { name: 'Dust', stats: { ...stats(6), asOf: undefined } }),
  }
}

/**
 * Twelve to a match, at minutes 0 to 55, with the sides in turn. The types go round: for football,
 * incident 5 is 5 % 4 = 1, a yellow card. Ids are unique within a match, not between matches.
 */
function incident(index: number, type: IncidentType): Incident {
  return {
    id: `i:${index}`,
    type,
    minute: index * 5,
    side: index % 2 === 0 ? 'home' : 'away',
    player: `Player ${index}`,
    assist: `Player ${index + 1}`,
    playerId: `pl:${index}`,
    assistId: `pl:${index + 1}`,
    period: 1,
    clock: `${index * 5}:00`,
  }
}

/**
 * The callers pass twice the row number, and one more for the away side, so row 6 has teams 12 and
 * 13 and no team number comes twice.
 */
function lineup(team: number): Lineup {
  const entry = (_: unknown, i: number) => ({
    id: `pl:${team}:${i}`,
    name: `Player ${team} ${i}`,
    number: i + 1,
    position: 'M',
  })
  return { starting: Array.from({ length: 11 }, entry), bench: Array.from({ length: 9 }, entry) }
}

/**
 * Home values rise by 1.5, so every other one is a fraction and a reader that takes whole numbers
 * alone would lose it.
 */
function stats(lines: number) {
  return {
    stats: Array.from({ length: lines }, (_, i) => ({ key: `number-${i}`, home: i * 1.5, away: i })),
    asOf: at(0),
    source: 'feed',
    clockSeconds: 3780,
    final: false,
  }
}
