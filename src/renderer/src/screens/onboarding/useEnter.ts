import { useEffect, useRef } from 'react'

/** What does something of its own with Enter. */
const keepsEnter = [
  'input:not([type="radio"])',
  'textarea',
  'select',
  'button',
  'a[href]',
  '[role="link"]',
  '[role="menuitem"]',
  '[role="menuitemradio"]',
  '[role="option"]',
  '[contenteditable]:not([contenteditable="false"])',
].join()

/**
 * Enter goes on from anywhere that has no use for it. Held down it is one press, on a button too, so nobody falls
 * through the steps.
 */
export function useEnter(advance: () => void): void {
  const latest = useRef(advance)
  useEffect(() => {
    latest.current = advance
  })

  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' || event.defaultPrevented || event.isComposing) return
      const taken = event.repeat ? 'textarea' : keepsEnter
      if (event.target instanceof Element && event.target.closest(taken)) return
      event.preventDefault()
      if (!event.repeat) latest.current()
    }
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
}
