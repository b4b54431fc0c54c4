/** The layout numbers of the score bar: widths in pixels at its standard scale, times in seconds. */
export const IslandMetrics = {
  /** The narrowest wing: one side's code, digits and crest, with a tail of ink at the outer end. */
  wing: 120,
  wingMax: 160,
  /** How long before its start a followed fixture is counted down to. */
  countdownWindow: 3600,
  /** How long after its start a fixture that the service still lists as scheduled shows as due. */
  kickoffDueWindow: 1200,
  tail: 48,
  /** A tail whose clock needs more room. */
  tailWide: 56,
  /** A crest and its gap to the code. */
  crestSlot: 26,
  /** A tennis server's dot and its gap. Every tennis wing keeps the room, so that no code ever moves. */
  servingDotRoom: 10,
} as const
