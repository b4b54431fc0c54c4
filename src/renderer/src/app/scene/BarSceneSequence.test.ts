/*
 * Drives BarSceneSequence with messages, paints and clock steps let through by hand, and checks
 * the exact order of what comes out. The fake dependencies write views and answers into one list,
 * which told() hands over and empties, so an expectation covers just what happened since the last
 * one. A paint wait stays open until paint() is called, which lets a test stop between a view
 * being handed out and the step that depends on its being on the screen.
 */
import { describe, expect, test } from 'vitest'
import { BarScene, type BarSceneMessage } from '../../../../shared/BarScene'
import { HandClock, settled } from '../../../../testing/HandClock'
import { moment } from '../../../../testing/moment'
import { presentation } from '../../../../testing/presentation'
import { BarSceneSequence } from './BarSceneSequence'

const place = {
  corner: 'bottomRight',
  size: { width: 480, height: 144 },
  rest: { width: 300, height: 56 },
} as const

/**
 * The extra fields are spread last, so they win over the common place: a different corner there
 * makes the sequence see another place and start from the row.
 */
function play(cycle: number, id = 'goal', more: object = {}): BarSceneMessage {
  const wire = BarScene.wire(presentation(moment('goal', { id })))
  return { kind: 'play', cycle, scene: { ...place, presentation: wire, ...more } }
}

const end = (cycle: number, immediate = false): BarSceneMessage => ({ kind: 'end', cycle, immediate })

/** A page whose paints are let through by hand. What it shows and answers is written down in order. */
function openPage(closeMs = 200) {
  // It starts at 1000 ms but is advanced in seconds, so advance(0.1) leads to 1100. That is also
  // why the delay below is divided by 1000.
  const clock = new HandClock(1000)
  const story: string[] = []
  const waits: (() => void)[] = []
  const sequence = new BarSceneSequence({
    // An answer that nobody takes is nobody's business.
    closed: async (cycle) => Promise.reject(story.push(`closed ${cycle}`)),
    // The push runs before the rejection, so the call is noted and the sequence must still swallow
    // the failure.
    started: async (cycle, id) => Promise.reject(story.push(`started ${cycle} ${id}`)),
    painted: () => new Promise((resolve) => waits.push(resolve)),
    now: clock.now,
    closeMs: () => closeMs,
    after: (ms, run) => clock.schedule(ms / 1000, run),
    onChange: (view) => story.push(view ? `${view.phase} ${view.startedAtMs ?? '-'}` : 'nothing'),
  })
  return {
    clock,
    sequence,
    async paint() {
      // The list is emptied before anything resolves, so a wait that begins in answer to this
      // paint needs another one.
      for (const resolve of waits.splice(0)) resolve()
      await settled()
    },
    /** What has happened since it was last asked. */
    told: () => story.splice(0),
  }
}

/**
 * Leaves cycle 1 open since 1000 with an empty story, so the tests that use it list only what they
 * cause themselves.
 */
async function openScene(closeMs?: number) {
  const page = openPage(closeMs)
  page.sequence.receive(play(1))
  await page.paint()
  page.told()
  return page
}

test('a scene opens from the painted row, closes back into it and is answered once the page is empty', async () => {
  const { clock, sequence, paint, told } = openPage()
  sequence.receive(play(1))
  expect(told()).toEqual(['rest -'])
  await paint()
  expect(told()).toEqual(['open 1000', 'started 1 goal'])

  clock.advance(3)
  sequence.receive(end(1))
  // A second end is ignored once the shape is closing, so it adds no view below.
  sequence.receive(end(1))
  expect(told()).toEqual(['closing 1000'])
  sequence.closeTransitionEnded()
  expect(told()).toEqual(['rest -'])
  await paint()
  expect(told()).toEqual(['nothing'])
  // Emptying the page and answering take a paint each, as the main process may hear of the close
  // only when the empty page is on the screen.
  await paint()
  expect(told()).toEqual(['closed 1'])
  // The transition's end cancelled the timer that stood by for it.
  expect(clock.due).toEqual([])
})

