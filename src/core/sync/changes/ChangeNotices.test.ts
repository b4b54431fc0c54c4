/*
 * Plays lists, live answers and settings through a SyncStage and checks what the person hears of a
 * match that moves, is called off, is broken off or gets its opponent. A test puts copies of a
 * match into the stage's service, lets a tick pass and takes what was told, so the answers must be
 * set before the tick that is to read them. The snapshot carries over between ticks, which makes
 * the order of the copies matter: a move is told at its second sight, a cancellation at its first.
 * Later tests look at pending reminders and at what the shield hides.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../../testing/match'
import { SyncStage } from '../../../testing/SyncStage'
import { FollowedCompetition } from '../../follows/FollowedCompetition'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { DeliveredLog } from '../../model/DeliveredLog'
import type { Event, Phase } from '../../model/Event'
import { ReminderRule } from '../../model/ReminderRule'
import type { AppSettings } from '../../settings/AppSettings'
import { ShieldState } from '../../settings/ShieldState'
import { DAY, HOUR, MINUTE } from '../../time/iso'

const league = FollowedCompetition.make({
  id: 'fb:lg:1',
  name: 'First League',
  sport: 'football',
  level: 'everyMoment',
})
/**
 * Twenty days leave room for reads six hours apart: the longest run has fifteen of them, 90 hours
 * in all, so the match is still ahead at the last.
 */
const start = kickOff + 20 * DAY
const final = match('football', 'scheduled', { startTime: start })

/** Reads the final as it then stands, six hours apart, and gives back what is told each time. */
async function told(stage: SyncStage, ...copies: Event[]): Promise<string[]> {
  const titles: string[] = []
  for (const copy of copies) {
    stage.service.matches = [copy]
    await stage.tickAfter(6 * 60 * 60)
    // Taking empties the stage's list, so an empty string means that this tick told nothing, and
    // two notices in one tick would show up as one string with a comma.
    titles.push(stage.takeTold().join(', '))
  }
  return titles
}

it('tells each change of the schedule, as often as it comes', async () => {
  const stage = new SyncStage({ events: [FollowedEvent.from(final)] })
  const as = (phase: Phase, startTime = start) => ({ ...final, startTime, status: { phase } })
  const [on, off, put] = [as('scheduled'), as('cancelled'), as('scheduled', start + 60 * MINUTE)]
  const backOn = 'Back on: Fri 6 Nov 15:00'
  // Calling off and coming back need no second read. Both recur here, so a notice already filed as
  // delivered must not silence the next of its kind.
  expect(await told(stage, on, off, on, off, on, as('postponed'), on, as('postponed'), on)).toEqual([
    '',
    'Cancelled',
    backOn,
    'Cancelled',
    backOn,
    'Postponed: new date to come',
    backOn,
    'Postponed: new date to come',
    backOn,
  ])
  const moved = (now: string, was: string) =>
    `Moved: Northgate v Southport now Fri 6 Nov ${now} (was Fri 6 Nov ${was})`
  // The same stage goes on from the last copy, at 15:00. The first copy at 16:00 tells nothing
  // yet, and the second makes the move sure. The way back to 15:00 takes two reads again.
  expect(await told(stage, put, put, on, on, put, put)).toEqual([
    '',
    moved('16:00', '15:00'),
    '',
    moved('15:00', '16:00'),
    '',
    moved('16:00', '15:00'),
  ])
})

