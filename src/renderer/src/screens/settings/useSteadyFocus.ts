import { type RefObject, useEffect } from 'react'

/**
 * What has the focus on the page stays where it is when something above it comes, goes or grows. The browser sees to
 * that only where the page is scrolled already.
 */
export function useSteadyFocus(page: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const region = page.current?.closest('main')
    if (!region || typeof ResizeObserver === 'undefined') return
    let held: { element: Element; top: number } | undefined
    const hold = () => {
      const element = document.activeElement
      // One that is out of sight would move what the person looks at.
      const isSeen = element && page.current?.contains(element) && isInView(element, region)
      held = isSeen ? { element, top: topOf(element) } : undefined
    }
    const observer = new ResizeObserver(() => {
      if (held && held.element === document.activeElement && held.element.checkVisibility()) {
        region.scrollTop += topOf(held.element) - held.top
      }
      hold()
    })
    for (const part of region.children) observer.observe(part)
    region.addEventListener('focusin', hold)
    region.addEventListener('scroll', hold)
    return () => {
      observer.disconnect()
      region.removeEventListener('focusin', hold)
      region.removeEventListener('scroll', hold)
    }
  }, [page])
}

function isInView(element: Element, region: Element): boolean {
  const [own, view] = [element, region].map((each) => each.getBoundingClientRect())
  return own!.bottom > view!.top && own!.top < view!.bottom
}

function topOf(element: Element): number {
  return element.getBoundingClientRect().top
}
