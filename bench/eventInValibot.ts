/*
 * Declares the match record in valibot, with three degrees of strictness. A plain field that
 * doesn't fit fails the object around it, a `lenient` one becomes undefined, and an entry of
 * `rows` that doesn't fit is left out of its list. Failures climb from the small schemas through
 * the match up to `valibotEvents`, whose `rows` drops that match and keeps the others.
 */
import * as v from 'valibot'

/** The match record as a program that uses valibot would declare it. */
type Schema = v.GenericSchema
const text = v.string()
/**
 * Fractions fail: 3 passes and 1.5 doesn't.
 */
const whole = v.pipe(v.number(), v.integer())
const flag = v.boolean()
/**
 * Text becomes milliseconds since 1970: '1970-01-01T00:00:01.000Z' gives 1000. The format is
 * checked first, so `Date.parse` never sees text that failed it.
 */
const instant = v.pipe(
  v.string(),
  v.isoTimestamp(),
  v.transform((value) => Date.parse(value)),
)
/**
 * Null stays null and a missing value stays missing; a value of the wrong kind turns into
 * undefined instead of failing its parent. `lenient(whole)` reads 1.5 as undefined.
 */
const lenient = <T extends Schema>(type: T) => v.fallback(v.nullish(type), undefined)
/**
 * The value itself must be an array, but its entries are first taken as unknown and then tried one
 * by one. Three entries of which one fails give two, in their old order.
 */
const rows = <T extends Schema>(row: T) =>
  v.pipe(
    v.array(v.unknown()),
    v.transform((values) =>
      values.flatMap((value) => {
        const read = v.safeParse(row, value)
        return read.success ? [read.output] : []
      }),
    ),
  )

/**
 * A sport that isn't listed fails the whole match, as the field isn't lenient.
 */
const sport = v.picklist([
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
const side = v.picklist(['home', 'away'])
/**
 * Strict all the way up: a badge that is a number fails the artwork, then the participant, then
 * the match. Under `results` the damage ends at the one row.
 */
const artwork = v.object({ badge: v.nullish(text), logo: v.nullish(text), photo: v.nullish(text) })
const participant = v.object({
  id: text,
  name: text,
  shortName: v.nullish(text),
  countryCode: v.nullish(text),
  artwork: v.nullish(artwork),
})
/**
 * A line needs its key, yet loses just the number that doesn't fit. The numbers aren't `whole`,
 * because a statistic may be a fraction such as 1.5.
 */
const stats = v.object({
  stats: rows(v.object({ key: text, home: lenient(v.number()), away: lenient(v.number()) })),
  asOf: lenient(instant),
  source: v.fallback(v.nullish(text), ''),
  clockSeconds: lenient(whole),
  final: lenient(flag),
})
/**
 * Segments stand in a plain array, so one with an unknown status fails the match, while a wrong
 * `lengthSec` costs that field alone.
 */
const segment = v.object({
  index: whole,
  label: text,
  name: v.nullish(text),
  home: v.nullish(whole),
  away: v.nullish(whole),
  winnerSide: v.nullish(side),
  status: v.picklist(['scheduled', 'live', 'finished']),
  stats: v.nullish(stats),
  lengthSec: lenient(whole),
  text: lenient(v.object({ home: v.nullish(text), away: v.nullish(text) })),
})
/**
 * Incidents are read by `rows`: an unknown type loses this incident and no more. An unknown
 * subtype loses even less, since the incident stays without it.
 */
const incident = v.object({
  id: text,
  type: v.picklist([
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
  extra: v.nullish(whole),
  side,
  player: v.nullish(text),
  assist: v.nullish(text),
  detail: v.nullish(text),
  playerId: v.nullish(text),
  assistId: v.nullish(text),
  subtype: lenient(v.picklist(['secondYellow', 'goalCancelled', 'penaltyConfirmed'])),
  points: lenient(whole),
  period: lenient(whole),
  clock: lenient(text),
  segment: lenient(whole),
})
/**
 * An unknown `kind` is forgiven, but a stream without its url or one of its two flags fails the
 * match.
 */
const stream = v.object({
  url: text,
  language: v.nullish(text),
  official: flag,
  main: flag,
  kind: lenient(v.picklist(['official', 'main', 'costream'])),
})
/**
 * Number and position may be null or missing, but not of another type: a number sent as text fails
 * the lineup and with it the match.
 */
const lineupEntry = v.object({ id: text, name: text, number: v.nullish(whole), position: v.nullish(text) })
const lineup = v.object({ starting: v.array(lineupEntry), bench: v.array(lineupEntry) })
/**
 * Both counts are required here; `lineScore` is lenient as a whole, so one bad count drops the
 * line score of both sides.
 */
const lineScoreSide = v.object({ hits: whole, errors: whole })

/**
 * Keys that aren't declared are left out of the result without an error.
 */
export const valibotEvent = v.object({
  id: text,
  sport,
  title: v.nullish(text),
  competitionId: text,
  competitionName: text,
  seasonId: v.nullish(text),
  stageName: v.nullish(text),
  round: v.nullish(text),
  startTime: instant,
  bestOf: v.nullish(whole),
  firstTo: lenient(whole),
  resultOnly: lenient(flag),
  status: v.object({
    phase: v.picklist(['scheduled', 'live', 'break', 'finished', 'postponed', 'cancelled']),
    clock: v.nullish(text),
    periodLabel: v.nullish(text),
    detail: v.nullish(text),
  }),
  home: v.nullish(participant),
  away: v.nullish(participant),
  score: v.object({ home: v.nullish(whole), away: v.nullish(whole) }),
  winnerSide: v.nullish(v.picklist(['home', 'away', 'draw'])),
  segments: v.array(segment),
  incidents: rows(incident),
  streams: v.array(stream),
  lineups: v.nullish(v.object({ home: v.nullish(lineup), away: v.nullish(lineup) })),
  stats: v.nullish(stats),
  broadcasts: lenient(
    v.array(
      v.object({
        name: v.fallback(text, ''),
        country: lenient(text),
        url: lenient(text),
        language: lenient(text),
      }),
    ),
  ),
  beganAt: v.nullish(instant),
  clips: lenient(v.array(v.object({ url: text, title: text }))),
  source: v.nullish(text),
  timeStatus: lenient(
    v.picklist([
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
  stakes: lenient(rows(v.picklist(['final', 'semiFinal', 'elimination', 'derby', 'decider', 'opener']))),
  sidesDecidedAt: lenient(instant),
  sourceUpdatedAt: lenient(instant),
  previousMatchId: lenient(text),
  estimate: lenient(
    v.object({
      startTime: instant,
      confidence: v.picklist(['low', 'medium', 'high']),
      basis: v.picklist(['predecessor', 'streamLive', 'schedule']),
      at: instant,
      predecessorId: lenient(text),
    }),
  ),
  format: lenient(v.picklist(['test', 'odi', 't20', 'hundred'])),
  playDates: lenient(v.array(text)),
  serving: lenient(side),
  results: lenient(
    rows(
      v.object({
        position: v.nullish(whole),
        driver: participant,
        team: v.nullish(text),
        laps: v.nullish(whole),
        pitStops: v.nullish(whole),
        retired: v.nullish(flag),
      }),
    ),
  ),
  lineScore: lenient(v.object({ home: lineScoreSide, away: lineScoreSide })),
})

/**
 * An answer that isn't an array fails as a whole, as there are no rows to save.
 */
export const valibotEvents = rows(valibotEvent)