// The detail and the phase choose the words together: a cancelled match with this detail is told
// as abandoned, with its score unless scores are hidden, while a postponed one is told as
// postponed.
it.each<[string, Partial<AppSettings>, Phase, string]>([
  ['with its score', {}, 'cancelled', 'Abandoned — Northgate 1–0 Southport'],
  ['without a hidden one', { spoilerMode: true }, 'cancelled', 'Abandoned — Northgate v Southport'],
  ['as it is put off', {}, 'postponed', 'Postponed: new date to come'],
])(
  'tells once that a match was broken off, %s, and that it is back on',
  async (_, settings, phase, title) => {
    const stage = new SyncStage({ competitions: [league] })
    const { service } = stage
    stage.change(settings)
    const [planned, begun] = [match(), match('football', 'live', { score: { home: 1, away: 0 } })]
    const off = match('football', phase, { status: { detail: 'Abandoned' }, score: begun.score })
    const again = match('football', 'scheduled', { startTime: kickOff + 2 * DAY })
    // A row holds the copy in the lists, the live answer and the seconds that pass before the
    // tick. The broken-off copy comes twice, the second time gone from the live list, and must be
    // told once. The last row is dated two days after a Saturday kick-off, hence Mon 15:00.
    const answers: [Event, Event[], seconds: number][] = [
      [planned, [], 0],
      [begun, [begun], 300],
      // Lists that are read meanwhile end the watch over the schedule.
      [begun, [begun], 300],
      [off, [off], 300],
      [off, [], 300],
      [again, [], 6 * 3600],
    ]
    const titles: string[][] = []
    for (const [listed, live, seconds] of answers) {
      service.competitions['fb:lg:1'] = { upcoming: [listed] }
      service.matches = [listed]
      service.live = live
      await stage.tickAfter(seconds)
      // Alerts of the play itself, such as the kick-off, begin with this sign and would blur what
      // is told of the schedule.
      titles.push(stage.takeTold().filter((told) => !told.startsWith('⚽')))
    }
    expect(titles).toEqual([[], [], [], [title], [], ['Back on: Mon 15:00']])
  },
)

/**
 * Without a reminder a match is not in the reminded set, so its changes are not told. Clash picks
 * and what is sent to catch up are watched all the same.
 */
const unreminded = { defaultReminderRule: ReminderRule.off }

// The notice says 15:15 because observeBegun dates a match that is played on with the time of the
// tick, here three steps of 300 seconds after 15:00, and not with the copy's own start.
it.each<[string, Partial<AppSettings>, string[]]>([
  ['', {}, ['Abandoned — Northgate 0–0 Southport', 'Back on: 15:15']],
  [', unless it has no reminder', unreminded, []],
  [', unless it is muted', { mutedUntil: { 'fb:m:1': kickOff + DAY } }, []],
])('tells that a match is broken off, and played on%s', async (_, settings, told) => {
  const stage = new SyncStage({ competitions: [league] })
  const { service } = stage
  const evening = match('football', 'scheduled', { id: 'fb:m:2', startTime: kickOff + 4 * HOUR })
  service.competitions['fb:lg:1'] = { upcoming: [match(), evening] }
  await stage.tickAfter()
  service.live = [match('football', 'live')]
  await stage.tickAfter(300)
  expect(stage.takeTold()).toEqual(['⚽ Kick-off — Northgate vs Southport'])
  // Changed only after the kick-off was told, so that the match counts as begun in all three cases
  // and they differ in the notices alone.
  stage.change(settings)
  const off = match('football', 'cancelled', {
    status: { detail: 'Abandoned' },
    score: { home: 0, away: 0 },
  })
  for (const copy of [off, match('football', 'live')]) {
    service.live = [copy]
    // Other readings, which come first, say the same.
    service.matches = [copy]
    await stage.tickAfter(300)
  }
  expect(stage.takeTold()).toEqual(told)
  // The list of the day, read for the evening's match, is older than the live answer.
  service.matches = [off, evening]
  // Two reads, since a stale copy must stay untold at its second sight as well.
  await stage.tickAfter(900)
  await stage.tickAfter(900)
  expect(stage.takeTold()).toEqual([])
})

