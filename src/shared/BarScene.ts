import type { PresentationEntry } from '../core/animations/PresentationEntry'
import type { ScenePresentation } from '../core/animations/ScenePresentation'
import type { AnimationReason } from '../core/moments/AnimationEligibility'
import type { Corner, Size } from './barSizes'

export type WireEntry = Omit<PresentationEntry, 'reasons'> & { readonly reasons: readonly AnimationReason[] }

export type WirePresentation = Omit<ScenePresentation, 'entry' | 'seed'> & {
  readonly entry: WireEntry
  /** Decimal digits: the number has 64 bits. */
  readonly seed: string
}

interface PlacedScene {
  readonly presentation: WirePresentation
  /** The corner that the scene window shares with the bar; everything is drawn from there. */
  readonly corner: Corner
  /** How far that corner lies beside the bar's, where the display has no room for the scene to one side of the bar. */
  readonly inset?: number
  readonly size: Size
  readonly rest: Size
}

/** What the scene window plays. `cycle` names one scene on the bar's windows, and the answers name it again. */
export type BarSceneMessage =
  | { readonly kind: 'play'; readonly cycle: number; readonly scene: PlacedScene }
  | { readonly kind: 'refresh'; readonly cycle: number; readonly scene: PlacedScene }
  | { readonly kind: 'end'; readonly cycle: number; readonly immediate: boolean }

export interface BarChrome {
  /** Where the resize grip is drawn. */
  readonly grip: Corner
  /** Whether the grip shows itself for a while, so that the person learns of it. */
  readonly intro: boolean
}

/** What a screen reader says as a presentation starts. */
export interface BarAnnouncement {
  readonly entry: WireEntry
  readonly spoilerSafe: boolean
}

/** A scene on its way from the main process to the bar's pages, and back into what the scenes draw from. */
export const BarScene = {
  wire(presentation: ScenePresentation): WirePresentation {
    return {
      ...presentation,
      entry: BarScene.wireEntry(presentation.entry),
      seed: presentation.seed.toString(),
    }
  },
  wireEntry(entry: PresentationEntry): WireEntry {
    return { ...entry, reasons: [...entry.reasons] }
  },
  presentation(wire: WirePresentation): ScenePresentation {
    return { ...wire, entry: BarScene.entry(wire.entry), seed: BigInt(wire.seed) }
  },
  entry(wire: WireEntry): PresentationEntry {
    return { ...wire, reasons: new Set(wire.reasons) }
  },
}
