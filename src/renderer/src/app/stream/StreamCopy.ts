import type { StreamWindowSize } from '../../../../core/settings/StreamWindowSize'

/** What a screen reader says of the strip, where that isn't what stands on it. */
export const StreamCopy = {
  strip: 'Stream window',
  sizes: 'Size',
  close: 'Close',
  sizeName: { small: 'Small', medium: 'Medium', large: 'Large' } satisfies Record<StreamWindowSize, string>,
} as const