it('tells that a match is put off once more, after it had begun all the same', async () => {
  const stage = new SyncStage({ events: [FollowedEvent.from(match())] }, undefined, kickOff - HOUR)
  const { service } = stage
  const told: string[] = []
  // The live answer between the two makes observeBegun forget the first notice, so the same words
  // can be told again. It is not told as back on, because the match had not begun before it was
  // put off.
  for (const phase of ['scheduled', 'postponed', 'live', 'postponed'] as const) {
    service.matches = [match('football', phase)]
    service.live = phase === 'scheduled' ? [] : service.matches
    // HOUR is in milliseconds and tickAfter takes seconds, so this is 3600. The stage starts an
    // hour before kick-off, which puts the first tick at kick-off.
    await stage.tickAfter(HOUR / 1000)
    told.push(...stage.takeTold())
  }
  expect(told).toEqual(['Postponed: new date to come', 'Postponed: new date to come'])
})

/**
 * The match's id stands between colons: remindAgain clears by the prefix up to the second of them,
 * whatever follows.
 */
const reminder = 'rem:fb:m:1:15'
const later = (startTime: number, detail?: string) =>
  match('football', 'scheduled', { startTime, status: { detail } })
const nextWeek = later(kickOff + 6 * DAY)

const after = (minutes: number) => later(kickOff + minutes * MINUTE)
/**
 * The pause covers the first read, about nine minutes before kick-off, and is over by the second,
 * six hours later. The match moves while unwatched, which is reason enough to let its reminders
 * fire again.
 */
const paused = { temporaryMutes: { football: kickOff + 60 * MINUTE } }

// A move counts as far from 30 minutes on, so 29 leave the old reminder standing as delivered. The
// last row moves by 29 too, but was called off in between, and whatever is restored is reminded of
// anew.
it.each<[string, Event[], number, string[], Partial<AppSettings>?]>([
  ['moves to another day: it is reminded of anew', [nextWeek, nextWeek], 360, [reminder]],
  [
    'moves to a day whose hour comes later',
    [later(kickOff + 5.5 * DAY, 'Time TBD'), nextWeek],
    360,
    [reminder],
  ],
  ['moves by half an hour, as by rain: it is, too', [after(30), after(30)], 16, [reminder]],
  ['moves by some minutes: it is not', [after(29), after(29)], 16, []],
  ['moves to another day while the alerts are paused: it is', [nextWeek, nextWeek], 360, [reminder], paused],
  [
    'is postponed, and back on some minutes later: it is',
    [match('football', 'postponed'), after(29)],
    16,
    [reminder],
  ],
])('a match that was reminded of %s', async (_, [first, second], minutes, pending, mute = {}) => {
  const stage = new SyncStage({ events: [FollowedEvent.from(match())] }, undefined, kickOff - 40 * MINUTE)
  const { service, notifier, clock, engine } = stage
  service.matches = [match()]
  const ofAnother = 'rem:fb:m:2:15'
  // Another match's reminder, already delivered, has to survive when those of the moved match are
  // cleared.
  stage.snapshot.update(({ delivered }) => DeliveredLog.insert(delivered, ofAnother))
  await stage.tickAfter()
  // The clock runs to about ten minutes before kick-off without a tick, so the reminder fires
  // between two ticks, a case that remindAgain has to cover as well.
  clock.advance(30 * 60)
  notifier.fireDue(clock.now())
  engine.noteShown(reminder)
  expect(stage.takeTold().length).toBe(1)

  stage.change(mute)
  service.matches = [first!]
  await stage.tickAfter(60)
  service.matches = [second!]
  await stage.tickAfter(minutes * 60)
  expect([...notifier.pending.keys()]).toEqual(pending)
  expect(DeliveredLog.contains(stage.snapshot.state.delivered, ofAnother)).toBe(true)
})

it('reminds anew of a match that was already in play and is dated anew', async () => {
  const stage = new SyncStage({ events: [FollowedEvent.from(match())] })
  const { service, notifier, snapshot } = stage
  snapshot.update(({ delivered }) => DeliveredLog.insert(delivered, reminder))
  for (const copy of [match(), match('football', 'live'), nextWeek, nextWeek]) {
    service.matches = [copy]
    // Once dated anew, the match is gone from the live list. The comparison is by identity, which
    // holds because the loop reuses the same object.
    service.live = copy === nextWeek ? [] : [copy]
    await stage.tickAfter(6 * 3600)
  }
  expect([...notifier.pending.keys()]).toEqual([reminder])
})

