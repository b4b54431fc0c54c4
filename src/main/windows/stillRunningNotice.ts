/*
 * Builds the alert for a window closed while the program runs on, under one fixed identifier and
 * with words chosen by the platform.
 */
import { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { copyPlatformOf, withPlatformWords } from '../../core/text/copyPlatform'

const windowsWords = {
  title: 'Tallyfin is still running',
  body: 'Tallyfin keeps running in the system tray, so alerts keep coming. To close it, choose Exit Tallyfin in its menu.',
}

/**
 * Only the body differs here; a title is given in the Windows words alone.
 */
const linuxWords = {
  body: 'Tallyfin keeps running, so alerts keep coming. To open it again, open Tallyfin from your applications. To quit, choose Quit Tallyfin in its menu or in the system tray.',
}

/** What the first close of the main window says. */
export function stillRunningNotice(platform: string): ComposedAlert {
  return ComposedAlert.make({
    identifier: 'tallyfin:still-running',
    ...withPlatformWords(copyPlatformOf(platform), windowsWords, linuxWords),
    timeSensitive: false,
  })
}
