/**
 * A size of the score bar that the person has picked and the main process hasn't answered yet. Until it has, the
 * slider stays where the hand left it.
 */
export interface SizePick {
  /** The scale picked last. */
  last: number
  /** The scales sent and not yet seen back, the oldest first. */
  sent: readonly number[]
}

/** Scales are the same size when they read as the same percentage. */
const sameSize = (a: number, b: number): boolean => Math.round(a * 100) === Math.round(b * 100)

export const sizePick = {
  sameSize,

  picked: (pick: SizePick | undefined, scale: number): SizePick => ({
    last: scale,
    sent: [...(pick?.sent ?? []), scale],
  }),

  /** What is left of the pick, given the chosen scale and whether it has just changed. */
  afterChosen(pick: SizePick | undefined, chosen: number, changed: boolean): SizePick | undefined {
    if (!pick) return undefined
    const { last, sent } = pick
    if (!changed) {
      // A scale that the bar has already is never sent back.
      return sent.length === 1 && sameSize(sent[0]!, chosen) ? undefined : pick
    }
    const answered = sent.findIndex((scale) => sameSize(scale, chosen))
    // Another size than any that was sent comes from the bar itself.
    if (answered < 0 || answered === sent.length - 1) return undefined
    return { last, sent: sent.slice(answered + 1) }
  },

  /** Whether the chosen scale is where the person wants it. Then no answer may be due. */
  settles: (pick: SizePick | undefined, chosen: number): boolean =>
    pick !== undefined && sameSize(pick.last, chosen),

  shownSize: (pick: SizePick | undefined, chosen: number): number => pick?.last ?? chosen,
}