describe('a decided opponent', () => {
  const open = { ...final, away: undefined }
  const semi = match('football', 'finished', {
    id: 'fb:m:9',
    away: side('fb:tm:2', 'Southport'),
    home: side('fb:tm:3', 'Eastham'),
  })
  // The same sides in another competition: hiding this match must not silence the final's notice.
  const ofCup = { ...semi, id: 'fb:m:8', competitionId: 'fb:lg:2' }
  const hide = (fields: Partial<ShieldState>) => ({ shield: ShieldState.make(fields) })

  // Eastham is no side of the final. What ties it to the notice is the stored semi-final, which it
  // played against Southport.
  it.each<[string, Partial<AppSettings>, number]>([
    ['is told', {}, 1],
    ['is told though a match of another cup is hidden', hide({ events: new Set([ofCup.id, final.id]) }), 1],
    ['gives no result away in “Just remind me”', { spoilerMode: true }, 0],
    ['nor for a hidden team', hide({ follows: [{ kind: 'team', id: 'fb:tm:2' }] }), 0],
    ['nor for one that has lost against it', hide({ follows: [{ kind: 'team', id: 'fb:tm:3' }] }), 0],
    ['nor in a hidden competition', hide({ follows: [{ kind: 'competition', id: 'fb:lg:1' }] }), 0],
    ['nor where the match that decided it is to be watched later', hide({ events: new Set([semi.id]) }), 0],
  ])('%s', async (_, settings, count) => {
    const stage = new SyncStage({ competitions: [league], events: [FollowedEvent.from(final)] })
    stage.change(settings)
    // Written straight into the baseline, because tellsWinner looks for earlier matches among the
    // stored ones, and the service lists neither of these.
    stage.snapshot.update(({ baseline }) => Object.assign(baseline, { [semi.id]: semi, [ofCup.id]: ofCup }))
    const titles = await told(stage, open, final)
    expect(titles.filter((title) => title === 'Opponent decided: Northgate v Southport').length).toBe(count)
  })

  // A notice of a move names both sides and so tells who won the semi-final. Only a match sent to
  // be watched later holds it back, or whoever hides a team for good would miss its new times. A
  // cancellation is not checked for this.
  it.each<[string, Partial<ShieldState>, string]>([
    ['unheard while the match that decided it is to be watched later', { events: new Set([semi.id]) }, ''],
    [
      'aloud where a side is always hidden',
      { follows: [{ kind: 'team', id: 'fb:tm:2' }] },
      'Moved: Northgate v Southport now Fri 6 Nov 16:00 (was Fri 6 Nov 15:00)',
    ],
  ])('moves %s, and is called off aloud', async (_, shield, moved) => {
    const stage = new SyncStage({ events: [FollowedEvent.from(final)] })
    stage.change(hide(shield))
    stage.snapshot.update((state) => {
      state.baseline[semi.id] = semi
    })
    const decided = { ...final, sidesDecidedAt: semi.startTime + 120 * MINUTE }
    // Within this test the name covers the helper of the same name further up.
    const later = { ...decided, startTime: start + 60 * MINUTE }
    const off = { ...later, status: { phase: 'cancelled' as const } }
    expect(await told(stage, decided, later, later, off)).toEqual(['', '', moved, 'Cancelled'])
  })

  it.each<[string, Partial<AppSettings>, number, string[]]>([
    ['comes at once', {}, 200, ['Opponent decided: Northgate v Southport', 'While you were away']],
    [
      'gives away no hidden result that was slept through and can’t be read yet',
      hide({ events: new Set([semi.id]) }),
      503,
      [],
    ],
  ])('%s', async (_, settings, status, told) => {
    const stage = new SyncStage({ competitions: [league], events: [FollowedEvent.from(final)] })
    const { service } = stage
    stage.change(settings)
    // What is stored before the long gap: the semi-final still to come, without a score.
    const ahead: Event = { ...semi, status: { phase: 'scheduled' }, score: {} }
    service.competitions[league.id] = { upcoming: [ahead] }
    service.matches = [open, ahead]
    await stage.tickAfter()
    service.competitions[league.id] = { recent: [semi] }
    service.matches = [final, semi]
    // With both reads failing, the stored semi-final stays at its old state though its start has
    // passed, and it must still count as hidden.
    if (status !== 200) service.failures = { competition: status, [`event/${semi.id}`]: status }
    await stage.tickAfter(8 * 60 * 60)
    // A second tick soon after catches what would be told late or twice, as both are taken
    // together.
    await stage.tickAfter(10)
    expect(stage.takeTold()).toEqual(told)
  })
})

