/*
 * Draws the plate of one followed match in play, inside a match menu and with a click that opens
 * the match. The environment gives the clock and the time zone, the snapshot the rest of what the
 * plate is worked out from. A comparison of its own decides when the memoised plate is drawn
 * again.
 */
import { memo } from 'react'
import { sameValue } from '../../../../core/base/values'
import type { Event } from '../../../../core/model/Event'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { RowEnvironment } from '../../app/match/boardRows'
import { MatchMenu } from '../../app/match/MatchMenu'
import { readsAlike } from '../../app/match/readsAlike'
import { openMatch } from '../../app/navigation/openPages'
import { plateFor } from '../../app/plates/matchPlate'
import { ScorePlate } from '../../components/plate/ScorePlate'

interface LivePlateProps {
  match: Event
  snapshot: AppSnapshot
  environment: RowEnvironment
}

/** A followed match in play. */
export const LivePlate = memo(function LivePlate({ match, snapshot, environment }: LivePlateProps) {
  const { sources, now } = environment
  return (
    <MatchMenu event={match} now={now} watchLater>
      <ScorePlate
        size="tile"
        lazyCrests
        {...plateFor(snapshot, match, sources.timeZone, now)}
        onOpen={() => openMatch(match)}
      />
    </MatchMenu>
  )
}, isDrawnAlike)

/**
 * The snapshot is left out of the comparison, so a new one alone does not redraw the plate. It
 * takes a different match value or an environment that reads differently.
 */
function isDrawnAlike(before: LivePlateProps, after: LivePlateProps): boolean {
  return readsAlike(before.environment, after.environment) && sameValue(before.match, after.match)
}
