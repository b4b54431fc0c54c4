/*
 * Remembers the feed address without asking it for anything, and answers each check with
 * 'checking-for-update' and then 'update-not-available'.
 */
import { ApiEmitter } from './ApiEmitter'

/** Never finds an update; tests fire its events. */
class AutoUpdater extends ApiEmitter {
  private feed = ''

  constructor() {
    super('AutoUpdater')
  }

  setFeedURL({ url }: { url: string }): void {
    this.feed = url
  }

  getFeedURL(): string {
    return this.feed
  }

  checkForUpdates(): void {
    this.emit('checking-for-update')
    this.emit('update-not-available')
  }

  quitAndInstall(): void {}
}

export const autoUpdater = new AutoUpdater()
