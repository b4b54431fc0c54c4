// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { BarScene, type BarSceneMessage } from '../../../../shared/BarScene'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { appSnapshot } from '../../../../testing/snapshot'
import { useSceneValue } from '../../scenes/kit/time/SceneTimeline'
import { sceneFor } from '../../scenes/sceneRegistry'
import { SceneHandClock } from '../../scenes/testing/SceneHandClock'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { picturesReady } from './picturesReady'
import { ScenePage } from './ScenePage'

// The stubbed bridge and the replaced scene view are shared by the whole module and would
// otherwise reach the next test.
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

/** The page in a window whose main process is played by the test. */
function openPage() {
  // The page reads the server's address from this shared store, so a snapshot has to be there
  // before it is rendered.
  snapshotStore.receive(appSnapshot())
  let listen: (message: BarSceneMessage) => void = () => {}
  const call = vi.fn(async () => undefined)
  vi.stubGlobal('tallyfin', {
    call,
    // Keeps the page's listener, through which tell() later plays the main process.
    onBarScene(listener: typeof listen) {
      listen = listener
      return () => {}
    },
  })
  const clock = new SceneHandClock()
  const page = render(<ScenePage />)
  return {
    page,
    call,
    clock,
    tell: (message: BarSceneMessage) => act(async () => listen(message)),
    async paint() {
      // PaintWait settles in the second of two nested animation frames, so one paint takes two
      // frames. Each has its own act so that React has finished its updates before the next.
      for (let frame = 0; frame < 2; frame++) await act(async () => clock.frame())
    },
  }
}

function placed(shown: ScenePresentation) {
  return {
    presentation: BarScene.wire(shown),
    corner: 'bottomRight',
    size: { width: 480, height: 144 },
    rest: { width: 300, height: 56 },
  } as const
}

test('a scene is shown once it is painted, and the page is still before and after it', async () => {
  const { page, call, clock, tell, paint } = openPage()
  // The page's address names no generation here, so it reports 0.
  expect(call.mock.calls).toEqual([['bar.sceneReady', [0]]])
  // The first element is the page's own root, which has no child without a view. No callback may
  // wait for a frame either, or the empty window would keep working.
  expect([page.container.firstElementChild!.childElementCount, clock.waiting]).toEqual([0, 0])

  const scene = placed(presentation(moment('goal')))
  await tell({ kind: 'play', cycle: 3, scene })
  // Only the row is drawn at rest. The scene is mounted once it has a start time, which it gets
  // after the paint.
  expect(page.queryByText('GOAL')).toBeNull()
  await paint()
  expect(page.getByText('GOAL')).toBeTruthy()
  expect(call).toHaveBeenLastCalledWith('bar.sceneStarted', [3, scene.presentation.entry.id])

  await tell({ kind: 'end', cycle: 3, immediate: true })
  await paint()
  expect(call).toHaveBeenLastCalledWith('bar.sceneClosed', [3])
  expect([page.container.firstElementChild!.childElementCount, clock.waiting]).toEqual([0, 0])
})

/** Goes well for a moment. */
function FailingScene({ presentation: { startedAt } }: { presentation: ScenePresentation }) {
  const second = useSceneValue((date) => {
    // It draws well at first and throws once the time is more than 50 past the start, so the
    // failure comes in the middle of playing.
    if (date > startedAt + 50) throw new Error('The ball is gone.')
    return 0
  })
  return <p data-stage="goal">{second}</p>
}

test('in place of a scene that fails the neutral one plays, and the next scene is its own', async () => {
  const warned = vi.spyOn(console, 'warn').mockReturnValue()
  // React reports errors caught by a boundary on console.error too, which would only clutter the
  // output.
  vi.spyOn(console, 'error').mockReturnValue()
  const goal = presentation(moment('goal'))
  vi.spyOn(sceneFor(goal) as { View: typeof FailingScene }, 'View').mockImplementation(FailingScene)
  const { page, clock, tell, paint } = openPage()
  // Tells the scenes apart: the failing one carries the mark, the neutral one does not.
  const stages = () => page.container.querySelectorAll('[data-stage]').length

  await tell({ kind: 'play', cycle: 1, scene: placed(goal) })
  await paint()
  expect(stages()).toBe(1)
  clock.frame(100)
  // No stage but one GOAL means that the neutral scene has taken over.
  expect([stages(), page.queryAllByText('GOAL').length]).toEqual([0, 1])
  expect(warned.mock.calls).toEqual([['[tallyfin] The scene could not be drawn: The ball is gone.']])

  // The cycle and place are unchanged, so this replaces the scene at once without a paint. Its
  // other entry id gives it fresh boundaries, and the earlier failure is forgotten.
  await tell({ kind: 'play', cycle: 1, scene: placed(presentation(moment('kickoff'))) })
  expect([stages(), page.queryAllByText('KICK-OFF').length]).toEqual([1, 1])
})

test('pictures are waited for, but not for long', async () => {
  // Stands in for an element with images, of which picturesReady uses only decode().
  const pictures = (...decode: (() => Promise<void>)[]) =>
    ({ querySelectorAll: () => decode.map((each) => ({ decode: each })) }) as unknown as ParentNode
  const late: (() => void)[] = []
  // Collects the time limit's callback instead of starting a timer, so the test decides when
  // patience runs out.
  const after = (ms: number, run: () => void) => {
    expect(ms).toBe(700)
    late.push(run)
  }
  // Gives false if the pictures have not settled within 20 ms, so a wait that never ends can be
  // checked too.
  const isReady = (root: ParentNode) =>
    Promise.race([
      picturesReady(root, after).then(() => true),
      new Promise((resolve) => setTimeout(resolve, 20, false)),
    ])
  const broken = async () => Promise.reject(new Error('broken'))
  const never = () => new Promise<void>(() => {})
  expect(await isReady(pictures())).toBe(true)
  // A picture that can't be decoded counts as done, since it will never be painted.
  expect(await isReady(pictures(broken, async () => {}))).toBe(true)
  expect(await isReady(pictures(broken, never))).toBe(false)
  const waiting = picturesReady(pictures(never), after)
  // The call above has already set its limit before its first await, so the last callback is its
  // own. Running it ends the wait although the picture never decodes.
  late.at(-1)!()
  await waiting
})
