import { type RefObject, useEffect } from 'react'
import { focusPage } from './focusPage'

/**
 * What is pressed may go away with what it did, and would take the focus with it: the keys would no longer scroll, and
 * begin again at the top of the window. The page then takes it, where nothing else has.
 */
export function useKeptFocus(region: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = region.current!
    let focused: Element | undefined
    const remember = ({ target }: FocusEvent) => {
      // Another page's heading comes in the place of this one's, and has the focus once it has its name.
      focused = (target as Element).matches('h1') ? undefined : (target as Element)
    }
    const observer = new MutationObserver(() => {
      if (!focused || focused.isConnected) return
      focused = undefined
      if (document.activeElement === document.body) focusPage(element)
    })
    element.addEventListener('focusin', remember)
    observer.observe(element, { childList: true, subtree: true })
    return () => {
      element.removeEventListener('focusin', remember)
      observer.disconnect()
    }
  }, [region])
}
