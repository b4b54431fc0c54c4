// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { initialData } from '../../../../core/snapshot/AppStateData'
import type { AppSnapshot, SnapshotChange, SnapshotSections } from '../../../../shared/AppSnapshot'
import { type Sent, sent } from '../../../../shared/sentSnapshot'
import { match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { api, send } from '../bridge'
import { mergeSnapshot } from './mergeSnapshot'
import { SnapshotStore, snapshotStore } from './SnapshotStore'
import { useSnapshot } from './useSnapshot'

afterEach(() => {
  cleanup()
  // The last test begins with a call that must find no bridge, so no stub may outlive its test.
  vi.unstubAllGlobals()
})

/** A snapshot as it arrives: always new objects. */
function snapshot(revision: number, versions = {}, sections: Partial<SnapshotSections> = {}): AppSnapshot {
  return structuredClone(appSnapshot(sections, revision, versions))
}

const [first, second] = ['a', 'b'].map((id) => match('football', 'live', { id }))
const state = { ...initialData, knownEvents: { a: first!, b: second! }, liveEvents: [first!, second!] }

test('what kept its version stays the same object', () => {
  const before = mergeSnapshot(undefined, snapshot(1, {}, { state }), false)
  // Revision 2 arrives as new objects throughout, but only `appWindowShown` has a new version, so
  // `state` and `build` must still be the held objects.
  const hidden = mergeSnapshot(
    before,
    snapshot(2, { appWindowShown: 2 }, { state, appWindowShown: false }),
    false,
  )
  expect([hidden.revision, hidden.appWindowShown]).toEqual([2, false])
  expect(hidden.state).toBe(before.state)
  expect(hidden.build).toBe(before.build)
})

test('a change is laid over what is held', () => {
  const goal = { ...first!, score: { home: 1, away: 0 } }
  const held = mergeSnapshot(undefined, snapshot(4, {}, { state, alertsPausedUntil: 9 }), false)
  // The change starts from revision 3 while 4 is held, and still fits. `state.notice` and
  // `alertsPausedUntil` get new versions but no values, which is how a change says that they are
  // gone.
  const change: SnapshotChange = {
    revision: 5,
    since: 3,
    versions: {
      ...held.versions,
      ...{ 'state.knownEvents': 2, 'state.liveEvents': 2, 'state.notice': 2, alertsPausedUntil: 2 },
    },
    state: {},
    entries: {
      knownEvents: { set: { a: goal }, removed: [] },
      liveEvents: { set: { a: goal }, removed: [], order: ['b', 'a'] },
    },
  }
  const next = mergeSnapshot(held, change, false)
  const changed = { knownEvents: { a: goal, b: second! }, liveEvents: [second!, goal] }
  // Laying the change over revision 4 must give the same contents as a whole snapshot of revision
  // 5.
  expect(next).toEqual(snapshot(5, change.versions, { state: { ...state, ...changed } }))
  expect(next.state.knownEvents!.b).toBe(held.state.knownEvents!.b)
  // Row b moves from last to first without being replaced; only row a comes from `set`.
  expect(next.state.liveEvents![0]).toBe(held.state.liveEvents!.at(-1))
  expect([next.state.sports, next.settings]).toEqual([held.state.sports, held.settings])
  expect('alertsPausedUntil' in next).toBe(false)
})

test('a frozen snapshot refuses changes, its sets too', () => {
  const { settings } = mergeSnapshot(undefined, snapshot(1), true)
  // `Object.freeze` alone doesn't stop `add`, since a set's members aren't properties; the
  // throwing method that `deepFreeze` puts on the set does.
  expect(() => settings.footballAlertDefaults.add('goal')).toThrow(
    'A window never changes state: call the remote API (src/main/api/) instead.',
  )
  expect(() => {
    settings.islandEnabled = false
  }).toThrow(TypeError)
})

test('changes wait for the answer, and only one that is missing is asked for', async () => {
  // Does nothing until the store registers its listener through `onSnapshot`, which puts the real
  // function here.
  let push: (change: SnapshotChange) => void = () => {}
  const answers: ((next: AppSnapshot) => void)[] = []
  vi.stubGlobal('tallyfin', {
    onSnapshot: (listener: (change: Sent<SnapshotChange>) => void) => {
      push = (change) => listener(sent(change))
    },
    snapshot: () => new Promise((resolve) => answers.push((next) => resolve(sent(next)))),
  })
  const change = (since: number, revision: number, appWindowShown: boolean): SnapshotChange => {
    // The revision doubles as the version of `appWindowShown`, so each change counts as new for
    // that section.
    const versions = { ...snapshot(1).versions, appWindowShown: revision }
    return { revision, since, versions, entries: {}, appWindowShown }
  }
  const store = new SnapshotStore()
  const heard: number[] = []
  store.subscribe(() => heard.push(store.current!.revision))
  store.start()
  // Both changes arrive before the first answer and have to wait for it.
  push(change(2, 5, false))
  // The one before it was lost on the way.
  push(change(7, 8, true))
  // Revision 4 lies between 2 and 5, so the first change applies and gives 5. The second needs at
  // least 7, so the store asks once more.
  answers[0]!(snapshot(4))
  await expect.poll(() => answers).toHaveLength(2)
  expect(heard).toEqual([4, 5])
  push(change(8, 9, false))
  // The change from 8 to 9 waits as well, for the page still holds 5.
  expect(heard).toEqual([4, 5])
  answers[1]!(snapshot(8))
  // The answer already covers the change from 7 to 8, so 8 is heard once, and then the waiting
  // change gives 9.
  await expect.poll(() => heard).toEqual([4, 5, 8, 9])
  push(change(9, 10, true))
  // A change that follows on directly applies at once, without a third request.
  expect([heard.at(-1), answers.length]).toEqual([10, 2])
})

test('a view draws again only when what it reads changes', () => {
  const { build } = snapshot(1)
  // `useSnapshot` reads the shared store and throws while it is empty, so a snapshot has to be
  // there before the hook runs.
  snapshotStore.receive(snapshot(1))
  let drawings = 0
  const { result } = renderHook(() => {
    drawings++
    return useSnapshot((current) => current.build)
  })
  // The `build` of revision 2 is another object with the same version, so the merge keeps the held
  // one and the selector's result doesn't change.
  act(() => snapshotStore.receive(snapshot(2)))
  expect(drawings).toBe(1)
  // With a new version the new `build` is taken, and the view draws a second time.
  act(() => snapshotStore.receive(snapshot(3, { build: 2 }, { build: { ...build, appVersion: '2' } })))
  expect([drawings, result.current.appVersion]).toEqual([2, '2'])
})

test('the remote API is one call of the bridge', async () => {
  // A missing bridge shows as a rejected promise, not as an exception at the call.
  await expect(api.follows.unfollowTeam('fb:tm:42')).rejects.toThrow("Tallyfin's bridge is not here.")
  // The first call is answered with true, and the second, made through `send` below, is refused.
  const call = vi.fn().mockResolvedValueOnce(true).mockRejectedValueOnce(new Error('Tallyfin refused an id.'))
  vi.stubGlobal('tallyfin', { call })
  await expect(api.follows.unfollowTeam('fb:tm:42')).resolves.toBe(true)
  expect(call).toHaveBeenCalledWith('follows.unfollowTeam', ['fb:tm:42'])

  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Nothing is awaited here: `send` takes the rejection itself and turns it into a warning, which
  // comes a little later.
  send(api.follows.unfollowTeam(''))
  await expect.poll(() => warning).toHaveBeenCalledWith('[tallyfin] Tallyfin refused an id.')
})
