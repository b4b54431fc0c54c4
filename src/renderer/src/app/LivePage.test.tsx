// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { AppSnapshot } from '../../../shared/AppSnapshot'
import { LivePage } from './LivePage'
import { snapshotStore } from './snapshot/SnapshotStore'
import { useSnapshot } from './snapshot/useSnapshot'

afterEach(cleanup)

// The store is the one shared by the whole page, so the revisions must rise: it ignores a snapshot
// that isn't newer.
test('a page waits for its first snapshot and is drawn again after a failure', () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { container } = render(
    <LivePage theme="dark">
      <Page />
    </LivePage>,
    { onCaughtError: () => {} },
  )
  // Each pair holds the text before and after one snapshot. Revision 2 throws and leaves the page
  // blank; revision 3 clears the failure, and the children are drawn again.
  const shown = [1, 2, 3].map((revision) => {
    const before = container.textContent
    act(() => snapshotStore.receive({ revision, versions: {}, state: {} } as AppSnapshot))
    return [before, container.textContent]
  })
  expect(shown).toEqual([
    ['', 'Snapshot 1'],
    ['Snapshot 1', ''],
    ['', 'Snapshot 3'],
  ])
  expect(warning).toHaveBeenCalledExactlyOnceWith('[tallyfin] The page could not be drawn: No score.')
})

function Page() {
  const { revision } = useSnapshot((snapshot) => snapshot)
  // Thrown while drawing, since an error boundary doesn't catch what an event handler throws.
  if (revision === 2) throw new Error('No score.')
  return <p>Snapshot {revision}</p>
}
