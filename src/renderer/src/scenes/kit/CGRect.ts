import type { CGPoint } from './CGPoint'

export interface CGSize {
  readonly width: number
  readonly height: number
}

/** A rectangle. With a negative extent it runs the other way from its origin. */
export class CGRect {
  static readonly zero = new CGRect(0, 0, 0, 0)
  /** No rectangle at all: the bounds of what holds nothing. */
  static readonly null = new CGRect(Infinity, Infinity, 0, 0)

  constructor(
    readonly x: number,
    readonly y: number,
    readonly w: number,
    readonly h: number,
  ) {}

  static make(origin: CGPoint, size: CGSize): CGRect {
    return new CGRect(origin.x, origin.y, size.width, size.height)
  }

  private static between(minX: number, minY: number, maxX: number, maxY: number): CGRect {
    return new CGRect(minX, minY, maxX - minX, maxY - minY)
  }

  get origin(): CGPoint {
    return { x: this.x, y: this.y }
  }
  /** As it was given, signs included. */
  get size(): CGSize {
    return { width: this.w, height: this.h }
  }

  get width(): number {
    return Math.abs(this.w)
  }
  get height(): number {
    return Math.abs(this.h)
  }
  get minX(): number {
    return Math.min(this.x, this.x + this.w)
  }
  get midX(): number {
    return this.x + this.w / 2
  }
  get maxX(): number {
    return Math.max(this.x, this.x + this.w)
  }
  get minY(): number {
    return Math.min(this.y, this.y + this.h)
  }
  get midY(): number {
    return this.y + this.h / 2
  }
  get maxY(): number {
    return Math.max(this.y, this.y + this.h)
  }

  get isNull(): boolean {
    return this.x === Infinity || this.y === Infinity
  }
  get isEmpty(): boolean {
    return this.isNull || this.w === 0 || this.h === 0
  }

  /** The same area without negative extents. */
  get standardized(): CGRect {
    return new CGRect(this.minX, this.minY, this.width, this.height)
  }

  /** Moved in on every side, out when negative; the null rectangle when nothing would be left. */
  insetBy(dx: number, dy: number): CGRect {
    if (this.isNull) return this
    const width = this.width - 2 * dx
    const height = this.height - 2 * dy
    return width < 0 || height < 0 ? CGRect.null : new CGRect(this.minX + dx, this.minY + dy, width, height)
  }

  offsetBy(dx: number, dy: number): CGRect {
    return this.isNull ? this : new CGRect(this.x + dx, this.y + dy, this.w, this.h)
  }

  union(other: CGRect): CGRect {
    if (this.isNull) return other
    if (other.isNull) return this
    return CGRect.between(
      Math.min(this.minX, other.minX),
      Math.min(this.minY, other.minY),
      Math.max(this.maxX, other.maxX),
      Math.max(this.maxY, other.maxY),
    )
  }

  /** What both cover: without width or height where they only touch, null where they don't meet. */
  intersection(other: CGRect): CGRect {
    if (this.isNull || other.isNull) return CGRect.null
    const minX = Math.max(this.minX, other.minX)
    const minY = Math.max(this.minY, other.minY)
    const maxX = Math.min(this.maxX, other.maxX)
    const maxY = Math.min(this.maxY, other.maxY)
    return minX > maxX || minY > maxY ? CGRect.null : CGRect.between(minX, minY, maxX, maxY)
  }

  /** Whether the two share area. Touching edges don't. */
  intersects(other: CGRect): boolean {
    return !this.intersection(other).isEmpty
  }

  /** The left and top edges are inside, the right and bottom ones outside. */
  contains({ x, y }: CGPoint): boolean {
    return !this.isNull && x >= this.minX && x < this.maxX && y >= this.minY && y < this.maxY
  }
}
