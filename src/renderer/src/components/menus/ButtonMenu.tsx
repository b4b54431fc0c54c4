/*
 * Makes any given button open a menu. The button is cloned with an id, ARIA states and handlers,
 * and the menu is placed at the element that was used and named by that id.
 */
import { type ButtonProps, Tooltip } from '@fluentui/react-components'
import {
  cloneElement,
  type KeyboardEvent,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
  useId,
  useState,
} from 'react'
import { FloatingMenu } from './FloatingMenu'

interface ButtonMenuProps {
  /** Any of the kit's buttons, with a name of its own. */
  button: ReactElement<ButtonProps>
  /** Shown on hover. The button's own name says as much. */
  hint: string
  children: ReactNode
}

export function ButtonMenu({ button, hint, children }: ButtonMenuProps) {
  const id = useId()
  const [opener, setOpener] = useState<HTMLElement>()
  const [isOpen, setIsOpen] = useState(false)
  const toggle = (target: HTMLElement, willOpen: boolean) => {
    // Undefined until the first use, and until then FloatingMenu draws nothing.
    setOpener(target)
    setIsOpen(willOpen)
  }
  // These replace the button's own id, onClick and onKeyDown, if it has them.
  const toOpen = {
    id,
    'aria-haspopup': 'menu',
    'aria-expanded': isOpen,
    onClick: (event: MouseEvent<HTMLElement>) => toggle(event.currentTarget, !isOpen),
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
      if (event.key !== 'ArrowDown') return
      // Keeps the arrow from scrolling the page. Unlike a click, it only opens.
      event.preventDefault()
      toggle(event.currentTarget, true)
    },
  } as const
  return (
    <>
      <Tooltip content={hint} relationship="inaccessible">
        {cloneElement(button, toOpen)}
      </Tooltip>
      <FloatingMenu at={opener} labelledBy={id} isOpen={isOpen} onClose={() => setIsOpen(false)}>
        {children}
      </FloatingMenu>
    </>
  )
}
