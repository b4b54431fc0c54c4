import type { Phase, Score } from '../../../model/Event'
import type { Side } from '../../../model/Incident'
import type { MomentKind } from '../../../moments/MomentKind'

/** How a sample match stands at one kind of moment, and who had a part in it. It is live unless told otherwise. */
export interface PreviewSample {
  readonly phase?: Phase
  readonly periodLabel?: string
  readonly side?: Side
  readonly actor?: string
  readonly assist?: string
  readonly minute?: string
  readonly detail?: string
  readonly statusDetail?: string
  readonly score?: Score
}

export type PreviewSamples = Readonly<Partial<Record<MomentKind, PreviewSample>>>

/** Home first. */
export function score(home: number, away?: number): Score {
  return away === undefined ? { home } : { home, away }
}
