import type { CGPoint } from './CGPoint'
import { fraction } from './fraction'

// How a scene's beats run, mostly through one of the curves below.

/** A part of the motion's time, which runs from 0 to 1. */
export type Beat = readonly [start: number, end: number]

/** How much of the stretch from `start` to `end` has passed at `t`. An empty stretch is a step. */
export function segment(t: number, start: number, end: number): number {
  if (end <= start) return t >= end ? 1 : 0
  return fraction((t - start) / (end - start))
}

/** One swell from 0 to 1 and back over a stretch; nothing is left of it afterwards. */
export function pulse(t: number, start = 0, end = 1): number {
  const passed = segment(t, start, end)
  return passed > 0 && passed < 1 ? Math.sin(Math.PI * passed) : 0
}

/** From `a` to `b`, and past them where the amount leaves 0 to 1. */
export function mix(a: number, b: number, amount: number): number
export function mix(a: CGPoint, b: CGPoint, amount: number): CGPoint
export function mix(a: number | CGPoint, b: number | CGPoint, amount: number): number | CGPoint {
  if (typeof a === 'number' || typeof b === 'number') return between(a as number, b as number, amount)
  return { x: between(a.x, b.x, amount), y: between(a.y, b.y, amount) }
}

interface Curve {
  /** Slow at first, slow at the end, or both. */
  readonly in: (x: number) => number
  readonly out: (x: number) => number
  readonly inOut: (x: number) => number
}

export const cubic: Curve = {
  in: (x) => fraction(x) ** 3,
  out: (x) => 1 - (1 - fraction(x)) ** 3,
  inOut: (x) => (x < 0.5 ? 4 * fraction(x) ** 3 : 1 - (2 - 2 * fraction(x)) ** 3 / 2),
}

/** Softer than `cubic`. */
export const quadratic: Curve = {
  in: (x) => fraction(x) ** 2,
  out: (x) => 1 - (1 - fraction(x)) ** 2,
  inOut: (x) => fraction(x) ** 2 * (3 - 2 * fraction(x)),
}

function between(a: number, b: number, amount: number): number {
  return a + (b - a) * amount
}
