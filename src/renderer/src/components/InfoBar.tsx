/*
 * Draws a message with a glyph, up to two action buttons and an optional close button. The
 * severity picks the glyph, the styling hook and how urgently a screen reader speaks. The bar
 * doesn't hide itself: `onClose` only tells the caller, who has to stop rendering it.
 */
import { Button, Tooltip } from '@fluentui/react-components'
import type { FluentIcon } from '@fluentui/react-icons'
import { CheckmarkCircle16Filled } from '@fluentui/react-icons/svg/checkmark-circle'
import { Dismiss16Regular } from '@fluentui/react-icons/svg/dismiss'
import { DismissCircle16Filled } from '@fluentui/react-icons/svg/dismiss-circle'
import { ErrorCircle16Filled } from '@fluentui/react-icons/svg/error-circle'
import { Info16Filled } from '@fluentui/react-icons/svg/info'
import { type ReactNode, useEffect, useRef } from 'react'
import type { Action } from './Action'
import styles from './InfoBar.module.css'
import { ViewCopy } from './ViewCopy'

export type Severity = 'informational' | 'success' | 'warning' | 'error'

/**
 * Typed as a full record, so a new severity doesn't compile until it has a glyph.
 */
const glyphs: Record<Severity, FluentIcon> = {
  informational: Info16Filled,
  success: CheckmarkCircle16Filled,
  warning: ErrorCircle16Filled,
  error: DismissCircle16Filled,
}

export interface InfoBarProps {
  severity?: Severity
  title?: string | undefined
  message: ReactNode
  /** For words that change as time goes by: a screen reader would read out each change. */
  isAging?: boolean
  /** It answers a press, which may have been far down the page: the page scrolls to it. */
  isAnswer?: boolean
  action?: Action | undefined
  secondaryAction?: Action | undefined
  /** Without it the bar can't be closed. */
  onClose?: (() => void) | undefined
}

/** A banner at the top of the content. */
export function InfoBar(props: InfoBarProps) {
  const { severity = 'informational', title, message, isAnswer = false, onClose } = props
  const bar = useRef<HTMLDivElement>(null)
  const Glyph = glyphs[severity]
  // Drops the missing ones, so that no empty row of buttons is drawn. The label serves as the key
  // further down, so the two actions need different labels.
  const actions = [props.action, props.secondaryAction].filter((action) => action !== undefined)
  // Runs again when the message changes, so a second answer in the same bar is scrolled to as
  // well. "nearest" moves nothing if the bar is in view already. Messages are compared by
  // identity: an element built anew at each render would scroll each time, a string of the same
  // words doesn't.
  useEffect(() => {
    if (isAnswer && message) bar.current?.scrollIntoView({ block: 'nearest' })
  }, [isAnswer, message])
  // An error is an alert, which interrupts a screen reader; the other severities are a status,
  // which waits its turn. `isAging` switches the announcements off for either.
  return (
    <div
      ref={bar}
      className={styles.bar}
      data-severity={severity}
      role={severity === 'error' ? 'alert' : 'status'}
      aria-live={props.isAging ? 'off' : undefined}
    >
      <Glyph className={styles.glyph} aria-hidden="true" />
      <div className={styles.body}>
        <p className={styles.text}>
          {title && <strong className={styles.title}>{title}</strong>}
          {title && ' '}
          {message}
        </p>
        {actions.length > 0 && (
          <div className={styles.actions}>
            {actions.map(({ label, onClick }) => (
              <Button key={label} onClick={onClick}>
                {label}
              </Button>
            ))}
          </div>
        )}
      </div>
      {onClose && (
        <Tooltip content={ViewCopy.close} relationship="label">
          <Button
            className={styles.close}
            appearance="subtle"
            icon={<Dismiss16Regular />}
            onClick={onClose}
          />
        </Tooltip>
      )}
    </div>
  )
}
