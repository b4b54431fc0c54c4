import { withoutUndefined } from '../base/values'
import type { Event, Score } from '../model/Event'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { MomentContext } from './MomentContext'
import type { MomentKind } from './MomentKind'
import { SportsMoment } from './SportsMoment'

type Made = 'eventId' | 'key' | 'observedAt' | 'context'

interface Shown {
  /** The score of the scene, where it isn't the one that the match has by now. */
  shownScore?: Score
  minuteText?: string
  detailText?: string
}

export type MomentMaker = (
  kind: MomentKind,
  fields: Omit<Parameters<typeof SportsMoment.make>[0], Made> & Shown,
) => SportsMoment

/** Makes the moments of one match in one tick. The minute text given here is that of all which give none. */
export function momentMaker(
  event: Event,
  registry: RendererRegistry,
  now: number,
  usualMinuteText?: string,
): MomentMaker {
  const { id, sport, title } = event
  return (kind, { shownScore = event.score, minuteText = usualMinuteText, detailText, ...fields }) =>
    SportsMoment.make({
      ...fields,
      eventId: id,
      key: withoutUndefined({ sport, title: sport === 'esports' ? title : undefined, kind }),
      observedAt: now,
      context: MomentContext.make({ ...event, score: shownScore }, registry, minuteText, detailText),
    })
}
