import { StreamWindowSize } from '../../../core/settings/StreamWindowSize'
import type { Size } from '../../../shared/barSizes'
import { centredIn, keepOnScreen, type Rectangle } from '../rectangles'

/** The strip of controls and its distance from the window's edges. */
export const streamStrip = { width: 300, height: 34, inset: 8 }

export function streamStripBounds(content: Pick<Size, 'width'>): Rectangle {
  const { width, height, inset } = streamStrip
  return { x: Math.max(0, content.width - inset - width), y: inset, width, height }
}

/** Where a new stream window opens: where the last one was, as far as the displays of now allow. */
export function streamWindowBounds(
  saved: Rectangle | undefined,
  chosen: StreamWindowSize,
  primaryWorkArea: Rectangle,
  workAreas: readonly Rectangle[],
): Rectangle {
  if (!saved) return centredIn(primaryWorkArea, StreamWindowSize.contentSize(chosen))
  const size = StreamWindowSize.restoredContentSize(saved)
  return keepOnScreen({ ...saved, ...size }, workAreas, centredIn(primaryWorkArea, size))
}
