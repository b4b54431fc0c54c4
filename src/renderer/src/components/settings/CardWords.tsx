import { type ReactNode, useId } from 'react'
import styles from './SettingsCard.module.css'

/** By these a control names itself with its card's words. */
export interface CardIds {
  titleId: string
  descriptionId?: string | undefined
}

/** A control as it is, or made for the words of its card. */
export type CardControl = ReactNode | ((ids: CardIds) => ReactNode)

export function useCardIds(description: string | undefined): CardIds {
  const id = useId()
  return { titleId: `${id}title`, descriptionId: description && `${id}description` }
}

export function renderControl(control: CardControl, ids: CardIds): ReactNode {
  return typeof control === 'function' ? control(ids) : control
}

export function CardIcon({ icon }: { icon: ReactNode }) {
  return (
    icon && (
      <span className={styles.icon} aria-hidden="true">
        {icon}
      </span>
    )
  )
}

interface CardWordsProps {
  ids: CardIds
  title: string
  description?: string | undefined
  /** The description tells what the control has done, and is read out when it comes. */
  tellsOutcome?: boolean | undefined
}

export function CardWords({ ids, title, description, tellsOutcome }: CardWordsProps) {
  return (
    <span className={styles.words}>
      <span id={ids.titleId}>{title}</span>
      {(description || tellsOutcome) && (
        <span
          id={ids.descriptionId}
          className={styles.description}
          aria-live={tellsOutcome ? 'polite' : undefined}
          role={tellsOutcome && description ? 'status' : undefined}
        >
          {description}
        </span>
      )}
    </span>
  )
}
