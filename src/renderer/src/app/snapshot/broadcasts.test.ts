/*
 * Runs a `SnapshotPublisher` against a `SnapshotStore` over a faked bridge that drops, delays and
 * reorders messages. Broadcasts go from `send` to `listener`, answers wait in `answers` until the
 * loop lets one through, and `built` keeps the sections behind each revision. Wherever the page
 * holds a snapshot after a step, it must equal what its own revision was built from or, at every
 * tenth step once delivery has caught up, the latest sections.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { Emitter } from '../../../../core/base/Emitter'
import { SnapshotPublisher } from '../../../../main/SnapshotPublisher'
import type { AppSnapshot, SnapshotChange, SnapshotSections } from '../../../../shared/AppSnapshot'
import { type DetailsNeeded, detailKeys, type Sent, sent } from '../../../../shared/sentSnapshot'
import { match } from '../../../../testing/match'
import { snapshotSections } from '../../../../testing/snapshot'
import { SnapshotStore } from './SnapshotStore'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** The same numbers in every run. */
function numbersFrom(seed: number) {
  let last = seed
  return (below: number) => {
    // `Math.imul` and `>>> 0` keep the number within 32 unsigned bits, so results run from 0 to
    // `below - 1`. Seed 1 first gives 1,015,568,748, about 0.236 of 2 ** 32, so `random(5)` would
    // be 1.
    last = (Math.imul(last, 1_664_525) + 1_013_904_223) >>> 0
    return Math.floor((last / 2 ** 32) * below)
  }
}

test('a page holds what the main process does, whatever is lost or late on the way', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Seeds 4, 8, 12, 16 and 20 never ask for details; the other fifteen do so partway.
  for (let seed = 1; seed <= 20; seed++) await run(seed, seed % 4 === 0 ? 'never' : 'later')
})

async function run(seed: number, details: DetailsNeeded) {
  const random = numbersFrom(seed)
  const changes = new Emitter()
  let sections: SnapshotSections = snapshotSections()
  const many = Array.from({ length: SnapshotPublisher.fewDetails + 5 }, (_, index) => `fb:tm:${index}`)
  /** What the snapshot of each revision was built from. */
  const built = [sections]
  let now = 0
  let finishRun = () => {}
  let listener: ((change: Sent<SnapshotChange>) => void) | undefined
  /** What is on its way to the page: answers may be overtaken, or never come. */
  const answers: ((isLost: boolean) => void)[] = []
  /** What becomes of the next broadcast. A late one is overtaken. */
  let next: 'comes' | 'late' | 'lost' = 'comes'
  const late: (() => void)[] = []
  const publisher = new SnapshotPublisher(
    {
      sections: () => {
        // The index in `built` has to match the revision, so this counts on one call for each new
        // revision.
        built.push(sections)
        return sections
      },
      onChange: (run) => changes.on(run),
      send: (change) => {
        const message = structuredClone(sent(change))
        const arrive = () => listener?.(message)
        // A late message waits, past lost ones too, until a later broadcast comes through, and is
        // handed over after it.
        if (next === 'late') late.push(arrive)
        if (next !== 'comes') return
        arrive()
        for (const overtaken of late.splice(0)) overtaken()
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
    snapshot: (needed: DetailsNeeded) => {
      // The answer is made when it is asked for, not when it is delivered, so newer broadcasts may
      // reach the page first.
      const answer = structuredClone(sent(publisher.answer(needed)))
      return new Promise<Sent<AppSnapshot>>((resolve, reject) =>
        answers.push((isLost) => (isLost ? reject(new Error('Lost')) : resolve(answer))),
      )
    },
  })

  const event = () => match('football', 'live', { id: `m${random(5)}`, score: { home: random(3), away: 0 } })
  // Twelve rows share five ids, so one id can turn up with different scores, and a list can hold
  // it twice.
  const pool = Array.from({ length: 12 }, event)
  const some = () => Array.from({ length: random(5) }, () => pool[random(pool.length)]!)
  const byId = () => Object.fromEntries(some().map((row) => [row.id, row]))
  const pages = () =>
    Object.fromEntries(many.filter(() => random(20)).map((id) => [id, pool[random(pool.length)]!]))
  const change = () => {
    const state = [
      { teamDetails: pages() },
      { teamDetails: { ...sections.state.teamDetails, [many[random(many.length)]!]: event() } },
      { liveEvents: some() },
      { knownEvents: byId() },
      { momentEvents: { a: some() } },
      { artworkKinds: random(2) ? [] : ['crest'] },
      { notice: random(2) ? undefined : { id: `n${random(3)}`, text: 'Hello' } },
      { lastError: random(2) ? undefined : 'Late' },
    ][random(8)]
    sections = { ...sections, state: { ...sections.state, ...(state as object) } }
    if (random(3) === 0) sections = { ...sections, alertsPausedUntil: random(2) ? undefined : random(9) }
  }
  const broadcast = (becomes: typeof next) => {
    now += 1000
    next = becomes
    changes.emit()
    finishRun()
  }
  const settle = async () => {
    // An answer may lead the store to ask again, so one round of answers isn't enough.
    for (let i = 0; i < 6; i++) {
      for (const answer of answers.splice(0)) answer(false)
      await new Promise((resolve) => setImmediate(resolve))
    }
  }

  const store = new SnapshotStore()
  const start = random(20)
  // Details are asked for by step 78 at the latest, well within the 150; infinity is a step that
  // never comes.
  const drawn = details === 'never' ? Number.POSITIVE_INFINITY : start + random(60)
  let mustBeWhole = false
  for (let step = 0; step < 150; step++) {
    if (step === start) store.start(details)
    if (step === drawn) void store.askForDetails()
    change()
    if (random(4) === 0) publisher.current()
    // Of the eight numbers drawn, 0 is late, 1 is lost and the other six come through.
    if (random(2) === 0) broadcast((['late', 'lost'] as const)[random(8)] ?? 'comes')
    if (random(3) === 0) answers.shift()?.(random(5) === 0)
    if (random(3) === 0) await Promise.resolve()
    const catchesUp = step >= start && step % 10 === 0
    if (catchesUp) {
      // After a lost answer the page waits for the next change.
      await new Promise((resolve) => setImmediate(resolve))
      // Flipping a section makes sure that this broadcast has a change to carry.
      sections = { ...sections, appWindowShown: !sections.appWindowShown }
      broadcast('comes')
      await settle()
    }
    if (!store.current) continue
    const { revision, versions, ...held } = store.current
    const all = catchesUp ? sections : built[revision]!
    const isWhole = held.state.teamDetails !== undefined
    // Details may come early with an answer, must be there by the first catch-up from `drawn` on,
    // and may not vanish again.
    mustBeWhole ||= isWhole || (catchesUp && step >= drawn)
    expect(isWhole, `seed ${seed}, step ${step}`).toBe(mustBeWhole && details !== 'never')
    const state = isWhole ? all.state : without(detailKeys, all.state)
    // `toEqual` passes over keys set to undefined, so a cleared notice matches one that was left
    // out.
    expect(held, `seed ${seed}, step ${step}`).toEqual({ ...all, state })
  }
  publisher.stop()
}

function without(keys: readonly string[], record: object) {
  return Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key)))
}
