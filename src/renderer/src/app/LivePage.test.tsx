// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { AppSnapshot } from '../../../shared/AppSnapshot'
import { serviceBack } from '../components/identity/useImageAgain'
import { LivePage } from './LivePage'
import { snapshotStore } from './snapshot/SnapshotStore'
import { useSnapshot } from './snapshot/useSnapshot'

afterEach(cleanup)

test('a page waits for its first snapshot and is drawn again after a failure', () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { container } = render(
    <LivePage theme="dark">
      <Page />
    </LivePage>,
    { onCaughtError: () => {} },
  )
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

test('images that failed are asked for again once the service answers', () => {
  const asked = vi.fn()
  const receive = (revision: number, lastError?: string) =>
    act(() => {
      const versions = { 'state.lastError': revision }
      snapshotStore.receive({ revision, versions, state: { lastError } } as unknown as AppSnapshot)
    })
  receive(4, 'Server error 503')
  render(<LivePage theme="dark">{null}</LivePage>)
  const stop = serviceBack.on(asked)
  receive(5, 'Server error 500')
  expect(asked).not.toHaveBeenCalled()
  receive(6)
  expect(asked).toHaveBeenCalledOnce()
  stop()
})

function Page() {
  const { revision } = useSnapshot((snapshot) => snapshot)
  if (revision === 2) throw new Error('No score.')
  return <p>Snapshot {revision}</p>
}
