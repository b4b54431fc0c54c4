/** A value kept between 0 and 1; what is not a number counts as 0. */
export function fraction(value: number): number {
  return value > 0 ? Math.min(1, value) : 0
}
