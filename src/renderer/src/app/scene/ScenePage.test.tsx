// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { BarScene, type BarSceneMessage } from '../../../../shared/BarScene'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { appSnapshot } from '../../../../testing/snapshot'
import { SceneHandClock } from '../../scenes/testing/SceneHandClock'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { picturesReady } from './picturesReady'
import { ScenePage } from './ScenePage'

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

test('a scene is shown once it is painted, and the page is still before and after it', async () => {
  snapshotStore.receive(appSnapshot())
  let tell: (message: BarSceneMessage) => void = () => {}
  const call = vi.fn(async () => undefined)
  vi.stubGlobal('tallyfin', {
    call,
    onBarScene(listener: typeof tell) {
      tell = listener
      return () => {}
    },
  })
  const clock = new SceneHandClock()
  const page = render(<ScenePage />)
  expect(call.mock.calls).toEqual([['bar.sceneReady', [0]]])
  expect([page.container.firstElementChild!.childElementCount, clock.waiting]).toEqual([0, 0])

  const wire = BarScene.wire(presentation(moment('goal')))
  const scene = {
    presentation: wire,
    corner: 'bottomRight',
    size: { width: 480, height: 144 },
    rest: { width: 300, height: 56 },
  } as const
  await act(async () => tell({ kind: 'play', cycle: 3, scene }))
  expect(page.queryByText('GOAL')).toBeNull()
  for (let frame = 0; frame < 2; frame++) await act(async () => clock.frame())
  expect(page.getByText('GOAL')).toBeTruthy()
  expect(call).toHaveBeenLastCalledWith('bar.sceneStarted', [3, wire.entry.id])

  await act(async () => tell({ kind: 'end', cycle: 3, immediate: true }))
  for (let frame = 0; frame < 2; frame++) await act(async () => clock.frame())
  expect(call).toHaveBeenLastCalledWith('bar.sceneClosed', [3])
  expect([page.container.firstElementChild!.childElementCount, clock.waiting]).toEqual([0, 0])
})

test('pictures are waited for, but not for long', async () => {
  const pictures = (...decode: (() => Promise<void>)[]) =>
    ({ querySelectorAll: () => decode.map((each) => ({ decode: each })) }) as unknown as ParentNode
  const late: (() => void)[] = []
  const after = (ms: number, run: () => void) => {
    expect(ms).toBe(700)
    late.push(run)
  }
  const isReady = (root: ParentNode) =>
    Promise.race([
      picturesReady(root, after).then(() => true),
      new Promise((resolve) => setTimeout(resolve, 20, false)),
    ])
  const broken = async () => Promise.reject(new Error('broken'))
  const never = () => new Promise<void>(() => {})
  expect(await isReady(pictures())).toBe(true)
  expect(await isReady(pictures(broken, async () => {}))).toBe(true)
  expect(await isReady(pictures(broken, never))).toBe(false)
  const waiting = picturesReady(pictures(never), after)
  late.at(-1)!()
  await waiting
})
