import type { Session } from './Chromium'

const isPlayingAfter: Record<string, boolean> = { kPlay: true, kPause: false, kEnded: false }

/** Tells when a sound or film of the page begins and when it stops. */
export function followMedia(line: Session, tell: (isPlaying: boolean) => void): void {
  line.on<{ events: { value: string }[] }>('Media.playerEventsAdded', ({ events }) => {
    for (const { value } of events) {
      const isPlaying = isPlayingAfter[JSON.parse(value).event]
      if (isPlaying !== undefined) tell(isPlaying)
    }
  })
  line.tell('Media.enable')
}
