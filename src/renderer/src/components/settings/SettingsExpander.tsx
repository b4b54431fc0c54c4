import { Button } from '@fluentui/react-components'
import { ChevronDown16Regular } from '@fluentui/react-icons/svg/chevron-down'
import { type ReactNode, useId, useState } from 'react'
import { type CardControl, CardIcon, CardWords, renderControl, useCardIds } from './CardWords'
import cardStyles from './SettingsCard.module.css'
import styles from './SettingsExpander.module.css'

interface SettingsExpanderProps {
  icon?: ReactNode
  title: string
  description?: string | undefined
  control?: CardControl
  /** How it starts while its caller doesn't hold the state. */
  defaultExpanded?: boolean
  expanded?: boolean | undefined
  /** Told the state that the person asks for. */
  onExpandedChange?: ((expanded: boolean) => void) | undefined
  children: ReactNode
}

/** A card that opens to show more settings under it. */
export function SettingsExpander(props: SettingsExpanderProps) {
  const { title, description, control, onExpandedChange } = props
  const ids = useCardIds(description)
  const contentId = useId()
  const [own, setOwn] = useState(props.defaultExpanded ?? false)
  const isOpen = props.expanded ?? own

  const toggle = () => {
    if (props.expanded === undefined) setOwn(!isOpen)
    onExpandedChange?.(!isOpen)
  }
  return (
    <div className={styles.expander} data-open={isOpen || undefined}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keyboard toggles by the chevron. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the same. */}
      <div className={`${cardStyles.card} ${cardStyles.clickable} ${styles.header}`} onClick={toggle}>
        <CardIcon icon={props.icon} />
        <CardWords ids={ids} title={title} description={description} />
        {control && (
          // biome-ignore lint/a11y/noStaticElementInteractions: keeps a control's clicks from the header.
          // biome-ignore lint/a11y/useKeyWithClickEvents: the same.
          <div className={cardStyles.control} onClick={(event) => event.stopPropagation()}>
            {renderControl(control, ids)}
          </div>
        )}
        <Button
          className={styles.chevron}
          appearance="subtle"
          icon={<ChevronDown16Regular />}
          aria-labelledby={ids.titleId}
          aria-expanded={isOpen}
          aria-controls={contentId}
        />
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset can't be laid out like this. */}
      <div
        id={contentId}
        className={styles.content}
        role="group"
        aria-labelledby={ids.titleId}
        hidden={!isOpen}
      >
        {props.children}
      </div>
    </div>
  )
}

interface SettingsExpanderItemProps {
  /** Absent where the control says it all. */
  title?: string
  description?: string | undefined
  control?: CardControl
  disabled?: boolean | undefined
}

export function SettingsExpanderItem({ title, description, control, disabled }: SettingsExpanderItemProps) {
  const ids = useCardIds(description)
  return (
    <div className={`${cardStyles.card} ${styles.item}`} data-disabled={disabled || undefined}>
      {title && <CardWords ids={ids} title={title} description={description} />}
      {control && <div className={cardStyles.control}>{renderControl(control, ids)}</div>}
    </div>
  )
}
