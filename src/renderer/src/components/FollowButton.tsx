/*
 * Draws a toggle that shows whether something is followed and asks the caller to change it. It
 * keeps no state: the look, the words and `aria-pressed` change only once the caller passes a new
 * `following`.
 */
import { Button } from '@fluentui/react-components'
import { Add16Regular } from '@fluentui/react-icons/svg/add'
import { Checkmark16Regular } from '@fluentui/react-icons/svg/checkmark'
import styles from './FollowButton.module.css'
import { ViewCopy } from './ViewCopy'

interface FollowButtonProps {
  id?: string | undefined
  /** Whom or what it follows. */
  name: string
  following: boolean
  onToggle: () => void
  size?: 'medium' | 'small'
  /** "standard" in lists, where many accent buttons would shout. */
  emphasis?: 'primary' | 'standard'
  disabled?: boolean
}

export function FollowButton(props: FollowButtonProps) {
  const { name, following, size = 'medium', emphasis = 'primary' } = props
  const label = following ? ViewCopy.following : ViewCopy.follow
  // The spoken label adds the name, since a list may hold many buttons that read just "Follow". In
  // the click handler `detail` counts the clicks: 0 from the keyboard and 1 from a first click
  // pass, 2 from a double click doesn't.
  return (
    <Button
      id={props.id}
      className={styles[size]}
      appearance={following || emphasis === 'standard' ? 'secondary' : 'primary'}
      size={size}
      icon={following ? <Checkmark16Regular /> : <Add16Regular />}
      aria-pressed={following}
      aria-label={`${label} ${name}`}
      disabled={props.disabled}
      // A double click would take the follow back.
      onClick={({ detail }) => detail <= 1 && props.onToggle()}
    >
      {label}
    </Button>
  )
}
