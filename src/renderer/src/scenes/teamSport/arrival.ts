import { cubic, pulse, segment } from '../kit/motion'

/** From 0 to 1 in the first part of a stretch, then once past it by `swell` and back, from the share `swellsFrom` on. */
export function arrival(t: number, start: number, end: number, swell: number, swellsFrom = 0.55): number {
  const at = (share: number) => start + share * (end - start)
  return cubic.out(segment(t, start, at(0.7))) + swell * pulse(t, at(swellsFrom), end)
}
