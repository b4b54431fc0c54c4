/** How much is seen of what turns over: all of it at 0 and at 1, its edge half way. */
export function faceScale(turn: number): number {
  return Math.abs(Math.cos(Math.PI * turn))
}
