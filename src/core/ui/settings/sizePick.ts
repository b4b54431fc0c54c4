import { pickRules, type WaitingPick } from './WaitingPick'

/** A size of the score bar that the person has picked. */
export type SizePick = WaitingPick<number>

/** Scales are the same size when they read as the same percentage. */
const sameSize = (a: number, b: number): boolean => Math.round(a * 100) === Math.round(b * 100)

export const sizePick = {
  ...pickRules(sameSize),
  sameSize,
  shownSize: (pick: SizePick | undefined, chosen: number): number => pick?.last ?? chosen,
}