// The first change applies to the pick, fb:m:1, the second to fb:m:2, which waits for it. In the
// last row fb:m:2 also waits for fb:m:3, of which no copy is ever read, so that clash stands.
it.each<[string, Partial<Event>, Partial<Event>, string[], picks?: string[]]>([
  ['back, as it moves to the next day', {}, { startTime: start + DAY }, []],
  ['back, as the match to watch is postponed', { status: { phase: 'postponed' } }, {}, []],
  [
    'hidden, if it has begun by then',
    { status: { phase: 'postponed' } },
    { status: { phase: 'live' }, startTime: kickOff },
    ['fb:m:2'],
  ],
  [
    'hidden, if it waits for a third',
    { status: { phase: 'postponed' } },
    {},
    ['fb:m:2'],
    ['fb:m:1', 'fb:m:3'],
  ],
])('has what waits for another match %s, untold', async (_, first, second, hidden, picks = ['fb:m:1']) => {
  const clash = [final, { ...final, id: 'fb:m:2' }]
  const stage = new SyncStage({ events: clash.map(FollowedEvent.from) })
  const { service, settings } = stage
  stage.change(unreminded)
  // The key joins both ids with a plus sign, and endWaits splits it there to find who waits for
  // whom.
  for (const pick of picks) settings.watchThis(`${pick}+fb:m:2`, pick, { eventIds: [pick, 'fb:m:2'] })
  service.matches = clash
  await stage.tickAfter()
  service.matches = [first, second].map((change, index) => ({ ...clash[index]!, ...change }))
  // The move to the next day is sure only at the second read.
  for (let reads = 0; reads < 2; reads++) await stage.tickAfter(6 * 60 * 60)
  const { events, catchUp } = settings.settings.shield
  expect([[...events], [...catchUp], stage.takeTold()]).toEqual([hidden, hidden, []])
})

// Here the match is compared with its own old time: an hour later it may still overlap with it and
// stays hidden, a day later it can't.
it.each<[string, Partial<Event>, string[]]>([
  ['comes back, as it is postponed', { status: { phase: 'postponed' } }, []],
  ['comes back, as it moves to the next day', { startTime: start + DAY }, []],
  ['stays hidden, as it moves by an hour', { startTime: start + HOUR }, [final.id]],
])('what waits for a match that has ended by then %s', async (_, change, hidden) => {
  const stage = new SyncStage({ events: [FollowedEvent.from(final)] })
  const ids = new Set([final.id])
  // Set by hand and without a clash pick, so that nothing but the match's own change can bring it
  // back.
  stage.change({ ...unreminded, shield: ShieldState.make({ events: ids, catchUp: ids }) })
  const copy = { ...final, ...change }
  await told(stage, final, copy, copy)
  const { events, catchUp } = stage.settings.settings.shield
  expect([[...events], [...catchUp]]).toEqual([hidden, hidden])
})
