import { settingsTimeZone } from '../../core/settings/settingsTimeZone'
import { MenuBarTitle } from '../../core/shell/MenuBarTitle'
import { ScoresVisibility } from '../../core/shield/ScoresVisibility'
import type { AppEnvironment } from '../environment/AppEnvironment'

export interface TrayStatus {
  /** A followed match is in play. */
  live: boolean
  tooltip: string
  /** What the badge on the taskbar means, in words; empty without one. */
  badgeDescription: string
}

/** What the tray reads of the environment. */
export type TraySource = Pick<
  AppEnvironment,
  'state' | 'settingsStore' | 'followStore' | 'streamWindow' | 'system' | 'clockStyle'
>

export const scoresHiddenLine = 'Scores hidden'

const name = 'Tallyfin'

export function trayStatus(env: TraySource, now: number): TrayStatus {
  if (!MenuBarTitle.hasLiveEvent(env.state.liveNow)) {
    return { live: false, tooltip: name, badgeDescription: '' }
  }
  const { spoilerMode } = env.settingsStore.effective
  const text = spoilerMode ? scoresHiddenLine : MenuBarTitle.text(titleOptions(env, now))
  return {
    live: true,
    tooltip: text === '' ? name : `${name}\n${text}`,
    badgeDescription: 'A followed match is live',
  }
}

/** A line for each match that the tray could name, the tooltip's first. */
export function trayLiveLines(env: TraySource, now: number): string[] {
  if (!MenuBarTitle.hasLiveEvent(env.state.liveNow)) return []
  if (env.settingsStore.effective.spoilerMode) return [scoresHiddenLine]
  const options = titleOptions(env, now)
  return MenuBarTitle.candidates(options.liveEvents, options.pinnedEventIds)
    .map((match) => MenuBarTitle.text({ ...options, liveEvents: [match] }))
    .filter((text) => text !== '')
}

export function titleOptions(env: TraySource, now: number) {
  const { state, settingsStore, followStore, streamWindow, system, clockStyle } = env
  const { effective } = settingsStore
  return {
    liveEvents: state.liveNow,
    pinnedEventIds: MenuBarTitle.pins(effective.pinnedEventIds, streamWindow.openEventId),
    registry: state.registry,
    hides: (match) => ScoresVisibility.hidesScores(ScoresVisibility.for(match, effective, followStore.state)),
    mode: 'liveScore',
    now,
    timeZone: settingsTimeZone(effective, () => system.timeZone),
    clock: clockStyle,
  } satisfies Parameters<typeof MenuBarTitle.text>[0]
}

/** Windows shows no more of a tooltip, in UTF-16 units. */
const tooltipLimit = 127

export function trayTooltip(text: string): string {
  const lines = text.replace(/\r\n?/g, '\n').trim()
  return lines.length <= tooltipLimit ? lines : `${lines.slice(0, tooltipLimit - 1).trimEnd()}…`
}
