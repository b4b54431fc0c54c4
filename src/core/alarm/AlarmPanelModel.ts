import { withoutUndefined } from '../base/values'
import { EffectiveStart } from '../model/EffectiveStart'
import type { Event } from '../model/Event'
import { SportStyle } from '../model/SportStyle'
import { WatchTarget } from '../model/WatchTarget'
import { ReminderCopy } from '../reminders/ReminderCopy'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import type { SportRenderer } from '../renderers/SportRenderer'
import type { ArmedAlarm } from '../settings/ArmedAlarm'
import { StreamTarget } from '../stream/StreamTarget'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'

/** What the panel of a ringing alarm says. It never tells a score, so it gives nothing away. */
export interface AlarmPanelModel {
  title: string
  line: string
  /** The titles of the matches that ring with it, in ringing order. */
  others: readonly string[]
  snoozeEnabled: boolean
  /** Where the match can be watched outside the program. */
  watch?: WatchTarget
  /** Set while the match may play in the stream window. */
  streamWindow?: StreamTarget
}

/** The window that stands on top of everything until the person answers the alarm. */
export interface AlarmPanelPresenting {
  readonly isShowing: boolean
  /** Updates the panel in place when it already shows. */
  show(model: AlarmPanelModel, actions: AlarmPanelActions): void
  hide(): void
}

export interface AlarmPanelActions {
  onSnooze(): void
  onDismiss(): void
  onWatch(): void
  onOpenInTallyfin(): void
}

interface Ringing {
  match: Event
  alarm: Pick<ArmedAlarm, 'snoozes'>
  renderer: SportRenderer
  timeZone: string
  clock: ClockStyle
  region?: string
  locale?: string
  now: number
  others?: readonly string[]
  /** The program has a window for streams. */
  playsStreams?: boolean
}

const maxSnoozes = 3

export const AlarmPanelModel = {
  maxSnoozes,

  make({
    match,
    alarm,
    renderer,
    timeZone,
    clock,
    region,
    locale,
    now,
    others = [],
    playsStreams = true,
  }: Ringing): AlarmPanelModel {
    const stream = StreamTarget.make(match, now)
    return withoutUndefined({
      title: AlarmPanelModel.title(match, renderer),
      line: startLine(match, timeZone, clock),
      others,
      snoozeEnabled: alarm.snoozes < maxSnoozes,
      watch: WatchTarget.make(match, region, locale),
      streamWindow: playsStreams && stream?.eligible ? stream : undefined,
    })
  },

  /** Names a match whose sides may not be known yet. */
  title(match: Event, renderer: SportRenderer): string {
    if (match.home || match.away) return ReminderCopy.fixture(match, renderer)
    return match.sport === 'formula-1' ? Formula1Renderer.sessionTitle(match) : match.competitionName
  },

  alsoLine: ({ others }: AlarmPanelModel): string | undefined =>
    others.length > 0 ? `Also: ${others.join(', ')}` : undefined,
}

/** "Kick-off 20:00 · Premier League", or "About 20:45 · medium" by the service's estimate. */
function startLine(match: Event, timeZone: string, clock: ClockStyle): string {
  const start = EffectiveStart.of(match)
  const time = RenderText.clockTime(start, start, timeZone, clock)
  if (match.estimate && start !== match.startTime) return `About ${time} · ${match.estimate.confidence}`
  return `${SportStyle.of(match.sport).startNoun} ${time} · ${match.competitionName}`
}
