import type { FontStyle } from '../../../../../core/theme/Typography'
import type { CGSize } from '../CGRect'

/** What the layout of a text depends on. */
export interface TextInputs {
  readonly kind: 'text'
  readonly font: FontStyle
  readonly tracking: number
  readonly lineLimit?: number
  /** The least part of its size at which it is drawn. */
  readonly factor: number
  readonly words: string
}

export interface StackInputs {
  readonly kind: 'vstack' | 'hstack'
  readonly spacing: number
}

/** A stack or a text that the layout pass knows, for as long as it is shown. */
export class LayoutNode {
  inputs: TextInputs | StackInputs = { kind: 'vstack', spacing: 0 }
  box?: HTMLElement
  readonly children: LayoutNode[] = []
  /** The own inputs that were last looked at. */
  own?: string
  /** Of a root that has been laid out. */
  laidOut?: { readonly signature: string; readonly sizes: ReadonlyMap<Element, CGSize> }

  constructor(readonly parent?: LayoutNode) {}

  get root(): LayoutNode {
    return this.parent?.root ?? this
  }

  /** Takes a child in and gives back the function that lets it go. */
  adopt(child: LayoutNode): () => void {
    this.children.push(child)
    return () => {
      this.children.splice(this.children.indexOf(child), 1)
    }
  }

  /** Changes whenever the node has to be measured again. It is built at every frame and reads no layout. */
  get ownSignature(): string {
    const content = this.inputs.kind === 'text' ? '' : this.box?.childElementCount
    return JSON.stringify([this.inputs, boxNumber(this.box), content])
  }

  get signature(): string {
    return [this.ownSignature, ...this.children.map((child) => child.signature)].join()
  }
}

const numbers = new WeakMap<HTMLElement, number>()
let lastNumber = 0

/** Tells a box from another that has taken its place. */
function boxNumber(box?: HTMLElement): number {
  if (!box) return 0
  const number = numbers.get(box) ?? ++lastNumber
  numbers.set(box, number)
  return number
}
