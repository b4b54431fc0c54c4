import type { CGSize } from '../CGRect'

// What the page laid out, in points. Transforms don't count: a scene's frame enlarges it by one.

/** The room inside a box's padding and border. */
export function contentSize(element: Element): CGSize {
  const style = getComputedStyle(element)
  const [width, height] = [Number.parseFloat(style.width), Number.parseFloat(style.height)]
  const frame = style.boxSizing === 'border-box' ? frameOf(style) : noFrame
  return {
    width: Number.isNaN(width) ? element.clientWidth : width - frame.width,
    height: Number.isNaN(height) ? element.clientHeight : height - frame.height,
  }
}

/** The height that a box takes, its padding and border included. */
export function heightOf(element: Element): number {
  const style = getComputedStyle(element)
  if (takesNoRoom(style)) return 0
  const height = Number.parseFloat(style.height)
  if (Number.isNaN(height)) return element.getBoundingClientRect().height
  return style.boxSizing === 'border-box' ? height : height + frameOf(style).height
}

export function isInFlow(element: Element): boolean {
  return !takesNoRoom(getComputedStyle(element))
}

/** How wide the words of a one-line box are, cut off or not, and how much of that it has room for. */
export function wordsWidth(element: Element): { wide: number; available: number } {
  const available = contentSize(element).width
  const shown = element.getBoundingClientRect().width
  if (shown === 0) return { wide: element.scrollWidth, available }
  const words = document.createRange()
  words.selectNodeContents(element)
  return { wide: words.getBoundingClientRect().width * (available / shown), available }
}

const noFrame: CGSize = { width: 0, height: 0 }

function frameOf(style: CSSStyleDeclaration): CGSize {
  const sum = (...lengths: string[]) =>
    lengths.reduce((total, length) => total + (Number.parseFloat(length) || 0), 0)
  return {
    width: sum(style.paddingLeft, style.paddingRight, style.borderLeftWidth, style.borderRightWidth),
    height: sum(style.paddingTop, style.paddingBottom, style.borderTopWidth, style.borderBottomWidth),
  }
}

function takesNoRoom({ display, position }: CSSStyleDeclaration): boolean {
  return display === 'none' || position === 'absolute' || position === 'fixed'
}
