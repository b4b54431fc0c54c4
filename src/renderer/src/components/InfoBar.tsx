import { Button, Tooltip } from '@fluentui/react-components'
import type { FluentIcon } from '@fluentui/react-icons'
import { CheckmarkCircle16Filled } from '@fluentui/react-icons/svg/checkmark-circle'
import { Dismiss16Regular } from '@fluentui/react-icons/svg/dismiss'
import { DismissCircle16Filled } from '@fluentui/react-icons/svg/dismiss-circle'
import { ErrorCircle16Filled } from '@fluentui/react-icons/svg/error-circle'
import { Info16Filled } from '@fluentui/react-icons/svg/info'
import type { ReactNode } from 'react'
import type { Action } from './Action'
import styles from './InfoBar.module.css'
import { ViewCopy } from './ViewCopy'

export type Severity = 'informational' | 'success' | 'warning' | 'error'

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
  action?: Action | undefined
  secondaryAction?: Action | undefined
  /** Without it the bar can't be closed. */
  onClose?: (() => void) | undefined
}

/** A banner at the top of the content. */
export function InfoBar(props: InfoBarProps) {
  const { severity = 'informational', title, onClose } = props
  const Glyph = glyphs[severity]
  const actions = [props.action, props.secondaryAction].filter((action) => action !== undefined)
  return (
    <div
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
          {props.message}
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
