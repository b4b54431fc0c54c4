/*
 * Draws a title with an optional icon, description and button, leaving out whatever the caller
 * doesn't give. The icon is hidden from screen readers, so the title has to carry the meaning
 * alone. What the button does is up to the caller.
 */
import { Button } from '@fluentui/react-components'
import type { ReactNode } from 'react'
import type { Action } from './Action'
import styles from './EmptyState.module.css'

interface EmptyStateProps {
  icon?: ReactNode
  title: string
  description?: string
  action?: Action
}

/** What a page or a section says when it has nothing to show. */
export function EmptyState({ icon, title, description, action }: EmptyStateProps) {
  return (
    <div className={styles.empty}>
      {icon && (
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
      )}
      <strong className={styles.title}>{title}</strong>
      {description && <p className={styles.description}>{description}</p>}
      {action && (
        <Button appearance="primary" onClick={action.onClick}>
          {action.label}
        </Button>
      )}
    </div>
  )
}
