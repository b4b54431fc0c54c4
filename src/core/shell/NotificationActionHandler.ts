/*
 * Turns the name of a pressed notification action into effects on settings, router, metrics and
 * the main window. `handle` looks the name up in the `presses` table and runs that entry. Entries
 * with a link go through `follow`, which opens it or falls back to `show`. `show` opens the match,
 * or else leaves a focus request with the router before it opens the Following tab.
 */
import type { NotificationActionID } from '../alerts/NotificationActions'
import { FeatureUse } from '../metrics/FeatureUse'
import type { MetricsRecorder } from '../metrics/MetricsRecorder'
import type { Event } from '../model/Event'
import type { SettingsStore } from '../settings/SettingsStore'
import type { Route } from './Route'
import type { Router } from './Router'

/** A click on the notification itself. */
export const defaultActionIdentifier = 'DEFAULT'

/** What came with a press, beside the match. */
export interface NotificationActionDetails {
  watchURL?: string
  detailsURL?: string
  clipURL?: string
  /** The first start of a bundle. */
  weekTime?: number
  /** The notification's own identifier. */
  requestIdentifier?: string
  /**
   * "week" and "overnight" have their own scroll target; any other value is treated like none.
   */
  digest?: string
}

interface Deps {
  readonly settings: Pick<SettingsStore, 'mute' | 'setShield'>
  readonly router: Pick<Router, 'focusWeek' | 'focusRecent' | 'focusWeekTop'>
  readonly now: () => number
  readonly match: (eventId: string) => Event | undefined
  readonly openURL: (url: string) => void
  readonly metrics: Pick<MetricsRecorder, 'recordFeature' | 'recordOpened'>
  /** Brings the main window forward there. It takes the router's pending focus with it. */
  readonly open: (route: Route) => void
}

type Press = (eventId: string | undefined, details: NotificationActionDetails) => void

/** Does what a person asks for on a notification: one effect for each press. */
export class NotificationActionHandler {
  constructor(private readonly deps: Deps) {}

  handle(action: string, eventId?: string, details: NotificationActionDetails = {}): void {
    // An own-property check keeps inherited names such as "toString" from being run. Unknown
    // actions do nothing.
    if (Object.hasOwn(this.presses, action))
      this.presses[action as keyof typeof this.presses](eventId, details)
  }

  private readonly presses: Record<NotificationActionID | typeof defaultActionIdentifier, Press> = {
    MUTE: (eventId) => {
      const { settings, now, match } = this.deps
      // The match may be undefined here; the mute is still passed on, with the id alone.
      if (eventId !== undefined) settings.mute(eventId, now(), match(eventId))
    },
    WATCH_LATER: (eventId) => {
      if (eventId === undefined) return
      this.deps.settings.setShield(true, eventId)
      this.deps.metrics.recordFeature(FeatureUse.shieldOn)
    },
    WATCH: (eventId, details) => {
      // Recorded before the link is tried, so a press without a watch link counts as opened too.
      this.reportOpened(details)
      this.follow(details.watchURL, eventId, details)
    },
    DETAILS: (eventId, details) => this.follow(details.detailsURL, eventId, details),
    CLIP: (eventId, details) => {
      const isSecure = /^https:/i.test(details.clipURL ?? '')
      this.follow(isSecure ? details.clipURL : undefined, eventId, details)
    },
    OPEN: (eventId, details) => {
      this.reportOpened(details)
      this.show(eventId, details)
    },
    // Delegates to OPEN so that a plain click is recorded and routed in the same way.
    DEFAULT: (eventId, details) => this.presses.OPEN(eventId, details),
  }

  private reportOpened({ requestIdentifier }: NotificationActionDetails): void {
    if (requestIdentifier !== undefined) this.deps.metrics.recordOpened(requestIdentifier)
  }

  private follow(link: string | undefined, eventId: string | undefined, details: NotificationActionDetails) {
    if (link !== undefined) this.deps.openURL(link)
    else this.show(eventId, details)
  }

  private show(eventId: string | undefined, details: NotificationActionDetails): void {
    const { digest, weekTime } = details
    const { router, open } = this.deps
    // A known match wins: any digest or week time that came with it is ignored.
    if (eventId !== undefined) {
      open({ kind: 'event', id: eventId })
      return
    }
    if (digest === 'week') router.focusWeekTop()
    else if (digest === 'overnight') router.focusRecent()
    else router.focusWeek(weekTime)
    // Must stay last, because opening takes the pending focus along; a request made afterwards
    // would miss it.
    open({ kind: 'following' })
  }
}
