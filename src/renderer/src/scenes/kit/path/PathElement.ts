/*
 * Describes a path's steps as plain tagged values and carries a step through a transform. Each
 * step names only where it ends and its controls, since its start is the end of the step before.
 */
import type { CGAffineTransform } from '../CGAffineTransform'
import type { CGPoint } from '../CGPoint'

/** One step of a path, from where the last one ended. */
export type PathElement =
  | { readonly kind: 'move'; readonly to: CGPoint }
  | { readonly kind: 'line'; readonly to: CGPoint }
  | { readonly kind: 'quad'; readonly to: CGPoint; readonly control: CGPoint }
  | { readonly kind: 'curve'; readonly to: CGPoint; readonly control1: CGPoint; readonly control2: CGPoint }
  | { readonly kind: 'close' }

export function transformed(element: PathElement, transform: CGAffineTransform): PathElement {
  switch (element.kind) {
    case 'move':
    case 'line':
      return { kind: element.kind, to: transform.apply(element.to) }
    case 'quad':
      return { kind: 'quad', to: transform.apply(element.to), control: transform.apply(element.control) }
    case 'curve':
      return {
        kind: 'curve',
        to: transform.apply(element.to),
        control1: transform.apply(element.control1),
        control2: transform.apply(element.control2),
      }
    // A close has no point to move, so the same object is handed back; its fields are readonly,
    // which allows sharing it.
    case 'close':
      return element
  }
}
