import { DialogBody, DialogSurface } from '@fluentui/react-components'
import { type ReactNode, useLayoutEffect } from 'react'
import styles from './ModalSurface.module.css'
import { focusPage } from './shell/focusPage'

interface ModalSurfaceProps {
  /** Its name, where that isn't its title. */
  label?: string
  /** Title, content and actions. */
  children: ReactNode
}

/** What a dialog of the main window stands on. No trigger of the kit need open it. */
export function ModalSurface({ label, children }: ModalSurfaceProps) {
  return (
    <DialogSurface className={styles.surface} backdrop={{ className: styles.backdrop }} aria-label={label}>
      <FocusReturn />
      <DialogBody className={styles.body}>{children}</DialogBody>
    </DialogSurface>
  )
}

/** Once the dialog has gone, the focus is where it was before, or on the page if that has gone too. */
function FocusReturn() {
  useLayoutEffect(() => {
    const before = document.activeElement
    return () => {
      // The dialog leaves the page only after this.
      setTimeout(() => {
        const isLost = () => document.activeElement === document.body
        if (isLost() && before instanceof HTMLElement) before.focus()
        const page = document.querySelector('main')
        if (isLost() && page) focusPage(page)
      })
    }
  }, [])
  return null
}
