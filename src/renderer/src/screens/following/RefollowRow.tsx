/*
 * Shows one unmatched follow by its name, with a button that searches for it and one that
 * dismisses it. Searching only moves the router to a search, while dismissing is sent over the
 * bridge under the id made from the entry. Where a search can't be offered, a caption takes the
 * place of its button.
 */
import { Button } from '@fluentui/react-components'
import { Dismiss16Regular } from '@fluentui/react-icons/svg/dismiss'
import { FollowingSections } from '../../../../core/calendar/FollowingSections'
import { UnmatchedFollow } from '../../../../core/follows/UnmatchedFollow'
import { api, send } from '../../app/bridge'
import { nav } from '../../app/navigation/nav'
import { FollowingCopy } from './FollowingCopy'
import styles from './RefollowRow.module.css'

interface RefollowRowProps {
  entry: UnmatchedFollow
  /** Of football's data, as the follows have it. */
  generation: number
}

/** A follow that waits to be found again by its name. */
export function RefollowRow({ entry, generation }: RefollowRowProps) {
  const { name } = entry
  // Both the caption and the switch: while there is a text here it is shown and the search button
  // is left out, otherwise the button stands alone. Dismissing is possible either way.
  const unavailable = FollowingSections.refollowUnavailable(entry, generation)
  return (
    <div className={styles.row}>
      <span className={styles.words}>
        <span className={styles.name}>{name}</span>
        {unavailable && <span className={styles.caption}>{unavailable}</span>}
      </span>
      {!unavailable && (
        <Button
          size="small"
          aria-label={FollowingCopy.refollowName(name)}
          onClick={() => nav.router.search(FollowingSections.refollowSearch(entry))}
        >
          {FollowingCopy.refollow}
        </Button>
      )}
      <Button
        size="small"
        appearance="subtle"
        icon={<Dismiss16Regular />}
        title={FollowingCopy.dismiss}
        aria-label={FollowingCopy.dismissName(name)}
        onClick={() => send(api.follows.dismissUnmatched(UnmatchedFollow.id(entry)))}
      />
    </div>
  )
}
