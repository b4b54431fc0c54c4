import { lookUp } from '../../../../core/base/lookUp'
import { sameValue } from '../../../../core/base/values'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { PlateMatch } from '../../components/plate/PlateMatch'
import { hides, plateFromContent } from '../plates/matchPlate'
import { appStateOf } from '../snapshot/rebuild'
import { useSnapshot } from '../snapshot/useSnapshot'

const nothing = () => undefined

/**
 * The match that the score bar shows, as its plate. The scene window draws the same one under its scenes, and reads
 * nothing between them.
 */
export function useBarMatch(isEnabled = true): PlateMatch | undefined {
  return useSnapshot<PlateMatch | undefined>(isEnabled ? barMatch : nothing, sameValue)
}

function barMatch(snapshot: AppSnapshot): PlateMatch | undefined {
  const { scoreBar, build, state } = snapshot
  const { visible, content } = scoreBar
  if (!visible || !content) return undefined
  const { liveEvents, knownEvents } = appStateOf(state)
  const { eventId } = content
  const event = liveEvents.find(({ id }) => id === eventId) ?? lookUp(knownEvents, eventId)
  const hidesScores = event !== undefined && hides(snapshot, event)
  return plateFromContent(content, { base: build.serverBaseURL, event, hidesScores })
}
