/*
 * Turns plain coordinates into path elements. The list is the caller's own array and is appended
 * to in place, so the caller sees each element as soon as it is drawn. Points are transformed when
 * they are added, and what the list already held stays as it was.
 */
import type { CGAffineTransform } from '../CGAffineTransform'
import type { CGPoint } from '../CGPoint'
import type { PathElement } from './PathElement'

/** Adds elements to a path's list, every point through a transform. */
export class Pen {
  constructor(
    private readonly elements: PathElement[],
    private readonly transform: CGAffineTransform,
  ) {}

  move(x: number, y: number): void {
    this.elements.push({ kind: 'move', to: this.point(x, y) })
  }

  line(x: number, y: number): void {
    this.elements.push({ kind: 'line', to: this.point(x, y) })
  }

  /** Both controls, then the end. */
  curve(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    const control1 = this.point(x1, y1)
    const control2 = this.point(x2, y2)
    this.elements.push({ kind: 'curve', to: this.point(x, y), control1, control2 })
  }

  close(): void {
    this.elements.push({ kind: 'close' })
  }

  private point(x: number, y: number): CGPoint {
    return this.transform.apply({ x, y })
  }
}
