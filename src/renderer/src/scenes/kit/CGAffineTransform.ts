import type { CGPoint } from './CGPoint'

/** Maps (x, y) to (a·x + c·y + tx, b·x + d·y + ty), the six numbers in the order that a canvas takes them. */
export class CGAffineTransform {
  static readonly identity = new CGAffineTransform(1, 0, 0, 1, 0, 0)

  constructor(
    readonly a: number,
    readonly b: number,
    readonly c: number,
    readonly d: number,
    readonly tx: number,
    readonly ty: number,
  ) {}

  static translation(x: number, y: number): CGAffineTransform {
    return new CGAffineTransform(1, 0, 0, 1, x, y)
  }

  static scale(x: number, y: number): CGAffineTransform {
    return new CGAffineTransform(x, 0, 0, y, 0, 0)
  }

  /** Clockwise on the screen for a positive angle. */
  static rotation(radians: number): CGAffineTransform {
    const cos = Math.cos(radians)
    const sin = Math.sin(radians)
    return new CGAffineTransform(cos, sin, -sin, cos, 0, 0)
  }

  get isIdentity(): boolean {
    return this.a === 1 && this.b === 0 && this.c === 0 && this.d === 1 && this.tx === 0 && this.ty === 0
  }

  /** This one first, then the other. */
  concatenating(t: CGAffineTransform): CGAffineTransform {
    return new CGAffineTransform(
      this.a * t.a + this.b * t.c,
      this.a * t.b + this.b * t.d,
      this.c * t.a + this.d * t.c,
      this.c * t.b + this.d * t.d,
      this.tx * t.a + this.ty * t.c + t.tx,
      this.tx * t.b + this.ty * t.d + t.ty,
    )
  }

  /** The translation first, in this transform's coordinates, then this one. The next two likewise. */
  translatedBy(x: number, y: number): CGAffineTransform {
    return CGAffineTransform.translation(x, y).concatenating(this)
  }

  scaledBy(x: number, y: number): CGAffineTransform {
    return CGAffineTransform.scale(x, y).concatenating(this)
  }

  rotated(radians: number): CGAffineTransform {
    return CGAffineTransform.rotation(radians).concatenating(this)
  }

  /** Itself when it flattens the plane and can't be undone. */
  inverted(): CGAffineTransform {
    const determinant = this.a * this.d - this.b * this.c
    if (determinant === 0) return this
    const a = this.d / determinant
    const b = -this.b / determinant
    const c = -this.c / determinant
    const d = this.a / determinant
    return new CGAffineTransform(a, b, c, d, -(a * this.tx + c * this.ty), -(b * this.tx + d * this.ty))
  }

  apply({ x, y }: CGPoint): CGPoint {
    return { x: this.a * x + this.c * y + this.tx, y: this.b * x + this.d * y + this.ty }
  }
}
