import type { StreamWindowSize } from '../settings/StreamWindowSize'
import type { StreamTarget } from './StreamTarget'

/** What the stream window plays, and how. */
export interface StreamWindowState {
  /** Absent while the window is closed. */
  readonly eventId?: string
  /** Present exactly while there is a match. */
  readonly target?: StreamTarget
  readonly muted: boolean
  /** Floats over the windows of other programs. */
  readonly pinned: boolean
  readonly size: StreamWindowSize
  /** Set once the match is over. */
  readonly closeAt?: number
}
