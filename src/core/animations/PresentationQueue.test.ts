/*
 * Drives `PresentationQueue` through `enqueue`, `next` and its overload state, and checks which
 * scenes wait, which one comes out and whether it is cut short. Small builders turn a kind and a
 * few fields into the moment and reasons that `enqueue` takes. The order tests then drain the
 * queue and compare ids. Each test makes its own queue, because the rotation of matches and the
 * overload summary live in the instance.
 */
import { expect, it, test } from 'vitest'
import { kickOff } from '../../testing/match'
import { moment } from '../../testing/moment'
import type { AnimationReason } from '../moments/AnimationEligibility'
import type { MomentKind } from '../moments/MomentKind'
import type { SportsMoment } from '../moments/SportsMoment'
import { PresentationQueue } from './PresentationQueue'

/**
 * With no reasons given, the set falls back to `matchFollow`, since an entry with an empty set
 * would never join the queue.
 */
const accepted = (kind: MomentKind, fields: Partial<SportsMoment> = {}, ...reasons: AnimationReason[]) => ({
  moment: moment(kind, fields),
  reasons: new Set(reasons.length > 0 ? reasons : ['matchFollow' as const]),
})
/** A moment of a match "a", "b", ... */
const of = (eventId: string, kind: MomentKind, fields: Partial<SportsMoment> = {}) =>
  accepted(kind, { eventId, id: `${eventId} ${kind}`, ...fields })
/**
 * The empty set keeps this moment out of the queue; it can only take back others, if it is a
 * correction or a detail.
 */
const unwanted = (kind: MomentKind, fields: Partial<SportsMoment>) => ({
  moment: moment(kind, fields),
  reasons: new Set<AnimationReason>(),
})

/**
 * No scene plays here, so nothing can become an interrupt, and every kind counts as enabled.
 */
const enqueue = (queue: PresentationQueue, ...moments: ReturnType<typeof accepted>[]) =>
  queue.enqueue(moments, [], () => true, kickOff)
const ids = (entries: readonly { id: string }[]) => entries.map(({ id }) => id)

/** Everything that waits, in the order in which it would play. */
function order(queue: PresentationQueue): string[] {
  // Each call removes an entry and records its match as served, so this empties the queue. Zero
  // durations never make a crowd.
  const next = queue.next(undefined, () => 0)
  return next ? [next.entry.id, ...order(queue)] : []
}

test('what matters more goes first, but each match is told in order', () => {
  const queue = new PresentationQueue()
  enqueue(
    queue,
    of('a', 'kickoff'),
    of('a', 'full_time'),
    of('b', 'goal'),
    of('c', 'half_time'),
    of('c', 'correction'),
    of('d', 'correction'),
  )
  // "c correction" would outrank everything, yet waits behind its own match's half-time. "a
  // full_time" beats "c half_time" although "a" was just served: priority is compared before
  // turns.
  expect(order(queue)).toEqual([
    'd correction',
    'b goal',
    'a kickoff',
    'a full_time',
    'c half_time',
    'c correction',
  ])
})

test('matches take turns; of two that waited as long, the older moment goes first', () => {
  const queue = new PresentationQueue()
  enqueue(queue, of('a', 'kickoff'), of('a', 'half_time'), of('b', 'kickoff'), of('b', 'half_time'))
  enqueue(queue, of('c', 'kickoff', { observedAt: kickOff - 1 }))
  // None was served at first, so the earlier `observedAt` puts "c" ahead. Later "a" was served
  // second and "b" third, so "a" gets the next turn.
  expect(order(queue)).toEqual(['c kickoff', 'a kickoff', 'b kickoff', 'a half_time', 'b half_time'])
})

test('after 256 other matches, a match counts as never served', () => {
  const queue = new PresentationQueue()
  // The `<=` serves 257 matches, one more than is remembered, which drops match "0". It then ranks
  // as 0 against 2 for match "1", and goes first despite arriving second.
  for (let match = 0; match <= PresentationQueue.servedCapacity; match++) {
    enqueue(queue, of(`${match}`, 'kickoff'))
    order(queue)
  }
  enqueue(queue, of('1', 'half_time'), of('0', 'half_time'))
  expect(order(queue)).toEqual(['0 half_time', '1 half_time'])
})

test.each([
  ['four of 1.5 s', 4, {}, undefined, 'full'],
  ['five of 1.5 s', 5, {}, undefined, 'compact'],
  ['five, nothing cut short', 5, { compactUnderLoad: false }, undefined, 'full'],
  ['five, one of the match under the pointer', 5, {}, 'm3', 'full'],
] as const)('a crowd cuts scenes short: %s', (_, count, config, held, mode) => {
  const queue = new PresentationQueue(config)
  enqueue(queue, ...Array.from({ length: count }, (_, i) => of(`m${i}`, 'kickoff')))
  // Four scenes make 6 s, which is not above the threshold of 6; five make 7.5 s. With "m3" held
  // only its own 1.5 s count.
  const next = queue.next(held, () => 1.5)
  expect(next).toMatchObject({ mode, entry: { eventId: held ?? 'm0' } })
})

