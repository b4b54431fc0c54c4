import type { FollowKey } from '../../follows/FollowKey'
import type { FollowStore } from '../../follows/FollowStore'
import type { AlertLevel } from '../../model/AlertLevel'
import type { AlertLevelBook } from '../../model/AlertLevelBook'
import type { Sport } from '../../model/Sport'
import { AppSettings } from '../../settings/AppSettings'
import type { SettingsStore } from '../../settings/SettingsStore'

/** The one writer of alert levels: it keeps the alert kinds that follows store in step with them. */
export class AlertLevelEditor {
  constructor(
    private readonly settings: SettingsStore,
    private readonly follows: FollowStore,
  ) {}

  setDefault(level: AlertLevel): void {
    this.changeBook(() => this.settings.setDefaultAlertLevel(level))
  }

  /** Without a level, the sport takes the default. */
  setSport(level: AlertLevel | undefined, sport: Sport): void {
    this.changeBook(() => this.settings.setSportAlertLevel(level, sport))
  }

  /** Without a level, a team or player takes its sport's, and a competition only feeds the score bar. */
  setLevel(level: AlertLevel | undefined, key: FollowKey): void {
    this.follows.setLevel(level, key, this.book)
  }

  private changeBook(change: () => void): void {
    const old = this.book
    change()
    this.follows.applyLevelChange(old, this.book)
  }

  /** Of the person's own settings: an override that is in force must not be saved as their choice. */
  private get book(): AlertLevelBook {
    return AppSettings.alertLevelBook(this.settings.settings)
  }
}
