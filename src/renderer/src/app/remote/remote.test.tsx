// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { initialData } from '../../../../core/snapshot/AppStateData'
import { MINUTE, SECOND } from '../../../../core/time/iso'
import type { RemotePage } from '../../../../core/ui/remote/RemotePage'
import type { SnapshotSections } from '../../../../shared/AppSnapshot'
import { kickOff, match } from '../../../../testing/match'
import { appSnapshot } from '../../../../testing/snapshot'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { RemoteContent } from './RemoteContent'
import { useRemote } from './useRemote'

/**
 * One call of a page's load, left open until the test settles it.
 */
interface Read {
  /**
   * Fills in no sources and fresh data unless the test says otherwise, and waits inside act until
   * the page has drawn the result.
   */
  answer: (page: Partial<RemotePage<string>>) => Promise<void>
  refuse: (message: string) => Promise<void>
}

/**
 * In the order in which they were asked for, so an index names one question even when answers come
 * in another order.
 */
let reads: Read[]
/**
 * Goes on counting from test to test, since they all share one snapshotStore.
 */
let revision = 0

beforeEach(() => {
  vi.useFakeTimers({ now: kickOff })
  reads = []
  // Without arguments this restores a shown window, online and without an error, whatever the test
  // before left in the store.
  receive()
})
// Pages are unmounted while the timers are still faked, so that their intervals are cleared by the
// same fake clock that set them.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

function receive(state: Partial<typeof initialData> = {}, appWindowShown = true) {
  revision += 1
  const sections: Partial<SnapshotSections> = { state: { ...initialData, ...state }, appWindowShown }
  // All three are stamped with the new revision on each call, whether or not their values differ.
  const changed = ['state.isOffline', 'state.lastError', 'appWindowShown']
  const versions = Object.fromEntries(changed.map((name) => [name, revision]))
  act(() => snapshotStore.receive(appSnapshot(sections, revision, versions)))
}

interface PageProps {
  season: string
  seed?: string
  covered?: boolean
}

/** A page whose words tell which match it lists. */
function Page({ season, seed, covered = false }: PageProps) {
  // The value decides how soon the page is read again: 'Table' lists no match and waits five
  // minutes, any other text lists a live one and waits one.
  const matchesOf = (value: string) => (value === 'Table' ? [] : [match('football', 'live')])
  // The body of a promise runs at once, so reads grows in the moment the page asks, before any
  // answer.
  const load = () =>
    new Promise<RemotePage<string>>((resolve, reject) => {
      reads.push({
        answer: (page) => act(async () => resolve({ sources: [], isStale: false, ...page })),
        refuse: (message) => act(async () => reject(new Error(message))),
      })
    })
  const remote = useRemote({ load, key: season, seed, covered, matchesOf })
  return <RemoteContent remote={remote}>{(value) => <p>{value}</p>}</RemoteContent>
}

const shown = () => document.body.textContent

test('a page waits, fails and loads in words', async () => {
  const { unmount } = render(<Page season="1" />)
  expect(shown()).toBe('Loading')
  await reads[0]!.refuse('Tallyfin refused a team it does not know.')
  // The title and the description are separate elements, and textContent puts nothing between
  // them.
  expect(shown()).toBe("Couldn't loadTallyfin refused a team it does not know.")
  unmount()

  render(<Page season="1" />)
  await reads[1]!.answer({ value: 'Table', isStale: true, updatedAt: kickOff - MINUTE })
  expect(shown()).toBe('Updated 1 min agoTable')
  // The age in the text moves on by itself. A 'Table' isn't due for another read yet, which the
  // count below confirms.
  act(() => void vi.advanceTimersByTime(MINUTE + SECOND))
  expect(shown()).toBe('Updated 2 min agoTable')
  expect(reads).toHaveLength(2)
})

test('what the window holds shows until the answer, and under its failure until the next minute', async () => {
  render(<Page season="1" seed="Table" />)
  // The seed is drawn while the first read is still under way, and only the wrapper around it says
  // so.
  expect(screen.getByText('Table').parentElement?.getAttribute('aria-busy')).toBe('true')
  await reads[0]!.answer({ error: 'Server error 500' })
  expect(shown()).toBe('Server error 500Table')
  // A failed read is tried again after one minute, even though the 'Table' on screen would
  // otherwise wait five.
  await pass(MINUTE)
  await reads[1]!.answer({ value: 'Table' })
  expect(shown()).toBe('Table')
})

