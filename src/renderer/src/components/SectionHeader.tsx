/*
 * Draws a heading with an optional aside and an optional action that looks like a link but is a
 * button.
 */
import { Link } from '@fluentui/react-components'
import type { ReactNode } from 'react'
import type { Action } from './Action'
import styles from './SectionHeader.module.css'

interface SectionHeaderProps {
  title: string
  size?: 'subtitle' | 'body'
  level?: 2 | 3
  /** A count or a chip beside the title. */
  aside?: ReactNode
  action?: Action | undefined
  /** For a region that the heading names. */
  id?: string | undefined
}

export function SectionHeader(props: SectionHeaderProps) {
  const { title, size = 'subtitle', level = 2, aside, action, id } = props
  // The level sets the heading's place in the page outline, the size only its look, so a small
  // heading can still be an `h2`.
  const Heading = level === 2 ? 'h2' : 'h3'
  return (
    <div className={styles.header} data-size={size}>
      <Heading className={styles.title} id={id}>
        {title}
      </Heading>
      {aside}
      {action && (
        <Link as="button" className={styles.action} onClick={action.onClick}>
          {action.label}
        </Link>
      )}
    </div>
  )
}
