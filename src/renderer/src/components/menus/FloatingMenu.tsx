import { Menu, type PositioningVirtualElement } from '@fluentui/react-components'
import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { MenuPanel } from './MenuPanel'

interface FloatingMenuProps {
  /** The button that opened it, or a spot on the page. Until there is one, there is no menu. */
  at: HTMLElement | PositioningVirtualElement | undefined
  /** The id of what names it. */
  labelledBy?: string
  isOpen: boolean
  onClose: () => void
  children: ReactNode
}

/** A menu that is made when it first opens: a list has one on every row, and each would take its time. */
export function FloatingMenu({ at, labelledBy, isOpen, onClose, children }: FloatingMenuProps) {
  const focusedBefore = useRef<Element>(null)
  useLayoutEffect(() => {
    if (isOpen) focusedBefore.current = document.activeElement
  }, [isOpen])

  const close = (byKey: boolean) => {
    onClose()
    // A click elsewhere has moved the focus already. The Tab key moves on from the button.
    const isFocusInside = document.activeElement?.closest('[role=menu]')
    const before = focusedBefore.current
    if ((byKey || isFocusInside) && before instanceof HTMLElement) before.focus({ preventScroll: true })
  }

  if (!at) return null
  return (
    <Menu
      hasIcons
      closeOnScroll
      open={isOpen}
      onOpenChange={(event, { open, keyboard = false }) => {
        // The button itself closes what it has opened.
        const isOnButton = at instanceof HTMLElement && at.contains(event.target as Node)
        if (!open && !isOnButton) close(keyboard)
      }}
      positioning={{ target: at }}
    >
      <MenuPanel labelledBy={labelledBy}>{children}</MenuPanel>
    </Menu>
  )
}
