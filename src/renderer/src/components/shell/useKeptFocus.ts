import { type RefObject, useEffect } from 'react'

/**
 * What is pressed may go away with what it did, and would take the focus with it: the keys would no longer scroll, and
 * begin again at the top of the window. The region then takes it, where nothing else has.
 */
export function useKeptFocus(region: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = region.current!
    let focused: Node | undefined
    const remember = ({ target }: FocusEvent) => {
      focused = target as Node
    }
    const observer = new MutationObserver(() => {
      if (!focused || focused.isConnected) return
      focused = undefined
      if (document.activeElement === document.body) element.focus({ preventScroll: true })
    })
    element.addEventListener('focusin', remember)
    observer.observe(element, { childList: true, subtree: true })
    return () => {
      element.removeEventListener('focusin', remember)
      observer.disconnect()
    }
  }, [region])
}
