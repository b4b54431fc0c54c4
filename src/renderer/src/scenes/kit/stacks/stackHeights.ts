/** A one-line text may shrink to its factor; any other has a factor of 1. */
export interface TextBox {
  readonly kind: 'text'
  readonly natural: number
  readonly factor: number
  /** The height of its line before rounding, where that is known. */
  readonly exact?: number
}

interface FixedBox {
  readonly kind: 'fixed'
  readonly natural: number
}

type StackBox =
  | { readonly kind: 'vstack'; readonly spacing: number; readonly children: readonly LayoutBox[] }
  | { readonly kind: 'hstack' | 'zstack'; readonly children: readonly LayoutBox[] }
  /** Holds stacks and texts somewhere inside it, and takes some height of its own. */
  | { readonly kind: 'wrapper'; readonly extra: number; readonly children: readonly LayoutBox[] }

/** A box of a stack as its height is shared out, in points. */
export type LayoutBox = TextBox | FixedBox | StackBox

export function naturalHeight(box: LayoutBox): number {
  return box.kind === 'text' || box.kind === 'fixed' ? box.natural : stackedHeight(box, naturalHeight)
}

export function minimumHeight(box: LayoutBox): number {
  if (box.kind === 'fixed') return box.natural
  if (box.kind !== 'text') return stackedHeight(box, minimumHeight)
  return box.factor >= 1 ? box.natural : (box.exact ?? box.natural) * box.factor
}

/** The height that a box takes of an offer. Texts that have to shrink for it are put down with their scales. */
export function proposeHeight(box: LayoutBox, offer: number, scales = new Map<TextBox, number>()): number {
  switch (box.kind) {
    case 'fixed':
      return box.natural
    case 'text':
      return proposeText(box, offer, scales)
    case 'vstack':
      return shareOut(box.children, offer - gaps(box), scales) + gaps(box)
    case 'wrapper':
      return stackedHeight(box, (child) => proposeHeight(child, offer - box.extra, scales))
    default:
      return stackedHeight(box, (child) => proposeHeight(child, offer, scales))
  }
}

function proposeText(box: TextBox, offer: number, scales: Map<TextBox, number>): number {
  const { natural, factor, exact = natural } = box
  if (offer >= natural || exact <= 0) return natural
  const scale = Math.max(factor, offer / exact)
  if (scale >= 1) return natural
  scales.set(box, scale)
  return exact * scale
}

/** Serves the least flexible first: what they leave goes to those that can use it. */
function shareOut(children: readonly LayoutBox[], offer: number, scales: Map<TextBox, number>): number {
  const flexibility = (box: LayoutBox) => naturalHeight(box) - minimumHeight(box)
  let remaining = offer
  let unserved = children.length
  for (const child of children.toSorted((a, b) => flexibility(a) - flexibility(b))) {
    remaining -= proposeHeight(child, remaining / unserved, scales)
    unserved -= 1
  }
  return offer - remaining
}

function stackedHeight(box: StackBox, heightOf: (child: LayoutBox) => number): number {
  const heights = box.children.map(heightOf)
  if (box.kind === 'vstack') return heights.reduce((sum, height) => sum + height, gaps(box))
  return Math.max(0, ...heights) + (box.kind === 'wrapper' ? box.extra : 0)
}

function gaps({ spacing, children }: StackBox & { kind: 'vstack' }): number {
  return spacing * Math.max(0, children.length - 1)
}
