/*
 * Drives the stream window from its strip of controls. Mute, pin and size are checked before
 * streamWindow hears of them, so a refused value leaves the window as it was.
 */
import { StreamWindowSize } from '../../../core/settings/StreamWindowSize'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { decoded, flag } from '../checks'

/** The strip of controls on the stream window. */
export function streamApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['stream'] {
  const { streamWindow } = env
  return {
    setMuted: (isMuted) => streamWindow.setMuted(flag(isMuted, 'the mute switch')),
    setPinned: (isPinned) => streamWindow.setPinned(flag(isPinned, 'the pin switch')),
    setSize: (size) =>
      streamWindow.setSize(decoded(StreamWindowSize, size, 'a stream window size it does not offer')),
    close: () => streamWindow.close(),
  }
}
