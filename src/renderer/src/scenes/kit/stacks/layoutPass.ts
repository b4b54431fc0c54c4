import { cssLineHeight, exactLineHeight } from '../text/sceneType'
import { contentSize, heightOf, isInFlow, wordsWidth } from './boxSizes'
import type { LayoutNode, TextInputs } from './LayoutNode'
import { type LayoutBox, naturalHeight, proposeHeight, type TextBox } from './stackHeights'

/** Points by which a size may be off before anything follows from it. */
export const tolerance = 0.5

const applications = 4

/** A text that may be drawn smaller, and the part of its size at which it is. */
interface Fit {
  readonly box: HTMLElement
  readonly inputs: TextInputs
  scale: number
}

/** Chooses the size of every text under a root, unless nothing has changed since that was last done. */
export function layOut(root: LayoutNode): void {
  const signature = `${devicePixelRatio} ${root.signature}`
  if (root.laidOut?.signature === signature) return
  measure(root)
  root.laidOut = { signature, sizes: new Map(roomOf(root).map((box) => [box, contentSize(box)])) }
}

export function relayOut(root: LayoutNode): void {
  root.laidOut = undefined
  layOut(root)
}

/** The boxes by whose size a root's words are fitted. A container may itself be only as wide as the words. */
export function roomOf({ box }: LayoutNode): Element[] {
  const container = box?.parentElement
  return [box, container, container?.parentElement].filter((each) => each != null)
}

function measure(root: LayoutNode): void {
  const fits = shrinkingTexts(root)
  fits.forEach(apply)
  if (fits.length === 0) return

  const heightScales = root.inputs.kind === 'text' ? undefined : scalesByHeight(root)
  for (const fit of fits) {
    const { wide, available } = wordsWidth(fit.box)
    const widthScale = wide > available + tolerance ? available / wide : 1
    fit.scale = Math.max(fit.inputs.factor, Math.min(widthScale, heightScales?.get(fit.box) ?? 1))
  }

  // Letters don't shrink quite in proportion, and what one text gives up another may take.
  let open = fits.filter(({ scale }) => scale < 1)
  for (let count = 0; count < applications && open.length > 0; count += 1) {
    fits.forEach(apply)
    open = fits.filter(isTooWide)
  }
  for (const { box } of open) box.style.textOverflow = 'ellipsis'
}

/** Whether a text that can still shrink has to. It then has its next scale. */
function isTooWide(fit: Fit): boolean {
  const { factor } = fit.inputs
  if (fit.scale === 1 || fit.scale <= factor) return false
  const { wide, available } = wordsWidth(fit.box)
  if (wide <= available + tolerance) return false
  fit.scale = Math.max(factor, fit.scale * (available / wide) * 0.999)
  return true
}

function apply({ box, inputs: { font, factor }, scale }: Fit): void {
  const size = font.size * scale
  box.style.fontSize = `${size}px`
  box.style.lineHeight = `${cssLineHeight(font, size)}px`
  // Until it is as small as it may be, a text fits but for the tolerance, for which no letters need to go.
  box.style.textOverflow = scale > factor ? 'clip' : 'ellipsis'
}

function shrinkingTexts({ inputs, box, children }: LayoutNode): Fit[] {
  if (inputs.kind !== 'text') return children.flatMap(shrinkingTexts)
  return box && inputs.lineLimit === 1 && inputs.factor < 1 ? [{ box, inputs, scale: 1 }] : []
}

/** The scales of the texts that are too high for the root's container. */
function scalesByHeight(root: LayoutNode): Map<HTMLElement, number> {
  const texts = new Map<TextBox, HTMLElement>()
  const measured = boxOf(root, texts)
  const natural = naturalHeight(measured)
  const container = root.box?.parentElement
  const offer = container ? contentSize(container).height : natural
  const scales = new Map<TextBox, number>()
  proposeHeight(measured, Math.abs(offer - natural) <= tolerance ? natural : offer, scales)
  return new Map([...scales].map(([text, scale]) => [texts.get(text)!, scale]))
}

function boxOf({ inputs, box, children }: LayoutNode, texts: Map<TextBox, HTMLElement>): LayoutBox {
  if (!box) return { kind: 'fixed', natural: 0 }
  if (inputs.kind === 'text') {
    const { font, lineLimit, factor } = inputs
    const text: TextBox = {
      kind: 'text',
      natural: heightOf(box),
      factor: lineLimit === 1 ? Math.min(1, factor) : 1,
      exact: exactLineHeight(font),
    }
    texts.set(text, box)
    return text
  }
  const parts = [...box.children].filter(isInFlow).map((element): LayoutBox => {
    const inside = children.filter((child) => child.box && element.contains(child.box))
    const boxes = inside.map((child) => boxOf(child, texts))
    if (boxes.length === 0) return { kind: 'fixed', natural: heightOf(element) }
    if (boxes.length === 1 && inside[0]!.box === element) return boxes[0]!
    const extra = Math.max(0, heightOf(element) - Math.max(...boxes.map(naturalHeight)))
    return { kind: 'wrapper', extra, children: boxes }
  })
  return inputs.kind === 'vstack'
    ? { kind: 'vstack', spacing: inputs.spacing, children: parts }
    : { kind: 'hstack', children: parts }
}
