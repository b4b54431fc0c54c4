/*
 * Draws the stream window's controls from the snapshot's `streamWindow` section and keeps no state
 * of its own. A press only sends the wanted value through `api.stream`; the labels and the checked
 * size follow when a snapshot brings the section back changed. As it reads through `useSnapshot`,
 * it must stand inside a `SnapshotGate`.
 */
import { useArrowNavigationGroup } from '@fluentui/react-components'
import { ReOrderDotsVertical20Regular } from '@fluentui/react-icons/svg/re-order-dots-vertical'
import { IslandRemoteButton } from '../../../../core/content/IslandRemoteButton'
import { allStreamWindowSize, StreamWindowSize } from '../../../../core/settings/StreamWindowSize'
import { api, send } from '../bridge'
import { useSnapshot } from '../snapshot/useSnapshot'
import { StreamCopy } from './StreamCopy'
import styles from './StreamPage.module.css'

/** The strip of controls that lies over the player. Its size and the window's view of it are one. */
export function StreamPage() {
  // The selector is a new function at each drawing, so it runs again, but an unchanged section is
  // the same object and causes no new drawing.
  const playing = useSnapshot(({ streamWindow }) => streamWindow)
  // Left and Right move between the buttons and wrap around at the ends, and focus returns to the
  // button that had it last.
  const arrowKeys = useArrowNavigationGroup({ axis: 'horizontal', circular: true, memorizeCurrent: true })
  // This has to come after the hooks, which React needs in the same order at every drawing.
  if (!playing) return null
  // The buttons send the opposite of the value drawn here, not a toggle: while `muted` is true,
  // two quick presses both send false.
  const { muted, pinned, size } = playing
  return (
    <div className={styles.strip} role="toolbar" aria-label={StreamCopy.strip} {...arrowKeys}>
      <span className={styles.grip} aria-hidden="true">
        <ReOrderDotsVertical20Regular />
      </span>
      <button
        type="button"
        className={`${styles.button} ${styles.mute}`}
        onClick={() => send(api.stream.setMuted(!muted))}
      >
        {IslandRemoteButton.title('mute', playing)}
      </button>
      <button
        type="button"
        className={`${styles.button} ${styles.pin}`}
        onClick={() => send(api.stream.setPinned(!pinned))}
      >
        {IslandRemoteButton.title('pin', playing)}
      </button>
      <div className={styles.sizes} role="radiogroup" aria-label={StreamCopy.sizes}>
        {allStreamWindowSize.map((one) => (
          // biome-ignore lint/a11y/useSemanticElements: a press on the chosen size counts too.
          <button
            key={one}
            type="button"
            className={styles.button}
            role="radio"
            aria-checked={one === size}
            aria-label={StreamCopy.sizeName[one]}
            onClick={() => send(api.stream.setSize(one))}
          >
            {StreamWindowSize.label(one)}
          </button>
        ))}
      </div>
      <button
        type="button"
        className={`${styles.button} ${styles.close}`}
        onClick={() => send(api.stream.close())}
      >
        {StreamCopy.close}
      </button>
    </div>
  )
}
