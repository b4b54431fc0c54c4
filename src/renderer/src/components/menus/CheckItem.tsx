/*
 * Draws a menu item with a tick and an optional caption below it.
 */
import { MenuItem } from '@fluentui/react-components'
import { Checkmark20Regular } from '@fluentui/react-icons/svg/checkmark'
import { type ReactNode, useId } from 'react'
import styles from './CheckItem.module.css'

interface CheckItemProps {
  children: ReactNode
  isTicked: boolean
  disabled?: boolean
  onClick: () => void
  /** What it does, or why it can't. */
  caption?: string | undefined
}

export function CheckItem({ isTicked, caption, ...item }: CheckItemProps) {
  // The caption sits outside the item, so this id ties the two together for screen readers.
  // Without a caption no description is set.
  const captionId = useId()
  return (
    <>
      <MenuItem
        role="menuitemcheckbox"
        aria-checked={isTicked}
        aria-describedby={caption && captionId}
        icon={isTicked ? <Checkmark20Regular /> : {}}
        {...item}
      />
      {caption && (
        <div id={captionId} className={styles.caption}>
          {caption}
        </div>
      )}
    </>
  )
}
