/** A point of a scene: x to the right, y down the screen. */
export interface CGPoint {
  readonly x: number
  readonly y: number
}

export const CGPoint = {
  zero: { x: 0, y: 0 } as CGPoint,
}
