import type { Clip } from '../model/Event'

/** The link of the first clip that can safely be opened. */
export const ClipLink = {
  first(clips: readonly Clip[] | undefined): string | undefined {
    return clips?.find((clip) => isUsable(clip.url))?.url
  },
}

function isUsable(url: string): boolean {
  if (!/^https:\/\/[^/?#]/i.test(url)) return false
  try {
    return new URL(url).hostname !== ''
  } catch {
    return false
  }
}