test('a page says its own failure, but not what the window’s banner says', async () => {
  render(<Page season="1" seed="Table" />)
  await reads[0]!.answer({ error: 'Server error 404' })
  receive({ lastError: 'Server error 500' })
  expect(shown()).toBe('Server error 404Table')
  // Now the banner has the very same words, so the page drops its own.
  receive({ lastError: 'Server error 404' })
  expect(shown()).toBe('Table')
})

test('only the answer to the latest question counts', async () => {
  const { rerender } = render(<Page season="1" />)
  await reads[0]!.answer({ value: 'First season' })
  // Two changes of season ask two questions, while the first season's value stays on screen.
  rerender(<Page season="2" />)
  rerender(<Page season="3" />)
  expect(shown()).toBe('First season')
  await reads[2]!.answer({ value: 'Third season' })
  // The second season's answer arrives last and is ignored, because the change of key had already
  // ended its effect.
  await reads[1]!.answer({ value: 'Second season' })
  expect(shown()).toBe('Third season')
})

/**
 * The async form lets promises settle between timers, which a read started by a timer needs.
 */
const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time))

test('an open page reads again each minute while it lists a match in play or has nothing to show, else every five', async () => {
  render(<Page season="1" />)
  await reads[0]!.answer({ error: 'Server error 500' })
  await pass(MINUTE)
  expect([reads.length, shown()]).toEqual([2, "Couldn't loadServer error 500"])
  await reads[1]!.answer({ value: '0–1' })
  await pass(MINUTE)
  await reads[2]!.answer({ value: 'Table' })
  // One second short of five minutes there must be no new read; the next second brings it.
  await pass(5 * MINUTE - SECOND)
  expect(reads).toHaveLength(3)
  await pass(SECOND)
  expect(reads).toHaveLength(4)
  // After a night's sleep, at the next look.
  vi.setSystemTime(kickOff + 600 * MINUTE)
  // Only the date has jumped, so the page notices at its next tick, by comparing the time with
  // that of its last read. The fourth read is still unanswered and doesn't hold this one back.
  await pass(MINUTE)
  expect(reads).toHaveLength(5)
})

test('what keeps a page fresh shows no sign of itself, and no failure', async () => {
  const { container, rerender } = render(<Page season="1" />)
  await reads[0]!.answer({ value: '0–1' })
  // The whole markup is compared, so a changed aria-busy would be noticed as well as changed
  // words.
  const before = container.innerHTML
  await pass(MINUTE)
  expect(container.innerHTML).toBe(before)
  await reads[1]!.answer({ error: 'Server error 500' })
  await pass(MINUTE)
  // A read that is refused outright, and not answered with an error, must leave the page as it was
  // too.
  await reads[2]!.refuse('Tallyfin refused a team it does not know.')
  expect(container.innerHTML).toBe(before)

  // An answer about what the page no longer shows comes too late.
  await pass(MINUTE)
  // The fourth read was begun by the timer for season 1 and is still open; the new key starts the
  // fifth. A change of key doesn't restart the refreshing effect, so it is the comparison of keys
  // after the answer that drops the late one.
  rerender(<Page season="2" />)
  await reads[4]!.answer({ value: 'Table' })
  await reads[3]!.answer({ value: '1–1' })
  expect(shown()).toBe('Table')
})

test('a page is read again as soon as it can be seen or the service is back, and never unseen', async () => {
  const { rerender } = render(<Page season="1" />)
  await reads[0]!.answer({ value: '0–1' })
  // Each pair first stops the refreshing and then allows it again: another page on top, a hidden
  // window, and a service that can't be reached.
  const waits = [
    [() => rerender(<Page season="1" covered />), () => rerender(<Page season="1" />)],
    [() => receive({}, false), receive],
    [() => receive({ isOffline: true }), receive],
  ]
  for (const [begin, end] of waits) {
    const before = reads.length
    begin!()
    // Longer than either interval, so a timer still running would show up as an extra read.
    await pass(10 * MINUTE)
    expect(reads).toHaveLength(before)
    end!()
    // Counted before any time passes: the read starts with the change itself and not with the next
    // tick.
    expect(reads).toHaveLength(before + 1)
    // The count makes each round's value new, '1–1' and then '2–1', so an old one can't pass for
    // it.
    await reads.at(-1)!.answer({ value: `${before}–1` })
    expect(shown()).toBe(`${before}–1`)
  }

  receive({ lastError: 'Server error 500' })
  // Counted after the error has arrived, because its arrival restarts the effect and reads as
  // well. Only the read that follows its end is meant here.
  const failing = reads.length
  receive()
  expect(reads).toHaveLength(failing + 1)
})
