/*
 * Reduces the alarm model to the plain values its window displays, with the match to watch given
 * as a title.
 */
import { AlarmPanelModel } from '../../core/alarm/AlarmPanelModel'
import { withoutUndefined } from '../../core/base/values'
import { WatchTarget } from '../../core/model/WatchTarget'
import type { AlarmView } from '../../shared/AlarmView'

/** What the alarm's window says of the matches that ring. */
export function alarmViewOf(model: AlarmPanelModel): AlarmView {
  const { title, line, watch, streamWindow, snoozeEnabled } = model
  // Members without a value are left out, while `openInTallyfin` is a boolean either way.
  return withoutUndefined({
    title,
    line,
    also: AlarmPanelModel.alsoLine(model),
    watch: watch && WatchTarget.title(watch),
    openInTallyfin: streamWindow !== undefined,
    snoozeEnabled,
  })
}
