/*
 * Lists packs as buttons; a click fetches a preview of the pack and then pushes a page that shows
 * it. The push is skipped if the person has left the root of the browse section by the time the
 * preview arrives.
 */
import { Tooltip } from '@fluentui/react-components'
import { useRef } from 'react'
import type { ServedPack } from '../../../../core/model/ServedPack'
import { PackCopy } from '../../../../core/packs/PackCopy'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { api } from '../../app/bridge'
import { nav } from '../../app/navigation/nav'
import { warn } from '../../app/warn'
import { RowButton } from '../../components/rows/RowButton'
import { RowSection } from '../../components/rows/RowSection'
import { RowWords } from '../../components/rows/RowWords'

/** Teams and competitions to follow together. A pack opens for the person to look through first. */
export function PacksSection({ packs }: { packs: readonly ServedPack[] }) {
  // A ref and not state, because a second click may come before the next render and must already
  // see the change. One flag serves all the packs: while one is opening, a click on another is
  // ignored, not queued.
  const isOpening = useRef(false)
  const open = async (id: string) => {
    if (isOpening.current) return
    isOpening.current = true
    try {
      const preview = await api.browse.openPack(id)
      // The person may have gone elsewhere meanwhile.
      if (nav.section === 'browse' && !nav.canGoBack) nav.push({ kind: 'followPack', preview })
    } catch (error) {
      warn(error)
    } finally {
      // Runs after a failure too; otherwise one failed request would block all packs until the
      // section is mounted again.
      isOpening.current = false
    }
  }
  return (
    <RowSection title={BrowseCopy.sections.packs}>
      {packs.map(({ id, name, description, ids }) => (
        <Tooltip key={id} content={description} relationship="description">
          <RowButton aria-label={PackCopy.packLabel(name, ids.length)} onClick={() => open(id)}>
            <RowWords name={name} caption={PackCopy.follows(ids.length)} wraps />
          </RowButton>
        </Tooltip>
      ))}
    </RowSection>
  )
}
