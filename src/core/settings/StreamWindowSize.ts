/*
 * Ties each named stream window size to a content size in pixels and a one-letter label, and
 * decides which size a window reopens at. A saved size is kept only when both its sides reach the
 * minimum; otherwise the medium size replaces it.
 */
import { codecApi, enumCodec, type TypeOf } from '../json/codec'

export const allStreamWindowSize = ['small', 'medium', 'large'] as const

const size = codecApi(enumCodec(allStreamWindowSize))
export type StreamWindowSize = TypeOf<typeof size>

interface ContentSize {
  readonly width: number
  readonly height: number
}

const contentSizes: Record<StreamWindowSize, ContentSize> = {
  small: { width: 560, height: 315 },
  medium: { width: 640, height: 360 },
  large: { width: 960, height: 540 },
}
const labels: Record<StreamWindowSize, string> = { small: 'S', medium: 'M', large: 'L' }

/**
 * Both sides must reach this: a saved 533 by 400 comes back as 640 by 360.
 */
const minimumContentSize: ContentSize = { width: 534, height: 300 }

export const StreamWindowSize = {
  ...size,
  minimumContentSize,
  contentSize: (value: StreamWindowSize): ContentSize => contentSizes[value],
  label: (value: StreamWindowSize): string => labels[value],

  /** The player never starts in a frame too small for it. */
  restoredContentSize: (saved: ContentSize): ContentSize =>
    saved.width >= minimumContentSize.width && saved.height >= minimumContentSize.height
      ? saved
      : contentSizes.medium,
}
