/*
 * Previews a follow pack and adds it only when the primary button is pressed. The preview comes
 * with the route and stays as it is, while the count on the button is worked out against the
 * current follows at each draw. Adding marks the page as done, goes back and sends the whole
 * preview over the bridge.
 */
import { Button } from '@fluentui/react-components'
import { useState } from 'react'
import { PackCopy } from '../../../../../core/packs/PackCopy'
import { PackPreview } from '../../../../../core/packs/PackPreview'
import { Attribution } from '../../../../../core/ui/match/Attribution'
import { api, send } from '../../../app/bridge'
import { nav } from '../../../app/navigation/nav'
import type { ScreenProps } from '../../../app/navigation/screenFor'
import { Footer } from '../../../app/remote/Footer'
import { usePage } from '../../../app/remote/usePage'
import { FollowingCopy } from '../FollowingCopy'
import styles from './FollowPackScreen.module.css'
import { PackList } from './PackList'

/** What a follow pack holds, before anything of it is followed. */
export function FollowPackScreen({ route: { preview } }: ScreenProps<'followPack'>) {
  const page = usePage()
  const { state, follows } = page.sources
  const [isAdded, setIsAdded] = useState(false)
  const { entries, refollow, skipped, unresolved } = preview
  // Follows made elsewhere lower this while the page is open, and at 0 there is nothing left to
  // add, so the button is disabled.
  const count = PackPreview.addCount(preview, follows.all)
  const sports = entries.map(({ sport }) => sport)
  // A line that does not apply is undefined and dropped here, which leaves no empty paragraph.
  const notes = [
    PackCopy.skippedLine(skipped),
    PackCopy.unresolvedLine(unresolved.length),
    PackPreview.refollowLine(preview),
  ].filter((note) => note !== undefined)

  const add = () => {
    // A page that is still on screen after the first press must not send the pack twice.
    if (isAdded) return
    setIsAdded(true)
    nav.back()
    send(api.packs.addPack(preview))
  }
  return (
    <div className={styles.page}>
      <div className={styles.lines}>
        <p className={styles.count}>{PackCopy.countLine(preview)}</p>
        {notes.map((note) => (
          <p key={note}>{note}</p>
        ))}
      </div>
      {entries.length + refollow.length > 0 && <PackList preview={preview} page={page} />}
      <Footer sources={Attribution.sources(sports, state.footballGeneration)} />
      <div className={styles.buttons}>
        <Button onClick={nav.back}>{FollowingCopy.notNow}</Button>
        <Button appearance="primary" disabled={count === 0 || isAdded} onClick={add}>
          {PackCopy.add(count)}
        </Button>
      </div>
    </div>
  )
}
