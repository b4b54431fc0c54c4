import type { CGAffineTransform } from '../CGAffineTransform'
import type { Path } from '../Path'
import type { StrokeStyle } from '../StrokeStyle'

export type BooleanOperation = 'union' | 'subtracting' | 'intersection' | 'symmetricDifference'

/** An area that no outline describes: what a stroke covers, or two paths combined. It owns its paths. */
export type PathRegion = StrokedRegion | BooleanRegion

interface StrokedRegion {
  readonly kind: 'stroked'
  readonly source: Path
  readonly style: StrokeStyle
  /** Applies to the whole area, after whatever transforms its paths carry. */
  readonly transform: CGAffineTransform
}

interface BooleanRegion {
  readonly kind: 'boolean'
  readonly operation: BooleanOperation
  readonly a: Path
  readonly b: Path
  /** The plain paths are filled by the even-odd rule. */
  readonly eoFill: boolean
  readonly transform: CGAffineTransform
}
