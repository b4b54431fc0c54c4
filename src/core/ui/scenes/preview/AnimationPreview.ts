/*
 * Builds the presentation entry of a scene from nothing but its recipe's key and a time. The key
 * picks a sample, sample and time make an event, and the event then supplies the moment's id,
 * score and context, so that these agree with one another. Three ways run through the helpers:
 * esports, the sports with preview lines, and football, which also stands in for a sport that has
 * no lines. Sample, fixture and sides have to take the same way, or the teams would not fit their
 * competition. Nothing is remembered between calls.
 */
import type { AnimationRecipe } from '../../../animations/AnimationRecipe'
import { PresentationEntry } from '../../../animations/PresentationEntry'
import { lookUp } from '../../../base/lookUp'
import { withoutUndefined } from '../../../base/values'
import type { Event } from '../../../model/Event'
import { otherSide, type Side } from '../../../model/Incident'
import type { ParticipantRef } from '../../../model/Participant'
import type { Sport } from '../../../model/Sport'
import { MomentContext } from '../../../moments/MomentContext'
import { MomentIdentity } from '../../../moments/MomentIdentity'
import type { MomentKey } from '../../../moments/MomentKey'
import type { MomentKind } from '../../../moments/MomentKind'
import { SportsMoment } from '../../../moments/SportsMoment'
import { RendererRegistry } from '../../../renderers/RendererRegistry'
import { IdentityResolver } from '../../../theme/IdentityResolver'
import { MatchColours } from '../../../theme/MatchColours'
import { playKinds } from '../momentWords'
import { esportsSamples, otherEsportsSample } from './esportsSamples'
import { footballSamples, otherFootballSample } from './footballSamples'
import type { PreviewSample } from './PreviewSample'
import { previewSportLines } from './PreviewSportLines'
import { teamSportSample } from './teamSportSample'

const minuteMs = 60_000

/** A made-up moment for every scene, so that each can be drawn without a match. */
export const AnimationPreview = {
  /** The recipe's moment in its sport's sample match, seen at `now`. Its id tells the time, and so does the scene's seed. */
  entry({ key }: AnimationRecipe, now: number): PresentationEntry {
    const sample = sampleOf(key)
    const event = matchOf(key, sample, now)
    const { side, actor, assist, minute, detail } = sample
    // `scoreAfter` is filled in only for `scoredKinds`. For other kinds `shownScore` falls back to
    // the score in the context, which comes from the same event. A sample without a side has no
    // beneficiary either.
    const moment = SportsMoment.make({
      id: MomentIdentity.status(event.id, key.kind),
      eventId: event.id,
      key,
      side,
      beneficiarySide: side && beneficiary(key.kind, side),
      actorName: actor,
      assisterName: assist,
      scoreAfter: scoredKinds.has(key.kind) ? event.score : undefined,
      evidence: 'explicitStatus',
      observedAt: now,
      context: MomentContext.make(event, new RendererRegistry(), minute, detail),
    })
    return PresentationEntry.make(moment, new Set(['teamFollow']))
  },

  /** What the score bar would draw that match's sides in. */
  colours(sport: Sport): MatchColours {
    const { home, away } = sidesOf(sport)
    // The sport handed to the resolver must fit the participants. Tennis has no lines, so
    // `sidesOf` returns the football teams, and they have to be resolved as football teams too.
    const known = sport === 'esports' || lookUp(previewSportLines, sport) ? sport : 'football'
    return MatchColours.resolve(
      IdentityResolver.teamFromRef(home, known),
      IdentityResolver.teamFromRef(away, known),
    )
  },
}

/** The kinds whose scene may tell what the score became. */
const scoredKinds: ReadonlySet<MomentKind> = new Set([
  'goal',
  'penalty_scored',
  'own_goal',
  'penalty_missed',
  'score_update',
  'goal_disallowed',
  'correction',
  'map_result',
  'series_result',
  'forfeit',
  ...playKinds,
  'lead_change',
  'shootout_goal',
  'try',
  'converted_try',
  'conversion',
  'three_points',
  'scoring_run',
])

