import type { Side } from '../../../../../core/model/Incident'

/** In radii of a pip. */
const marks = { most: 4, pitch: 2.8, gap: 1.6 }

export interface Pip {
  readonly side: Side
  /** From the middle of the row. */
  readonly x: number
}

/** A pip for each game that a side has won, the home side's first, closer together where there is little room. */
export function pipRow(won: Readonly<Record<Side, number>>, radius: number, room: number): Pip[] {
  const pips = (['home', 'away'] as const).flatMap((side) =>
    Array<Side>(Math.min(marks.most, won[side])).fill(side),
  )
  const gap = new Set(pips).size > 1 ? marks.gap * radius : 0
  const pitch = marks.pitch * radius
  const length = Math.max(0, pips.length - 1) * pitch + gap
  const closer = Math.min(1, room / Math.max(length, 1e-9))
  return pips.map((side, index) => {
    const x = index * pitch + (side === 'away' ? gap : 0)
    return { side, x: closer * (x - length / 2) }
  })
}