describe('a scene that is', () => {
  test('replaced before it opened never started', async () => {
    const { sequence, paint, told } = openPage()
    sequence.receive(play(1))
    // The cycle and place are the same, so the resting row just takes the new presentation. The
    // first play's wait goes on and opens whatever is current, which is why one paint is enough.
    sequence.receive(play(1, 'second'))
    await paint()
    expect(told()).toEqual(['rest -', 'rest -', 'open 1000', 'started 1 second'])
  })

  test('replaced while it plays makes way at once; the same one goes on', async () => {
    const { clock, sequence, told } = await openScene()
    clock.advance(1)
    // The same entry id keeps the start time of 1000. Another id, below, starts anew at the
    // clock's 2000.
    sequence.receive(play(1))
    expect(told()).toEqual(['open 1000'])
    sequence.receive(play(1, 'second'))
    expect(told()).toEqual(['open 2000', 'started 1 second'])
  })

  test('followed by another while it closes opens again without a new row', async () => {
    const { clock, sequence, told } = await openScene()
    sequence.receive(end(1))
    clock.advance(0.1)
    sequence.receive(play(2, 'second'))
    // Neither this late transition end nor the second that follows may touch the new scene:
    // opening it dropped the pending close and its timer.
    sequence.closeTransitionEnded()
    clock.advance(1)
    expect(told()).toEqual(['closing 1000', 'open 1100', 'started 2 second'])
  })

  test('played at another place starts there from the row', async () => {
    const { sequence, paint, told } = await openScene()
    sequence.receive(play(2, 'second', { corner: 'topLeft' }))
    await paint()
    expect(told()).toEqual(['rest -', 'open 1000', 'started 2 second'])
  })

  test('ended before it opened is only cleared', async () => {
    const { sequence, paint, told } = openPage()
    sequence.receive(play(1))
    sequence.receive(end(1))
    // This paint settles two waits. The one for opening is void since the end raised the step, so
    // only the answer comes through.
    await paint()
    expect(told()).toEqual(['rest -', 'nothing', 'closed 1'])
  })

  test('to go at once does, also while it closes', async () => {
    const { clock, sequence, paint, told } = await openScene()
    sequence.receive(end(1))
    // An ordinary end would be ignored here, but an immediate one overrides the running close and
    // cancels its timer.
    sequence.receive(end(1, true))
    clock.advance(1)
    await paint()
    expect(told()).toEqual(['closing 1000', 'nothing', 'closed 1'])
  })

  test('refreshed keeps its time, unless it closes or is another', async () => {
    const { sequence, told } = await openScene()
    const refresh = (cycle: number) => ({ ...play(cycle), kind: 'refresh' }) as BarSceneMessage
    sequence.receive(refresh(1))
    // Another cycle's refresh is dropped, and so is the one for the own cycle below, since the
    // shape is closing by then.
    sequence.receive(refresh(2))
    sequence.receive(end(1))
    sequence.receive(refresh(1))
    expect(told()).toEqual(['open 1000', 'closing 1000'])
  })
})

test('the close is over in time when no transition tells of it, and at once where nothing moves', async () => {
  const moving = await openScene()
  moving.sequence.receive(end(1))
  // The timer is set to the 200 ms of the close plus 100 ms of slack, so nothing happens at 299 ms
  // and the row is back at 300 ms.
  moving.clock.advance(0.299)
  expect(moving.told()).toEqual(['closing 1000'])
  moving.clock.advance(0.001)
  expect(moving.told()).toEqual(['rest -'])

  const still = await openScene(0)
  still.sequence.receive(end(1))
  expect(still.told()).toEqual(['rest -'])
})

test('an end is answered where nothing is drawn, and ignored where another scene is', async () => {
  const { sequence, paint, told } = openPage()
  sequence.receive(end(7))
  await paint()
  expect(told()).toEqual(['closed 7'])
  sequence.receive(play(8))
  // Even an immediate end must name the cycle that is drawn. Cycle 7 is not 8, so the scene opens
  // undisturbed.
  sequence.receive(end(7, true))
  await paint()
  expect(told()).toEqual(['rest -', 'open 1000', 'started 8 goal'])
})

test('a page that has gone answers nothing', async () => {
  const { sequence, clock, paint, told } = await openScene()
  sequence.receive(end(1))
  // Raises the step and cancels the timer, so neither the resting row nor an answer follows.
  sequence.dispose()
  clock.advance(1)
  await paint()
  expect(told()).toEqual(['closing 1000'])
})
