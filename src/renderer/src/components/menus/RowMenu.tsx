import type { PositioningVirtualElement } from '@fluentui/react-components'
import { type KeyboardEvent, type ReactNode, type SyntheticEvent, useState } from 'react'
import { FloatingMenu } from './FloatingMenu'
import styles from './RowMenu.module.css'

interface RowMenuProps {
  /** Drawn only while the menu is open. */
  items: ReactNode
  /** The row, whose own clicks stay as they are. */
  children: ReactNode
}

/** A menu over what it wraps, opened by a right click or the menu key. */
export function RowMenu({ items, children }: RowMenuProps) {
  const [spot, setSpot] = useState<PositioningVirtualElement>()
  const [isOpen, setIsOpen] = useState(false)

  const open = (event: SyntheticEvent, x: number, y: number) => {
    event.preventDefault()
    const spot = new DOMRect(x, y, 0, 0)
    setSpot({ getBoundingClientRect: () => spot })
    setIsOpen(true)
  }
  // Keyboards without a menu key have these two, which only Windows takes for it.
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key !== 'F10' || !event.shiftKey) return
    const { left, top, width, height } = (event.target as Element).getBoundingClientRect()
    open(event, left + width / 2, top + height / 2)
  }

  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the row inside has the controls, and the menu key too. */}
      <div
        className={styles.row}
        onContextMenu={(event) => open(event, event.clientX, event.clientY)}
        onKeyDown={onKeyDown}
      >
        {children}
      </div>
      <FloatingMenu at={spot} isOpen={isOpen} onClose={() => setIsOpen(false)}>
        {items}
      </FloatingMenu>
    </>
  )
}
