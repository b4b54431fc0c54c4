import type { SettingsStore } from '../settings/SettingsStore'
import type { StreamTarget } from './StreamTarget'
import { StreamWindowController } from './StreamWindowController'
import { inertStreamShell } from './StreamWindowShell'

/** Opens streams in the browser, where no window may play them. The choices for the window can still be made. */
export class BrowserStreamController extends StreamWindowController {
  override readonly playsStreams = false

  constructor(
    settings: Pick<SettingsStore, 'settings'>,
    base: string,
    private readonly openPage: (url: string) => void,
  ) {
    // Nothing is ever open here that a timer would close.
    super(settings, base, inertStreamShell, () => () => {})
  }

  override open(_eventId: string, target: StreamTarget): void {
    this.openPage(streamPageURL(target))
  }
}

/** The stream's own page. */
export function streamPageURL({ kind }: StreamTarget): string {
  return kind.kind === 'twitch'
    ? `https://www.twitch.tv/${encodeURIComponent(kind.channel)}`
    : `https://www.youtube.com/watch?v=${encodeURIComponent(kind.videoId)}`
}
