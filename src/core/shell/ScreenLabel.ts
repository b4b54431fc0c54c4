import type { Sport } from '../model/Sport'
import type { RGB } from '../theme/RGB'

/** A side's crest, with what stands for it where no image can be had. */
export interface ChipCrest {
  /** Of the image on the service. */
  readonly artwork: string
  readonly code: string
  readonly fill: RGB
}

/** The picture beside a screen's name. */
export type ScreenMark =
  | { readonly kind: 'symbol'; readonly name: string }
  | { readonly kind: 'logo'; readonly path?: string; readonly sport: Sport }
  | { readonly kind: 'crest'; readonly crest: ChipCrest }
  | { readonly kind: 'crests'; readonly home: ChipCrest; readonly away: ChipCrest }
  | { readonly kind: 'sport'; readonly sport: Sport; readonly title?: string }
  | {
      readonly kind: 'player'
      readonly name: string
      readonly sport: Sport
      readonly teamId?: string
      readonly teamName?: string
    }

/** What a screen calls itself. A pushed one tells it once it has loaded. */
export interface ScreenLabel {
  readonly title: string
  readonly mark?: ScreenMark
}