test('a detail is short even alone, and nothing plays while another match is held', () => {
  const queue = new PresentationQueue({ compactUnderLoad: false })
  enqueue(queue, of('a', 'goal', { isDetailUpdate: true }))
  // The refused call leaves the goal in the queue, so the next line can still take it.
  expect(queue.next('b', () => 9)).toBeUndefined()
  expect(queue.next('a', () => 9)?.mode).toBe('compact')
})

test('far too many: the oldest routine scenes go, then important ones, never the rest', () => {
  const many = (count: number, kind: MomentKind) =>
    Array.from({ length: count }, (_, i) => of(`${kind} ${i % 30}`, kind, { id: `${kind} ${i}` }))
  const queue = new PresentationQueue()
  enqueue(queue, ...many(35, 'goal'), ...many(2, 'kickoff'))
  // 37 scenes at 0.8 s make 29.6 s, within the limit of 30; a 38th would make 30.4 s.
  expect([queue.pending.length, queue.overload]).toEqual([37, undefined])

  enqueue(queue, ...many(3, 'full_time'))
  expect(queue.pending).toHaveLength(37)
  const { overload } = queue
  // Three of 40 must go: both kickoffs as routine, then the first goal as important. On equal
  // times the earlier arrival counts as oldest.
  expect(overload).toEqual({ count: 3, eventIds: ['kickoff 0', 'kickoff 1', 'goal 0'], since: kickOff })
  enqueue(queue, ...many(40, 'correction'))
  // All 34 remaining goals go, leaving 3 full-times and 40 corrections. That is still over the
  // limit, but nothing left is movable, so the loop stops.
  expect(queue.pending).toHaveLength(43)
  queue.clearOverload()
  expect(queue.overload).toBeUndefined()
})

test('a moment takes back what it replaces, with a reason to play or without', () => {
  const queue = new PresentationQueue()
  const correction = { id: 'c', supersedesMomentId: 'a goal' }
  const first = enqueue(queue, of('a', 'goal'), accepted('goal_disallowed', correction))
  // The goal joins first and is then cancelled within the same batch, so `added` leaves it out.
  expect([ids(first.added), first.cancelled]).toEqual([['c'], ['a goal']])
  const second = enqueue(queue, of('b', 'goal'), unwanted('correction', { supersedesMomentId: 'b goal' }))
  expect([ids(second.added), second.cancelled]).toEqual([[], ['b goal']])
})

test('one correction of the scene that plays interrupts it; details never do', () => {
  const replaces = { supersedesMomentId: 'playing' }
  const result = new PresentationQueue().enqueue(
    [
      unwanted('goal', { ...replaces, isDetailUpdate: true }),
      accepted('goal_disallowed', { id: 'first', ...replaces }),
      accepted('correction', { id: 'second', ...replaces }),
    ],
    ['playing'],
    () => true,
    kickOff,
  )
  // The first correction takes the only interrupt and doesn't wait; the second finds it taken and
  // queues as usual.
  expect(result.interrupt?.id).toBe('first')
  expect(ids(result.added)).toEqual(['second'])
})

it('tells the last map and the series it ended as one', () => {
  const detail = { context: { ...moment('map_result').context, detailText: 'Inferno' } }
  const moments = [
    accepted('map_result', { id: 'map 1' }),
    accepted('map_result', { id: 'map 2', involvedPlayerIds: ['p'], ...detail }, 'playerIncident'),
    accepted('kickoff', { id: 'other', eventId: 'b' }),
    accepted('series_result', { id: 'series', involvedPlayerIds: ['p', 'q'] }),
  ]
  const queued = (isEnabled: boolean) =>
    new PresentationQueue().enqueue(moments, [], () => isEnabled, kickOff).added
  // A disabled series is dropped and its map stays. An enabled one replaces the latest map of its
  // match, so it comes before "other" although it arrived after it.
  expect(ids(queued(false))).toEqual(['map 1', 'map 2', 'other'])
  expect(ids(queued(true))).toEqual(['map 1', 'series', 'other'])
  expect(queued(true)[1]).toMatchObject({
    key: { kind: 'series_result' },
    momentIds: ['map 2', 'series'],
    involvedPlayerIds: ['p', 'q'],
    reasons: new Set(['matchFollow', 'playerIncident']),
    context: { detailText: 'Inferno' },
  })
})