/**
 * In esports and football a kind without a sample of its own takes the general one, so a new kind
 * can still be drawn. For the other sports `teamSportSample` makes the choice from the sport's
 * lines.
 */
function sampleOf({ sport, kind }: MomentKey): PreviewSample {
  if (sport === 'esports') return lookUp(esportsSamples, kind) ?? otherEsportsSample
  const lines = lookUp(previewSportLines, sport)
  return lines ? teamSportSample(lines, kind) : (lookUp(footballSamples, kind) ?? otherFootballSample)
}

function matchOf(key: MomentKey, sample: PreviewSample, now: number): Event {
  const { phase = 'live', minute, periodLabel, statusDetail, score = {} } = sample
  // The id takes whole milliseconds, while the start time is reckoned from `now` as given.
  const match = fixtureOf(key, Math.trunc(now))
  // A scheduled match starts 10 minutes after `now`; in any other phase it started 60 minutes
  // before, even if it is over. The status has a clock only while live, but `entry` passes the
  // sample's minute to the context in any case. A fixture with results only loses its period
  // label, whatever the sample says.
  return {
    ...match,
    ...sidesOf(key.sport),
    sport: key.sport,
    startTime: now + (phase === 'scheduled' ? 10 : -60) * minuteMs,
    status: withoutUndefined({
      phase,
      clock: phase === 'live' ? minute : undefined,
      periodLabel: match.resultOnly ? undefined : periodLabel,
      detail: statusDetail,
    }),
    score,
    segments: [],
    incidents: [],
    streams: [],
  }
}

type Fixture = Pick<
  Event,
  'id' | 'competitionId' | 'competitionName' | 'round' | 'stageName' | 'title' | 'bestOf' | 'resultOnly'
>

/** What names the match. Its id is never one of the service's. */
function fixtureOf({ sport, title = 'cs-go' }: MomentKey, time: number): Fixture {
  // The default title steps in only when the key has none. `fifa` becomes a single game with
  // results only, any other title a best of three.
  if (sport === 'esports') {
    return {
      id: `preview:es:${time}`,
      competitionId: 'es:lg:4400',
      competitionName: 'ESL Pro League',
      stageName: 'Playoffs',
      title,
      ...(title === 'fifa' ? { bestOf: 1, resultOnly: true } : { bestOf: 3 }),
    }
  }
  const lines = lookUp(previewSportLines, sport)
  if (lines) {
    const { idPrefix, competition } = lines
    return {
      id: `preview:${idPrefix}:${time}`,
      competitionId: competition.id,
      competitionName: competition.name,
    }
  }
  return {
    id: `preview:fb:${time}`,
    competitionId: 'fb:lg:39',
    competitionName: 'Premier League',
    round: 'Regular Season - 8',
  }
}

/**
 * Branches in the same order as `fixtureOf`; a sport added to one needs its place in the other.
 */
function sidesOf(sport: Sport): Record<Side, ParticipantRef> {
  if (sport === 'esports') {
    return {
      home: { id: 'es:tm:3210', name: 'G2 Esports', shortName: 'G2' },
      away: { id: 'es:tm:3212', name: 'FaZe Clan', shortName: 'FaZe' },
    }
  }
  const lines = lookUp(previewSportLines, sport)
  if (lines) return { home: lines.home, away: lines.away }
  return { home: { id: 'fb:tm:42', name: 'Arsenal' }, away: { id: 'fb:tm:49', name: 'Chelsea' } }
}

/**
 * Undefined means that the kind is not one of these four, not that nobody gained: a try gets no
 * beneficiary either. An own goal stated for the away side gives home.
 */
function beneficiary(kind: MomentKind, side: Side): Side | undefined {
  if (kind === 'goal' || kind === 'penalty_scored') return side
  // A wicket names the batting side.
  return kind === 'own_goal' || kind === 'wicket' ? otherSide(side) : undefined
}
