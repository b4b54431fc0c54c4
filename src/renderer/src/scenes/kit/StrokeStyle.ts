/** How a line is drawn, in points. */
export interface StrokeStyle {
  /** 1 when absent. */
  readonly lineWidth?: number
  /** "butt" when absent. */
  readonly lineCap?: 'butt' | 'round' | 'square'
  /** "miter" when absent. */
  readonly lineJoin?: 'miter' | 'round'
  /** 10 when absent. */
  readonly miterLimit?: number
  /** Lengths of dashes and gaps in turn. */
  readonly dash?: readonly number[]
  readonly dashPhase?: number
}
