/** In fractions of the crest's box. */
export type CrestOutline = readonly (readonly [x: number, y: number])[]

/**
 * Plain data for the foot and the shards alike. The result scene scales an outline by the crest's
 * box and adds the current drop to each y, so the points here are the places at rest.
 */
interface CrestPart {
  readonly outline: CrestOutline
  /**
   * The fade-in starts at the first value, and the lift ends 0.16 after the second, so a second
   * value above 0.84 would not settle by time 1.
   */
  readonly rises: readonly [from: number, to: number]
  /**
   * Scales the main fill only; a shard's dark face and edge have their own.
   */
  readonly opacity: number
}

/** The shield's foot, which the shards stand on. */
export const foot: CrestPart = {
  outline: [
    [0.06, 0.69],
    [0.94, 0.69],
    [0.94, 0.78],
    [0.5, 1],
    [0.06, 0.78],
  ],
  rises: [0.04, 0.4],
  opacity: 0.55,
}

/** In the order in which they rise. */
export const shards: readonly (CrestPart & { readonly darkFace: CrestOutline })[] = [
  {
    outline: [
      [0.08, 0.64],
      [0.08, 0.38],
      [0.2, 0.2],
      [0.32, 0.34],
      [0.32, 0.64],
    ],
    darkFace: [
      [0.2, 0.2],
      [0.32, 0.34],
      [0.32, 0.64],
      [0.18, 0.64],
    ],
    rises: [0.16, 0.54],
    opacity: 0.8,
  },
  {
    outline: [
      [0.68, 0.64],
      [0.68, 0.34],
      [0.8, 0.2],
      [0.92, 0.38],
      [0.92, 0.64],
    ],
    darkFace: [
      [0.8, 0.2],
      [0.92, 0.38],
      [0.92, 0.64],
      [0.78, 0.64],
    ],
    rises: [0.24, 0.62],
    opacity: 0.8,
  },
  {
    outline: [
      [0.37, 0.64],
      [0.37, 0.2],
      [0.5, 0],
      [0.63, 0.2],
      [0.63, 0.64],
    ],
    darkFace: [
      [0.5, 0],
      [0.63, 0.2],
      [0.63, 0.64],
      [0.46, 0.64],
    ],
    rises: [0.32, 0.7],
    opacity: 1,
  },
]
