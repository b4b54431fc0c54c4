import {
  arrayCodec,
  boolCodec,
  codecApi,
  enumCodec,
  intCodec,
  isObject,
  lenient,
  lenientDefault,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { Incident, Side } from './Incident'
import { Lineups } from './Lineups'
import { LiveStats } from './LiveStats'
import { KnownSportRows, LenientArray } from './lists'
import { ParticipantRef } from './Participant'
import { Segment } from './Segment'
import { Sport } from './Sport'
import { StakesTag } from './StakesTag'

const phase = codecApi(enumCodec(['scheduled', 'live', 'break', 'finished', 'postponed', 'cancelled']))
export type Phase = TypeOf<typeof phase>

export const Phase = {
  ...phase,
  /** Half time and the pause between maps count as play. */
  isInPlay: (value: Phase): boolean => value === 'live' || value === 'break',
  /** Still to be played, if ever. */
  isPreMatch: (value: Phase): boolean => value === 'scheduled' || Phase.isCalledOff(value),
  isCalledOff: (value: Phase): value is 'postponed' | 'cancelled' =>
    value === 'postponed' || value === 'cancelled',
  /** Whether a match begins between the two. One that was called off may be played after all. */
  isStart: (before: Phase, after: Phase): boolean => Phase.isPreMatch(before) && Phase.isInPlay(after),
}

export const WinnerSide = codecApi(enumCodec(['home', 'away', 'draw']))
export type WinnerSide = TypeOf<typeof WinnerSide>

export const StreamKind = codecApi(enumCodec(['official', 'main', 'costream']))
export type StreamKind = TypeOf<typeof StreamKind>

export const TimeStatus = codecApi(
  enumCodec([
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
)
export type TimeStatus = TypeOf<typeof TimeStatus>

export const EstimateConfidence = codecApi(enumCodec(['low', 'medium', 'high']))
export type EstimateConfidence = TypeOf<typeof EstimateConfidence>

export const EstimateBasis = codecApi(enumCodec(['predecessor', 'streamLive', 'schedule']))
export type EstimateBasis = TypeOf<typeof EstimateBasis>

export const CricketFormat = codecApi(enumCodec(['test', 'odi', 't20', 'hundred']))
export type CricketFormat = TypeOf<typeof CricketFormat>

export const EventStatus = codecApi(
  struct({
    phase: required(Phase.codec),
    clock: optional(stringCodec),
    periodLabel: optional(stringCodec),
    detail: optional(stringCodec),
  }),
)
export type EventStatus = TypeOf<typeof EventStatus>

/** Absent sides before a score is known. */
export const Score = codecApi(struct({ home: optional(intCodec), away: optional(intCodec) }))
export type Score = TypeOf<typeof Score>

export const StreamLink = codecApi(
  struct({
    url: required(stringCodec),
    language: optional(stringCodec),
    official: required(boolCodec),
    main: required(boolCodec),
    kind: lenient(StreamKind.codec),
  }),
)
export type StreamLink = TypeOf<typeof StreamLink>

const broadcast = struct({
  name: lenientDefault(stringCodec, () => ''),
  country: lenient(stringCodec),
  url: lenient(stringCodec),
  language: lenient(stringCodec),
})
/** A broadcaster. Any row reads, at worst with an empty name. */
export type Broadcast = ReturnType<typeof broadcast.decode>
export const Broadcast = codecApi<Broadcast>({
  ...broadcast,
  decode: (raw) => broadcast.decode(isObject(raw) ? raw : {}),
})

export const Clip = codecApi(struct({ url: required(stringCodec), title: required(stringCodec) }))
export type Clip = TypeOf<typeof Clip>

/** One row of a Formula 1 classification. */
export const ResultRow = codecApi(
  struct({
    position: optional(intCodec),
    driver: required(ParticipantRef.codec),
    team: optional(stringCodec),
    laps: optional(intCodec),
    pitStops: optional(intCodec),
    retired: optional(boolCodec),
  }),
)
export type ResultRow = TypeOf<typeof ResultRow>

export const LineScoreSide = codecApi(struct({ hits: required(intCodec), errors: required(intCodec) }))
export type LineScoreSide = TypeOf<typeof LineScoreSide>

/** Hits and errors of a baseball match. */
export const LineScore = codecApi(
  struct({ home: required(LineScoreSide.codec), away: required(LineScoreSide.codec) }),
)
export type LineScore = TypeOf<typeof LineScore>

export const Estimate = codecApi(
  struct({
    startTime: required(isoCodec),
    confidence: required(EstimateConfidence.codec),
    basis: required(EstimateBasis.codec),
    at: required(isoCodec),
    /** The match the estimate was made from. */
    predecessorId: lenient(stringCodec),
  }),
)
export type Estimate = TypeOf<typeof Estimate>

const event = codecApi(
  struct({
    id: required(stringCodec),
    sport: required(Sport.codec),
    /** The slug of the esports title. */
    title: optional(stringCodec),
    competitionId: required(stringCodec),
    competitionName: required(stringCodec),
    seasonId: optional(stringCodec),
    /** For Formula 1, the grand prix. */
    stageName: optional(stringCodec),
    /** For Formula 1, the session. */
    round: optional(stringCodec),
    /** Only a placeholder while the start is not confirmed. */
    startTime: required(isoCodec),
    bestOf: optional(intCodec),
    firstTo: lenient(intCodec),
    /** The service reports only the result: there is no running score. */
    resultOnly: lenient(boolCodec),
    status: required(EventStatus.codec),
    /** Absent while undecided. */
    home: optional(ParticipantRef.codec),
    away: optional(ParticipantRef.codec),
    score: required(Score.codec),
    winnerSide: optional(WinnerSide.codec),
    segments: required(arrayCodec(Segment.codec)),
    incidents: required(LenientArray.codec(Incident.codec)),
    streams: required(arrayCodec(StreamLink.codec)),
    lineups: optional(Lineups.codec),
    stats: optional(LiveStats.codec),
    broadcasts: lenient(arrayCodec(Broadcast.codec)),
    beganAt: optional(isoCodec),
    clips: lenient(arrayCodec(Clip.codec)),
    source: optional(stringCodec),
    timeStatus: lenient(TimeStatus.codec),
    stakes: lenient(LenientArray.codec(StakesTag.codec)),
    sidesDecidedAt: lenient(isoCodec),
    sourceUpdatedAt: lenient(isoCodec),
    /** The match whose winner feeds this one. */
    previousMatchId: lenient(stringCodec),
    estimate: lenient(Estimate.codec),
    format: lenient(CricketFormat.codec),
    playDates: lenient(arrayCodec(stringCodec)),
    serving: lenient(Side.codec),
    results: lenient(LenientArray.codec(ResultRow.codec)),
    lineScore: lenient(LineScore.codec),
  }),
)
/** One match, series or session. */
export type Event = TypeOf<typeof event>

const timeTBDDetail = 'Time TBD'

export const Event = {
  ...event,
  timeTBDDetail,
  /** Whether one of these sides plays it. */
  isOf: ({ home, away }: Pick<Event, Side>, sideIds: ReadonlySet<string>): boolean =>
    [home, away].some((side) => side !== undefined && sideIds.has(side.id)),
  /** Whether it has yet to begin, if ever. The copy of one that was slept through may still say so. */
  isAhead: ({ status: { phase }, startTime }: Pick<Event, 'status' | 'startTime'>, now: number): boolean =>
    Phase.isPreMatch(phase) && (phase !== 'scheduled' || startTime > now),
  /** A Test between two days of play is in play, but nobody plays. */
  restsOvernight: ({ sport, status }: Pick<Event, 'sport' | 'status'>): boolean =>
    sport === 'cricket' && status.phase === 'break' && status.periodLabel === 'Stumps',
  /** When false, the date of the start stands and its time of day does not. */
  hasConfirmedStartTime: (match: Event): boolean => match.status.detail !== timeTBDDetail,
  /** Whether it was called off while it was played. */
  isAbandoned: ({ status }: Event): boolean => status.phase === 'cancelled' && status.detail === 'Abandoned',
  liveStats: (match: Event): LiveStats | undefined => LiveStats.present(match.stats),
}

/** Every served list of matches: one that can't be read costs only itself. */
export const eventRows = KnownSportRows.codec(event.codec, 'Event')
