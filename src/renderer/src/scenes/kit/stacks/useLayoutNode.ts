import { createContext, type RefObject, useContext, useLayoutEffect, useRef, useState } from 'react'
import type { CGSize } from '../CGRect'
import { registerFontDependant } from '../text/sceneFonts'
import { LayoutNode } from './LayoutNode'
import { layOut, relayOut, roomOf, tolerance } from './layoutPass'

/** The nearest stack around a view. */
export const EnclosingStack = createContext<LayoutNode | undefined>(undefined)

/** Makes a view part of the layout of the outermost stack around it. The reference is for the view's box. */
export function useLayoutNode(inputs: LayoutNode['inputs']): {
  box: RefObject<HTMLDivElement | null>
  node: LayoutNode
} {
  const parent = useContext(EnclosingStack)
  const [node] = useState(() => new LayoutNode(parent))
  const box = useRef<HTMLDivElement>(null)

  // Those of the views inside a root run before the root's own.
  useLayoutEffect(() => parent?.adopt(node), [parent, node])
  useLayoutEffect(() => {
    node.inputs = inputs
    node.box = box.current ?? undefined
    if (node.root === node) layOut(node)
    else layOutIfChanged(node)
  })
  useLayoutEffect(() => (parent ? undefined : followRoom(node)), [parent, node])

  return { box, node }
}

/** A view may be drawn again without its root. */
function layOutIfChanged(node: LayoutNode): void {
  const own = node.ownSignature
  if (node.own === own) return
  node.own = own
  if (node.root.laidOut) layOut(node.root)
}

/** Lays a root out again when its room changes or a face has loaded, which changes the width of the same words. */
function followRoom(root: LayoutNode): () => void {
  const stopFonts = registerFontDependant(() => relayOut(root))
  if (typeof ResizeObserver === 'undefined') return stopFonts
  const observer = new ResizeObserver((entries) => {
    const hasChanged = ({ target, contentRect }: ResizeObserverEntry) => {
      const known = root.laidOut?.sizes.get(target)
      return known && differ(known, contentRect)
    }
    if (entries.some(hasChanged)) relayOut(root)
  })
  for (const box of roomOf(root)) observer.observe(box)
  return () => {
    observer.disconnect()
    stopFonts()
  }
}

function differ(one: CGSize, other: CGSize): boolean {
  return Math.abs(one.width - other.width) > tolerance || Math.abs(one.height - other.height) > tolerance
}
