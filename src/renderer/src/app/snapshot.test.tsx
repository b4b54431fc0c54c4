// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { AppSnapshot } from '../../../shared/AppSnapshot'
import { api, send } from './bridge'
import { mergeSnapshot, SnapshotStore, snapshotStore } from './SnapshotStore'
import { useSnapshot } from './useSnapshot'

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/** A snapshot as it arrives: always new objects. */
function snapshot(revision: number, versions: Record<string, number>, overrides = {}): AppSnapshot {
  // Cloning makes sure that an object found again after a merge was kept by the merge and not
  // merely passed in twice. An override replaces a top-level field as a whole.
  return structuredClone({
    revision,
    versions,
    state: { sports: ['football'], notice: { text: 'Hello' } },
    focusApplies: true,
    build: { serverBaseURL: '', appVersion: '1', discordConfigured: false },
    appWindowShown: true,
    ...overrides,
  })
}

test('what kept its version stays the same object', () => {
  const versions = { 'state.sports': 1, 'state.notice': 1, build: 1 }
  const first = mergeSnapshot(undefined, snapshot(1, versions), false)

  // Revision and window flag have no version of their own, so they come from the newer snapshot,
  // while state and build keep their objects.
  const second = mergeSnapshot(first, snapshot(2, versions, { appWindowShown: false }), false)
  expect([second.revision, second.appWindowShown]).toEqual([2, false])
  expect(second.state).toBe(first.state)
  expect(second.build).toBe(first.build)

  // The notice's version has risen and its value is missing, so it must vanish from the merged
  // state. The sports kept version 1 and must still be the very first array, not the equal new
  // one.
  const changed = snapshot(3, { ...versions, 'state.notice': 2 }, { state: { sports: ['football'] } })
  const third = mergeSnapshot(second, changed, false)
  expect(third.state).toEqual({ sports: ['football'] })
  expect(third.state.sports).toBe(first.state.sports)
})

test('a frozen snapshot refuses changes, its sets too', () => {
  const sets = snapshot(1, {}, { state: { catalog: { kinds: new Set(['goal']) } } })
  const { state } = mergeSnapshot(undefined, sets, true)
  const catalog = state.catalog as { kinds: Set<string> }
  // Freezing an object does not stop a Set's add(), so the set needs a refusal of its own. The
  // plain assignment below fails by itself, as modules run in strict mode.
  expect(() => catalog.kinds.add('card')).toThrow(
    'A window never changes state: call the remote API (src/main/api/) instead.',
  )
  expect(() => {
    catalog.kinds = new Set()
  }).toThrow(TypeError)
  expect([...catalog.kinds]).toEqual(['goal'])
})

test('the store keeps the newest of the answer and the pushes', async () => {
  // Both are filled in by the stubbed bridge, so the test chooses the order in which push and
  // answer arrive.
  let push: (next: AppSnapshot) => void = () => {}
  let answer: (next: AppSnapshot) => void = () => {}
  vi.stubGlobal('tallyfin', {
    onSnapshot: (listener: typeof push) => {
      push = listener
    },
    snapshot: () => new Promise<AppSnapshot>((resolve) => (answer = resolve)),
  })
  const store = new SnapshotStore()
  const heard = vi.fn()
  store.subscribe(heard)
  store.start()
  push(snapshot(5, {}))
  // The answer was asked for first but is older than the push. Revision 4 is not above 5, so it is
  // dropped and the listener hears nothing of it.
  answer(snapshot(4, {}))
  await Promise.resolve()
  expect(store.current?.revision).toBe(5)
  expect(heard).toHaveBeenCalledTimes(1)
})

test('a view draws again only when what it reads changes', () => {
  const versions = { build: 1 }
  // The store is shared by the module and takes only rising revisions, hence 1, 2 and 3 here.
  snapshotStore.receive(snapshot(1, versions))
  let drawings = 0
  const { result } = renderHook(() => {
    drawings++
    return useSnapshot((current) => current.build)
  })
  // The build's version is still 1, so the merge keeps the object and the selected value is
  // identical. With version 2 below it is a new object, and the view draws a second time.
  act(() => snapshotStore.receive(snapshot(2, versions)))
  expect(drawings).toBe(1)
  act(() => snapshotStore.receive(snapshot(3, { build: 2 }, { build: { appVersion: '2' } })))
  expect([drawings, result.current.appVersion]).toEqual([2, '2'])
})

test('the remote API is one call of the bridge', async () => {
  // No bridge is stubbed yet. The call has to reject and not throw, so that callers handle both
  // failures in one way.
  await expect(api.follows.unfollowTeam('fb:tm:42')).rejects.toThrow("Tallyfin's bridge is not here.")
  const call = vi.fn().mockResolvedValueOnce(true).mockRejectedValueOnce(new Error('Tallyfin refused an id.'))
  vi.stubGlobal('tallyfin', { call })
  await expect(api.follows.unfollowTeam('fb:tm:42')).resolves.toBe(true)
  expect(call).toHaveBeenCalledWith('follows.unfollowTeam', ['fb:tm:42'])

  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Nothing is awaited or returned here: send() takes the refusal and turns it into a warning,
  // which is why the test has to wait for it.
  send(api.follows.unfollowTeam(''))
  await vi.waitFor(() => expect(warning).toHaveBeenCalledWith('[tallyfin] Tallyfin refused an id.'))
})
