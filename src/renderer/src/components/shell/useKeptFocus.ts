import { type RefObject, useEffect } from 'react'
import { focusPage } from './focusPage'

/**
 * What is pressed may go away with what it did, and would take the focus with it: the keys would no longer scroll, and
 * begin again at the top of the window. The page then takes it, where nothing else has.
 */
export function useKeptFocus(region: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = region.current!
    const headingOf = () => element.querySelector('h1')
    let focused: Element | undefined
    let heading: Element | null
    const remember = ({ target }: FocusEvent) => {
      focused = target as Element
      heading = headingOf()
    }
    const observer = new MutationObserver(() => {
      if (!focused || focused.isConnected) return
      focused = undefined
      // Another page's heading has the focus only once it has its name, or it would be read out without.
      if (document.activeElement === document.body && headingOf() === heading) focusPage(element)
    })
    element.addEventListener('focusin', remember)
    observer.observe(element, { childList: true, subtree: true })
    return () => {
      element.removeEventListener('focusin', remember)
      observer.disconnect()
    }
  }, [region])
}
