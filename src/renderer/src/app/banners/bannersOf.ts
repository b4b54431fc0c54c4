/*
 * Turns a snapshot, the system's facts and the time into the list of bars to show. Each function
 * in the table reads one shared source and returns the props of its bar, or undefined for none.
 * bannersOf runs them all and keeps what is defined. Nothing is remembered between calls: a button
 * only sends a request or navigates, and its bar goes once a later call finds no more cause for
 * it.
 */
import { lookUp } from '../../../../core/base/lookUp'
import { HealthCheck } from '../../../../core/health/HealthCheck'
import { HealthCopy } from '../../../../core/health/HealthCopy'
import { StaleText } from '../../../../core/health/StaleText'
import { MatchNightPlan } from '../../../../core/matchNight/MatchNightPlan'
import type { AppState } from '../../../../core/snapshot/AppState'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { FocusCopy } from '../../../../core/ui/settings/FocusCopy'
import { NoticeCopy, NoticeRules } from '../../../../core/ui/settings/NoticeRules'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import type { SystemInfo } from '../../../../shared/SystemInfo'
import type { InfoBarProps } from '../../components/InfoBar'
import { ShellCopy } from '../../components/shell/ShellCopy'
import { api, send } from '../bridge'
import { nav } from '../navigation/nav'
import { appStateOf } from '../snapshot/rebuild'
import { zoneOf } from '../system/useTimeZone'

interface Source {
  snapshot: AppSnapshot
  state: AppState
  system: SystemInfo
  now: number
}

type Banner = (source: Source) => InfoBarProps | undefined

/** In the order in which they stand. Each shows for as long as what it tells is so. */
const banners: Readonly<Record<string, Banner>> = {
  unsaved({ snapshot }) {
    return snapshot.unsaved && { severity: 'error', message: ShellCopy.unsaved }
  },

  matchNight({ snapshot, state, system, now }) {
    const { matchNight } = snapshot.settings
    if (!matchNight) return undefined
    // The match may not be among the known events. The line then says only "Match night", and the
    // button to stop it is offered all the same.
    const match = lookUp(state.knownEvents, matchNight.eventId)
    const clock = ClockStyle.forLocale(system.locale)
    const zone = zoneOf(snapshot, system.timeZone)
    return {
      message: MatchNightPlan.headerLine(match, state.registry, zone, clock, now),
      action: { label: 'Off', onClick: () => send(api.banners.stopMatchNight()) },
    }
  },

  matchNightMove({ snapshot, state }) {
    const { pendingMove } = snapshot.matchNight
    if (!pendingMove) return undefined
    // The running match is looked up by id and may be missing, while the new one comes whole with
    // the pending move and can be named in any case.
    const running = lookUp(state.knownEvents, pendingMove.currentEventId)
    return {
      message: MatchNightPlan.moveQuestion(running, pendingMove.event, state.registry),
      isAnswer: true,
      action: { label: ShellCopy.moveMatchNight, onClick: () => send(api.banners.moveMatchNight()) },
      // Closing is an answer as well: match night stays where it is.
      onClose: () => send(api.banners.keepMatchNight()),
    }
  },

  focus({ snapshot }) {
    const message = FocusCopy.headerLine(snapshot.settings.focusOverride)
    return message === undefined ? undefined : { message }
  },

  health({ snapshot }) {
    const { issues } = snapshot.health
    const message = HealthCheck.bannerLine(issues)
    if (message === undefined) return undefined
    // Only the first issue that is more than information counts, and of it only the first fix. If
    // that issue has none, the button leads to the settings, even when a later issue could be
    // fixed from here.
    const fix = issues.find(({ severity }) => severity !== 'info')?.fixes[0]
    const action = fix
      ? { label: HealthCopy.title(fix), onClick: () => send(api.banners.fixHealth(fix)) }
      : { label: ShellCopy.sections.settings, onClick: () => nav.select('settings') }
    return { severity: 'warning', message, action }
  },

  staleData({ state, now }) {
    // Depends on the time as well as on the state, so the text can appear and change without a new
    // snapshot: data from 12 minutes ago reads "Updated 12 min ago".
    const message = StaleText.make(state.updatedAt, state.isStale, state.isOffline, now)
    if (message === undefined) return undefined
    return {
      severity: 'warning',
      message,
      isAging: true,
      action: { label: 'Try again', onClick: () => send(api.quick.refreshNow()) },
    }
  },

  notice({ snapshot, state }) {
    const { build, settings } = snapshot
    // The settings keep the text of the notice that was closed, so a notice with the text "Seen."
    // stays away after that, while one with other words shows.
    const notice = NoticeRules.presentation(state.notice, build.appVersion, settings.dismissedNotice)
    if (!notice) return undefined
    const { kind, message, url } = notice
    const label = kind === 'update' ? NoticeCopy.update : NoticeCopy.learnMore
    // Without an address there is nothing to open, and the bar has only its close button.
    return {
      message,
      action: url === undefined ? undefined : { label, onClick: () => send(api.shell.openExternal(url)) },
      onClose: () => send(api.banners.dismissNotice()),
    }
  },

  missedScenes({ snapshot }) {
    const { summary } = snapshot.presentation
    return summary && { message: summary.line, onClose: () => send(api.banners.dismissSummary()) }
  },

  error({ state: { lastError, referenceError } }) {
    // One bar for two errors. lastError comes first and is shown as it is; referenceError has its
    // turn only when there is no lastError, with words that tell what failed.
    const message = lastError ?? (referenceError && `Couldn't refresh follows: ${referenceError}`)
    return message ? { severity: 'error', message } : undefined
  },
}

export function bannersOf(snapshot: AppSnapshot, system: SystemInfo, now: number) {
  // The state is rebuilt once here and shared, not once for each banner.
  const source = { snapshot, state: appStateOf(snapshot.state), system, now }
  // Object.entries keeps the order in which these names are written, so moving an entry in the
  // table moves its bar. The name is also the React key, by which a bar stays the same element
  // while others come and go.
  return Object.entries(banners).flatMap(([key, banner]) => {
    const bar = banner(source)
    return bar ? [{ key, bar }] : []
  })
}
