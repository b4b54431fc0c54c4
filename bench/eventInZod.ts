/*
 * Declares the match record in zod, inside a function, so that each call builds a full set of
 * schemas under the global settings of that moment. A plain field that doesn't fit fails the
 * object around it, a `lenient` one becomes undefined, and `rows` leaves out the entries that
 * fail. The small schemas come first because the later ones hold them by reference, ending in the
 * list of matches that is returned.
 */
import { z } from 'zod'

/** The match record as a program that uses zod would declare it. */
export function zodEvents() {
  const text = z.string()
  // Fractions fail, and so do integers beyond the range that a number holds exactly.
  const whole = z.int()
  const flag = z.boolean()
  // With `offset`, a zone such as +02:00 is accepted beside Z: '1970-01-01T02:00:01+02:00' gives
  // 1000. A time without any zone fails, and the transform doesn't run on text that failed.
  const instant = z.iso.datetime({ offset: true }).transform((value) => Date.parse(value))
  // The catch is outermost, so it covers whatever goes wrong inside, however deep. Null passes as
  // null; a misfit becomes undefined: `lenient(flag)` reads 'yes' as undefined.
  const lenient = <T extends z.ZodType>(type: T) => type.nullish().catch(undefined)
  // Taking the entries as unknown first keeps one bad entry from failing the array. Each is then
  // tried by itself, and a failed one adds an empty list, which `flatMap` makes vanish.
  const rows = <T extends z.ZodType>(row: T) =>
    z.array(z.unknown()).transform((values) =>
      values.flatMap((value) => {
        const read = row.safeParse(value)
        return read.success ? [read.data] : []
      }),
    )

  // The list is closed: a match of another sport fails and is missing from the result.
  const sport = z.enum([
    'football',
    'esports',
    'basketball',
    'american-football',
    'ice-hockey',
    'cricket',
    'rugby',
    'handball',
    'volleyball',
    'baseball',
    'tennis',
    'formula-1',
  ])
  // Shared by incidents, segments and the serving side. The winner of a match has its own list,
  // since that can also be a draw.
  const side = z.enum(['home', 'away'])
  const artwork = z.object({ badge: text.nullish(), logo: text.nullish(), photo: text.nullish() })
  // Id and name are required. A home side without a name fails the match, whereas a null home side
  // is accepted.
  const participant = z.object({
    id: text,
    name: text,
    shortName: text.nullish(),
    countryCode: text.nullish(),
    artwork: artwork.nullish(),
  })
  // `asOf`, the clock and the final flag can each be lost without losing the lines. If `stats`
  // isn't an array, though, the object fails, and the match or segment that holds it fails too.
  const stats = z.object({
    stats: rows(z.object({ key: text, home: lenient(z.number()), away: lenient(z.number()) })),
    asOf: lenient(instant),
    source: text.nullish().catch(''),
    clockSeconds: lenient(whole),
    final: lenient(flag),
  })
  // The nested statistics are `nullish` and not lenient, so what fails there fails the segment and
  // then the match.
  const segment = z.object({
    index: whole,
    label: text,
    name: text.nullish(),
    home: whole.nullish(),
    away: whole.nullish(),
    winnerSide: side.nullish(),
    status: z.enum(['scheduled', 'live', 'finished']),
    stats: stats.nullish(),
    lengthSec: lenient(whole),
    text: lenient(z.object({ home: text.nullish(), away: text.nullish() })),
  })
  // The required fields decide whether the incident survives: without a whole minute it is
  // dropped, while points of 2.5 just become undefined.
  const incident = z.object({
    id: text,
    type: z.enum([
      'goal',
      'ownGoal',
      'penaltyGoal',
      'missedPenalty',
      'yellow',
      'red',
      'sub',
      'var',
      'score',
      'turnover',
      'wicket',
    ]),
    minute: whole,
    extra: whole.nullish(),
    side,
    player: text.nullish(),
    assist: text.nullish(),
    detail: text.nullish(),
    playerId: text.nullish(),
    assistId: text.nullish(),
    subtype: lenient(z.enum(['secondYellow', 'goalCancelled', 'penaltyConfirmed'])),
    points: lenient(whole),
    period: lenient(whole),
    clock: lenient(text),
    segment: lenient(whole),
  })
  // Held in a plain array, so one stream that fails takes the match with it.
  const stream = z.object({
    url: text,
    language: text.nullish(),
    official: flag,
    main: flag,
    kind: lenient(z.enum(['official', 'main', 'costream'])),
  })
  // Used for starters and bench alike; an entry without a name fails the match, because nothing on
  // the way up is lenient.
  const lineupEntry = z.object({ id: text, name: text, number: whole.nullish(), position: text.nullish() })
  const lineup = z.object({ starting: z.array(lineupEntry), bench: z.array(lineupEntry) })
  // Home and away are both needed. The lenient wrapper around them turns a partial line score into
  // undefined and lets the match through.
  const lineScoreSide = z.object({ hits: whole, errors: whole })

  // What identifies and places a match is strict: ids, sport, start, status and score. A score
  // object must be there even before the match, with null for its numbers.
  const event = z.object({
    id: text,
    sport,
    title: text.nullish(),
    competitionId: text,
    competitionName: text,
    seasonId: text.nullish(),
    stageName: text.nullish(),
    round: text.nullish(),
    startTime: instant,
    bestOf: whole.nullish(),
    firstTo: lenient(whole),
    resultOnly: lenient(flag),
    status: z.object({
      phase: z.enum(['scheduled', 'live', 'break', 'finished', 'postponed', 'cancelled']),
      clock: text.nullish(),
      periodLabel: text.nullish(),
      detail: text.nullish(),
    }),
    home: participant.nullish(),
    away: participant.nullish(),
    score: z.object({ home: whole.nullish(), away: whole.nullish() }),
    winnerSide: z.enum(['home', 'away', 'draw']).nullish(),
    segments: z.array(segment),
    incidents: rows(incident),
    streams: z.array(stream),
    lineups: z.object({ home: lineup.nullish(), away: lineup.nullish() }).nullish(),
    stats: stats.nullish(),
    broadcasts: lenient(
      z.array(
        z.object({
          name: text.catch(''),
          country: lenient(text),
          url: lenient(text),
          language: lenient(text),
        }),
      ),
    ),
    beganAt: instant.nullish(),
    clips: lenient(z.array(z.object({ url: text, title: text }))),
    source: text.nullish(),
    timeStatus: lenient(
      z.enum([
        'fixed',
        'tbd',
        'notBefore',
        'estimated',
        'delayed',
        'postponed',
        'cancelled',
        'live',
        'finished',
      ]),
    ),
    stakes: lenient(rows(z.enum(['final', 'semiFinal', 'elimination', 'derby', 'decider', 'opener']))),
    sidesDecidedAt: lenient(instant),
    sourceUpdatedAt: lenient(instant),
    previousMatchId: lenient(text),
    estimate: lenient(
      z.object({
        startTime: instant,
        confidence: z.enum(['low', 'medium', 'high']),
        basis: z.enum(['predecessor', 'streamLive', 'schedule']),
        at: instant,
        predecessorId: lenient(text),
      }),
    ),
    format: lenient(z.enum(['test', 'odi', 't20', 'hundred'])),
    playDates: lenient(z.array(text)),
    serving: lenient(side),
    results: lenient(
      rows(
        z.object({
          position: whole.nullish(),
          driver: participant,
          team: text.nullish(),
          laps: whole.nullish(),
          pitStops: whole.nullish(),
          retired: flag.nullish(),
        }),
      ),
    ),
    lineScore: lenient(z.object({ home: lineScoreSide, away: lineScoreSide })),
  })

  // The outermost `rows` is why a bad match costs one entry and not the answer; the result can
  // thus be shorter than the input.
  return rows(event)
}
