import { ChevronRight16Regular } from '@fluentui/react-icons/svg/chevron-right'
import type { ReactNode } from 'react'
import { type CardControl, CardIcon, CardWords, renderControl, useCardIds } from './CardWords'
import styles from './SettingsCard.module.css'

interface SettingsCardProps {
  icon?: ReactNode
  title: string
  description?: string | undefined
  /** The description tells what the control has done. */
  tellsOutcome?: boolean
  control?: CardControl
  /** Makes the whole card one button. */
  onClick?: (() => void) | undefined
  /** Stands at the end of a card that is a button, in place of the chevron. */
  actionIcon?: ReactNode
  /** A plain card's control is disabled by whoever made it. */
  disabled?: boolean | undefined
}

/** One setting: what it is, and what changes it. */
export function SettingsCard(props: SettingsCardProps) {
  const { title, description, control, onClick, disabled } = props
  const ids = useCardIds(description)
  const words = (
    <>
      <CardIcon icon={props.icon} />
      <CardWords ids={ids} title={title} description={description} tellsOutcome={props.tellsOutcome} />
    </>
  )
  if (!onClick) {
    return (
      <div className={styles.card} data-disabled={disabled || undefined}>
        {words}
        {control && <div className={styles.control}>{renderControl(control, ids)}</div>}
      </div>
    )
  }
  return (
    <button
      type="button"
      className={`${styles.card} ${styles.clickable}`}
      aria-labelledby={ids.titleId}
      aria-describedby={ids.descriptionId}
      disabled={disabled}
      data-disabled={disabled || undefined}
      onClick={onClick}
    >
      {words}
      <span className={styles.control}>{renderControl(control, ids)}</span>
      <span className={styles.action} aria-hidden="true">
        {props.actionIcon ?? <ChevronRight16Regular />}
      </span>
    </button>
  )
}

/** A column of cards. In a narrow one their controls go under the words. */
export function SettingsStack({ children }: { children: ReactNode }) {
  return (
    <div className={`ty-settings-stack ${styles.stack}`}>
      <div className={styles.cards}>{children}</div>
    </div>
  )
}
