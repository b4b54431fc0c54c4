import { afterEach, expect, test, vi } from 'vitest'
import { Emitter } from '../../../../core/base/Emitter'
import { SnapshotPublisher } from '../../../../main/SnapshotPublisher'
import type { AppSnapshot, SnapshotChange, SnapshotSections } from '../../../../shared/AppSnapshot'
import { match } from '../../../../testing/match'
import { snapshotSections } from '../../../../testing/snapshot'
import { SnapshotStore } from './SnapshotStore'

afterEach(() => vi.unstubAllGlobals())

/** The same numbers in every run. */
function numbersFrom(seed: number) {
  let last = seed
  return (below: number) => {
    last = (Math.imul(last, 1_664_525) + 1_013_904_223) >>> 0
    return Math.floor((last / 2 ** 32) * below)
  }
}

test('a page holds what the main process does, whatever is lost or late on the way', async () => {
  for (let seed = 1; seed <= 10; seed++) await run(seed)
})

async function run(seed: number) {
  const random = numbersFrom(seed)
  const changes = new Emitter()
  let sections: SnapshotSections = snapshotSections()
  /** What the snapshot of each revision was built from. */
  const built = [sections]
  let now = 0
  let finishRun = () => {}
  let listener: ((change: SnapshotChange) => void) | undefined
  /** What is on its way to the page: answers may be overtaken. */
  const answers: (() => void)[] = []
  let losesNext = false
  const publisher = new SnapshotPublisher(
    {
      sections: () => {
        built.push(sections)
        return sections
      },
      onChange: (run) => changes.on(run),
      send: (change) => {
        if (!losesNext) listener?.(structuredClone(change))
      },
    },
    {
      now: () => now,
      setTimer: () => undefined,
      clearTimer: () => {},
      immediate: (run) => {
        finishRun = run
      },
    },
  )
  vi.stubGlobal('tallyfin', {
    onSnapshot: (run: typeof listener) => {
      listener = run
    },
    snapshot: () => {
      const answer = structuredClone(publisher.current())
      return new Promise<AppSnapshot>((resolve) => answers.push(() => resolve(answer)))
    },
  })

  const event = () => match('football', 'live', { id: `m${random(5)}`, score: { home: random(3), away: 0 } })
  const pool = Array.from({ length: 12 }, event)
  const some = () => Array.from({ length: random(5) }, () => pool[random(pool.length)]!)
  const byId = () => Object.fromEntries(some().map((row) => [row.id, row]))
  const change = () => {
    const state = [
      { liveEvents: some() },
      { knownEvents: byId() },
      { momentEvents: { a: some() } },
      { artworkKinds: random(2) ? [] : ['crest'] },
      { notice: random(2) ? undefined : { id: `n${random(3)}`, text: 'Hello' } },
      { lastError: random(2) ? undefined : 'Late' },
    ][random(6)]
    sections = { ...sections, state: { ...sections.state, ...(state as object) } }
    if (random(3) === 0) sections = { ...sections, alertsPausedUntil: random(2) ? undefined : random(9) }
  }
  const broadcast = (isLost: boolean) => {
    now += 1000
    losesNext = isLost
    changes.emit()
    finishRun()
  }
  const settle = async () => {
    for (let i = 0; i < 6; i++) {
      for (const answer of answers.splice(0)) answer()
      await new Promise((resolve) => setImmediate(resolve))
    }
  }

  const store = new SnapshotStore()
  const start = random(20)
  for (let step = 0; step < 150; step++) {
    if (step === start) store.start()
    change()
    if (random(4) === 0) publisher.current()
    if (random(2) === 0) broadcast(random(5) === 0)
    if (random(3) === 0) answers.shift()?.()
    if (random(3) === 0) await Promise.resolve()
    const catchesUp = step >= start && step % 10 === 0
    if (catchesUp) {
      sections = { ...sections, appWindowShown: !sections.appWindowShown }
      broadcast(false)
      await settle()
    }
    if (!store.current) continue
    const { revision, versions, ...held } = store.current
    expect(held, `seed ${seed}, step ${step}`).toEqual(catchesUp ? sections : built[revision])
  }
  publisher.stop()
}
