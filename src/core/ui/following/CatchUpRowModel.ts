/*
 * Builds what one row of the catch-up list shows from an entry, the settings and the follows. It
 * takes the row that the week would draw, swaps in a time that also fits older days, and adds
 * whether the match can be marked as watched and where its recording plays.
 */
import type { FollowsState } from '../../follows/FollowsState'
import { Replay } from '../../model/Replay'
import type { SportRenderer } from '../../renderers/SportRenderer'
import type { AppSettings } from '../../settings/AppSettings'
import type { CatchUpEntry } from '../../shield/CatchUp'
import { ScoresVisibility } from '../../shield/ScoresVisibility'
import { ShieldControls } from '../../shield/ShieldControls'
import { RenderText } from '../../text/RenderText'
import type { ClockStyle } from '../../time/ClockStyle'
import { WeekRowModel } from './WeekRowModel'

export interface CatchUpRowModel {
  id: string
  row: WeekRowModel
  /** Whether "Mark as watched" is offered. */
  marksWatched: boolean
  /** Where the recording plays. */
  replay?: string
}

export const CatchUpRowModel = {
  make(
    { event, replay }: CatchUpEntry,
    renderer: SportRenderer,
    settings: AppSettings,
    follows: FollowsState,
    now: number,
    timeZone: string,
    clock: ClockStyle,
  ): CatchUpRowModel {
    // Whether results show and whether the match is shielded are both read from the settings and
    // follows at this moment, so a row has to be made again when either changes.
    const row = WeekRowModel.make(event, renderer, {
      now,
      timeZone,
      clock,
      showsResults: ScoresVisibility.for(event, settings, follows).showsResults,
      shielded: ShieldControls.shielded(event, settings, follows),
    })
    // The list reaches weeks back, so a time alone wouldn't say which day it was.
    const time =
      row.time === undefined ? {} : { time: RenderText.clockTime(event.startTime, now, timeZone, clock) }
    // The link is offered for esports alone, and only when the replay passes the Twitch check. In
    // other cases this is false or undefined, and spreading that below adds no replay key.
    const plays = replay && event.sport === 'esports' && Replay.isTwitchVideo(replay)
    // The new time is spread after the row, so it replaces the row's own. A row that had no time
    // still has none.
    return {
      id: event.id,
      row: { ...row, ...time },
      marksWatched: ShieldControls.marksWatched(event, settings, follows),
      ...(plays && { replay: replay.url }),
    }
  },
}
