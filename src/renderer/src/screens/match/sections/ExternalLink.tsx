/*
 * Turns a url into a link-styled button: a click passes the url over the bridge to the shell
 * rather than navigating this window. WatchLine adds a play icon and hands url and label through
 * unchanged.
 */
import { Link } from '@fluentui/react-components'
import { Play16Regular } from '@fluentui/react-icons/svg/play'
import type { ReactNode } from 'react'
import { api, send } from '../../../app/bridge'
import styles from './sections.module.css'

interface ExternalLinkProps {
  url: string
  /** For a screen reader, where the words alone don't tell. */
  label?: string
  children: ReactNode
}

/** Opens in the person's browser. */
export function ExternalLink({ url, label, children }: ExternalLinkProps) {
  return (
    <Link as="button" aria-label={label} onClick={() => send(api.shell.openExternal(url))}>
      {children}
    </Link>
  )
}

export function WatchLine({ children, ...link }: ExternalLinkProps) {
  return (
    <ExternalLink {...link}>
      <span className={styles.iconLine}>
        <Play16Regular />
        <span>{children}</span>
      </span>
    </ExternalLink>
  )
}
