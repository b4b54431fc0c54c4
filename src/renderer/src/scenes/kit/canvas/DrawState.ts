import { CGAffineTransform } from '../CGAffineTransform'
import type { Path } from '../Path'
import type { BlendMode } from './blendModes'

/** What every drawing is made under. Never changed in place, so contexts may share it. */
export interface DrawState {
  /** From the context's coordinates to the canvas's, both in points. */
  readonly transform: CGAffineTransform
  readonly opacity: number
  readonly blendMode: BlendMode
  readonly clips: readonly Clip[]
}

export interface Clip {
  readonly path: Path
  /** As it was when the clip was set. */
  readonly transform: CGAffineTransform
  readonly eoFill: boolean
  /** Drawing stays outside. */
  readonly inverse: boolean
}

export const initialDrawState: DrawState = {
  transform: CGAffineTransform.identity,
  opacity: 1,
  blendMode: 'normal',
  clips: [],
}
