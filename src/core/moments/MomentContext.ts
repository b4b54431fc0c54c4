/*
 * Takes a snapshot of a match for a scene to show, so that the scene keeps its names and score
 * when the match moves on. One struct gives both the stored form and the type, and make fills it
 * from the event and its sport's renderer.
 */
import { withoutUndefined } from '../base/values'
import { boolCodec, codecApi, optional, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { type Event, Score } from '../model/Event'
import { code, competitionLine } from '../renderers/matchNames'
import type { RendererRegistry } from '../renderers/RendererRegistry'

const context = codecApi(
  struct({
    homeName: required(stringCodec),
    awayName: required(stringCodec),
    homeCode: required(stringCodec),
    awayCode: required(stringCodec),
    competitionLine: required(stringCodec),
    /** Without sides for a match of which only the result is known. */
    score: required(Score.codec),
    minuteText: optional(stringCodec),
    periodLabel: optional(stringCodec),
    detailText: optional(stringCodec),
    resultOnly: optional(boolCodec),
    endedInDraw: optional(boolCodec),
  }),
)

/** What a scene shows of the match as it stood at the moment. */
export type MomentContext = TypeOf<typeof context>

export const MomentContext = {
  ...context,

  make(event: Event, registry: RendererRegistry, minuteText?: string, detailText?: string): MomentContext {
    const { home, away, score, status, winnerSide } = event
    const renderer = registry.renderer(event.sport)
    const resultOnly = event.resultOnly === true
    // Undefined fields are dropped, so a flag is either true or absent. An ordinary 1-1 keeps its
    // score and has neither flag; a result-only draw gets an empty score, resultOnly and
    // endedInDraw.
    return withoutUndefined({
      homeName: renderer.displayName(home),
      awayName: renderer.displayName(away),
      homeCode: code(home, renderer),
      awayCode: code(away, renderer),
      competitionLine: competitionLine(event),
      score: resultOnly ? {} : { ...score },
      minuteText,
      periodLabel: status.periodLabel,
      detailText,
      resultOnly: resultOnly || undefined,
      endedInDraw: (resultOnly && winnerSide === 'draw') || undefined,
    })
  },
}
