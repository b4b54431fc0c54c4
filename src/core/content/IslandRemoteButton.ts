import type { StreamWindowState } from '../stream/StreamWindowState'

/** What the score bar offers of the stream window while it shows the bar's match. */
export type IslandRemoteButton = 'mute' | 'pin'

type StreamWindow = Pick<StreamWindowState, 'eventId' | 'muted' | 'pinned'>

export const IslandRemoteButton = {
  offered: (event: { readonly id: string }, { eventId }: StreamWindow): IslandRemoteButton[] =>
    eventId === event.id ? ['mute', 'pin'] : [],

  /** What a click does now. */
  title(button: IslandRemoteButton, { muted, pinned }: StreamWindow): string {
    if (button === 'mute') return muted ? 'Unmute' : 'Mute'
    return pinned ? 'Unpin' : 'Pin'
  },
}
