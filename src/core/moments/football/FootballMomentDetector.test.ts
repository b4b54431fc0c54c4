/*
 * Gives the detector two copies of one football match, before and after, and checks which moments
 * it reads from the difference. Incidents and scores are written as short strings, which `row` and
 * `copy` turn into model values, and `shown` turns a moment back into such a string. Each
 * detection gets a new ledger unless the case passes its own, and a case that needs an earlier
 * moment remembered has to accept it itself. Status changes, incident kinds and line-ups are also
 * tested through their own methods.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../../testing/match'
import { FollowedPlayer } from '../../follows/FollowedPlayer'
import type { Event, EventStatus, Phase } from '../../model/Event'
import type { Incident, IncidentType, Side } from '../../model/Incident'
import { ReminderRule } from '../../model/ReminderRule'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { MomentLedger } from '../MomentLedger'
import type { SportsMoment } from '../SportsMoment'
import { FootballMomentDetector } from './FootballMomentDetector'

const registry = new RendererRegistry()
const id = 'fb:m:1'

/** "goal 67 home Lund", with more members after it. */
function row(text: string, more: Partial<Incident> = {}): Incident {
  // The whole text becomes the incident's id, so changing the minute or the player also makes it
  // another incident. Parts are split at spaces, so a player's name must be one word; it serves as
  // the player's id too.
  const [type, minute, side, player] = text.split(' ') as [IncidentType, string, Side, string?]
  // "45+2" gives minute 45 and extra 2; "67" leaves `extra` undefined, and the member is then left
  // out of the row.
  const [at, extra] = minute.split('+').map(Number) as [number, number?]
  return {
    id: text,
    type,
    minute: at,
    side,
    ...(extra && { extra }),
    ...(player && { player, playerId: player }),
    ...more,
  }
}

/** "1-0" with the rows listed. */
function copy(score: string, incidents: Incident[] = [], more: Parameters<typeof match>[2] = {}): Event {
  const [home, away] = score.split('-').map(Number) as [number, number]
  // `status` comes after `...more` and is merged by hand; otherwise a status in `more` would
  // replace the clock instead of adding to it.
  return match('football', 'live', {
    score: { home, away },
    incidents,
    ...more,
    status: { clock: "40'", ...more.status },
  })
}

/**
 * The default is evaluated on each call, so cases don't share a ledger by accident.
 */
const detect = (previous: Event, current: Event, ledger = MomentLedger.make()) =>
  FootballMomentDetector.detect(previous, current, registry, ledger, 1)

/** "goal 1-0", as the scene shows it. */
function shown({ key, context, scorePending, isDetailUpdate }: SportsMoment): string {
  // The score is taken from the context, not from `scoreAfter`. A text without a suffix also
  // proves that neither flag is set.
  const { home, away } = context.score
  return `${key.kind} ${home}-${away}${scorePending ? ' pending' : ''}${isDetailUpdate ? ' detail' : ''}`
}

const goal30 = row('goal 30 home Lund')
const card20 = row('yellow 20 away Berg')
const card35 = row('yellow 35 away Dahl')
/**
 * No subtype, so the row doesn't say what was decided.
 */
const unreadVar = row('var 41 home')

describe('each incident shows the score of its own time', () => {
  // Rows are listed newest first in the first case, yet the moments come in order of play: the
  // card at 20 shows 0-0 and the one at 35 shows 1-0. When the score covers one of two goals, the
  // earlier one is counted and the later one is pending. A VAR row that doesn't say what it
  // decided puts the goal in doubt, so the card keeps 0-0 even though the match already says 1-0.
  it.each<[string, [Event, Event], string[]]>([
    [
      'around a goal',
      [copy('0-0'), copy('1-0', [card35, goal30, card20])],
      ['yellow_card 0-0', 'goal 1-0', 'yellow_card 1-0'],
    ],
    ['a goal before its score', [copy('0-0'), copy('0-0', [goal30])], ['goal 0-0 pending']],
    [
      'one goal of two counted',
      [copy('0-0'), copy('1-0', [row('goal 40 home'), goal30])],
      ['goal 1-0', 'goal 1-0 pending'],
    ],
    [
      'a goal that was told before its score',
      [copy('0-0', [goal30]), copy('1-0', [goal30, card35])],
      ['yellow_card 1-0'],
    ],
    [
      'unless it may just have been ruled out',
      [copy('0-0', [goal30]), copy('1-0', [goal30, card35, unreadVar])],
      ['yellow_card 0-0', 'var_decision 0-0'],
    ],
    [
      'an own goal filed under the side it helped',
      [copy('0-0'), copy('1-0', [row('ownGoal 9 home')])],
      ['own_goal 1-0'],
    ],
  ])('%s', (_, [previous, current], expected) =>
    expect(detect(previous, current).map(shown)).toEqual(expected),
  )
})

it('an incident names its players, its minute and whom it helps', () => {
  // Filed under the side of the scorer this time, while the table above has one filed under the
  // side it helped. The score, 1-0, shows that home gained by it.
  const scored = row('ownGoal 45+2 away Lund', { assist: 'Moe', assistId: 'p:2', detail: 'Header' })
  const off = row('sub 48 home Berg', { assist: 'Dahl', assistId: 'p:3' })
  const [goal, change] = detect(copy('0-0'), copy('1-0', [scored, off]))
  expect(goal).toMatchObject({
    id: 'fb:m:1:own_goal:ownGoal 45+2 away Lund',
    side: 'away',
    beneficiarySide: 'home',
    assisterId: 'p:2',
    involvedPlayerIds: ['Lund', 'p:2'],
    context: { minuteText: "45+2'", detailText: 'Header', homeName: 'Northgate', homeCode: 'NOR' },
  })
  expect(change).toMatchObject({ assisterName: 'Dahl', involvedPlayerIds: ['Berg', 'p:3'] })
  // The other player of a substitution is given by name and among the involved ids, but must not
  // pass for an assister.
  expect(change).not.toHaveProperty('assisterId')
})

// The subtype is read together with the type: `secondYellow` makes a red card a `second_yellow`,
// but on a VAR row it stays a plain `var_decision`.
it.each<[Partial<Incident>, string]>([
  [{ type: 'red' }, 'red_card'],
  [{ type: 'red', subtype: 'secondYellow' }, 'second_yellow'],
  [{ type: 'var', subtype: 'penaltyConfirmed' }, 'penalty_awarded'],
  [{ type: 'var', subtype: 'goalCancelled' }, 'goal_disallowed'],
  [{ type: 'var', subtype: 'secondYellow' }, 'var_decision'],
  [{ type: 'penaltyGoal' }, 'penalty_scored'],
])('%j is a %s', (fields, kind) => expect(FootballMomentDetector.kind({ ...goal30, ...fields })).toBe(kind))

describe('a corrected incident', () => {
  // Minute, player and id all differ from `goal30`, while the score stays 1-0 in both copies, so
  // this can't be a second goal.
  const corrected = row('goal 31 home Dahl')
  it('that credits another player adds to the goal told before', () => {
    const ledger = MomentLedger.make()
    const [told] = detect(copy('0-0'), copy('1-0', [goal30]))
    MomentLedger.accept(ledger, told!)
    const [detail, ...rest] = detect(copy('1-0', [goal30]), copy('1-0', [corrected]), ledger)
    expect(shown(detail!)).toBe('goal 1-0 detail')
    // The detail has an id of its own and points to the goal told before, so the ledger can accept
    // both.
    expect([detail?.id, detail?.supersedesMomentId]).toEqual([`${id}:goal:${corrected.id}`, told!.id])
    expect(rest).toEqual([])
  })

  // The new ledger doesn't hold the first goal, so there is no moment for the detail to add to.
  it('of a goal that nobody was told of tells nothing', () =>
    expect(detect(copy('1-0', [goal30]), copy('1-0', [corrected]))).toEqual([]))
})

describe('a score without an incident', () => {
  // Each expectation is the kind, the id without the match's part, and the side. A rise of one is
  // a goal; a larger rise is a single `score_update`, with a side only when one side alone scored.
  // A falling score is a `correction` for the side that lost the goal, unless a VAR row explains
  // the fall. A goal listed before its score isn't told again when the score catches up.
  it.each<[string, [Event, Event], (string | undefined)[][]]>([
    ['one goal', [copy('0-0'), copy('1-0')], [['goal', 'score_update:1-0', 'home']]],
    [
      'at the final whistle',
      [copy('0-0'), { ...copy('0-1'), status: { phase: 'finished' } }],
      [
        ['goal', 'score_update:0-1', 'away'],
        ['full_time', 'full_time', undefined],
      ],
    ],
    ['two goals', [copy('0-0'), copy('2-0')], [['score_update', 'score_update:2-0', 'home']]],
    ['a goal each', [copy('0-0'), copy('1-1')], [['score_update', 'score_update:1-1', undefined]]],
    ['listed before', [copy('0-0', [goal30]), copy('1-0', [goal30])], []],
    ['a score that falls', [copy('2-1'), copy('1-1')], [['correction', 'correction:1-1', 'home']]],
    ['a goal withdrawn while the score holds', [copy('1-0', [goal30]), copy('1-0')], []],
    [
      'a goal ruled out',
      [copy('1-0', [goal30]), copy('0-0', [row('var 32 home', { subtype: 'goalCancelled' })])],
      [['goal_disallowed', 'goal_disallowed:var 32 home', 'home']],
    ],
  ])('%s', (_, [previous, current], expected) =>
    expect(detect(previous, current).map((m) => [m.key.kind, m.id.slice(id.length + 1), m.side])).toEqual(
      expected,
    ),
  )

  it('after the end replaces the result, then its own correction', () => {
    // The status replaces the one from `copy` completely, so no clock is left on a finished match.
    const ended = (score: string, winnerSide?: Event['winnerSide']) => ({
      ...copy(score, [], { winnerSide }),
      status: { phase: 'finished' as const },
    })
    const ledger = MomentLedger.make()
    const [first] = detect(ended('2-1', 'home'), ended('2-2', 'draw'), ledger)
    // The ledger is still empty, so the first correction points to the id of the ordinary result.
    // Once it has been accepted, the next one points to it instead.
    expect(first).toMatchObject({ certainty: 'corrected', supersedesMomentId: `${id}:full_time` })
    expect(first).not.toHaveProperty('side')
    MomentLedger.accept(ledger, first!)
    const [second] = detect(ended('2-2', 'draw'), ended('2-3', 'away'), ledger)
    expect(second).toMatchObject({ side: 'away', supersedesMomentId: `${id}:correction:2-2` })
    // Only the winner was filled in. Without a change of score there is nothing to correct.
    expect(detect(ended('2-2'), ended('2-2', 'draw'))).toEqual([])
  })
})

describe('a shoot-out', () => {
  // The match score stays at 1-1 throughout, as kicks of a shoot-out are not added to it.
  const during = (incidents: Incident[]) => copy('1-1', incidents, { status: { periodLabel: 'PEN' } })
  const kick = row('penaltyGoal 120 home Lund')
  const next = row('missedPenalty 120 away Berg')

  it('tells each kick once, also when the provider names other players', () => {
    const kicks = [kick, row('penaltyGoal 120 home Moe')]
    // Both home kicks come back under new players and so under new ids. They still stand for the
    // two kicks already told, which leaves only Berg's miss as new.
    const corrected = [row('penaltyGoal 120 home Dahl'), row('penaltyGoal 120 home Ek')]
    const moments = detect(during(kicks), during([...corrected, next]))
    expect(moments.map(shown)).toEqual(['shootout_missed 1-1'])
  })

  it('is read from its totals where the source sends no kicks', () => {
    const totals = (home: number, away: number, incidents: Incident[] = []) => ({
      ...during(incidents),
      source: 'highlightly',
      segments: [{ index: 5, label: 'PEN', home, away, status: 'live' as const }],
    })
    const ids = (previous: Event, current: Event) => detect(previous, current).map((moment) => moment.id)
    // Going from 2-1 to 4-1 means two kicks, each named after the total it led to.
    expect(ids(totals(2, 1), totals(4, 1))).toEqual([
      `${id}:shootout_scored:3-1`,
      `${id}:shootout_scored:4-1`,
    ])
    // A listed kick goes before the totals: one moment is told, although the total rose by two.
    expect(ids(totals(2, 1), totals(4, 1, [kick]))).toEqual([`${id}:shootout_scored:${kick.id}`])
    const wrong = ids(during([]), totals(45, 0))
    // At most 30 kicks are told for a jump, and they are the last ones: 45 - 30 = 15, so the first
    // is 16-0.
    expect([wrong.length, wrong[0]]).toEqual([30, `${id}:shootout_scored:16-0`])
    // Adding 1 to 2 ** 53 + 4 gives the same number again, so counting kicks up to such a total
    // can't work. The home total is passed over and the away kick is still told, against 0.
    expect(ids(during([]), totals(2 ** 53 + 4, 1))).toEqual([`${id}:shootout_scored:0-1`])
    // The same rise tells nothing when the totals come from another source.
    expect(ids(totals(2, 1), { ...totals(4, 1), source: 'other' })).toEqual([])
  })
})

// One step can tell two things: going from scheduled straight to the break yields both the kickoff
// and half-time. With the same phase and label, the detail decides whether a break is a suspension
// or the wait for extra time. A finish with an unknown detail tells nothing, and neither does
// cancelling a match that never started.
it.each<[string, string, string[]]>([
  ['scheduled', 'break HT', ['kickoff', 'half_time']],
  ['break HT', 'live 2H', ['second_half']],
  ['live 2H', 'break 2H Break before extra time', ['extra_time_break']],
  ['break 2H Break before extra time', 'live ET', ['extra_time_start']],
  ['break ET', 'live PEN', ['shootout_start']],
  ['live 2H', 'break 2H Suspended', ['suspended']],
  ['break 2H Suspended', 'live 2H', ['resumed']],
  ['live ET', 'finished ET AET', ['final_after_extra_time']],
  ['live PEN', 'finished PEN Penalties', ['shootout_final']],
  ['scheduled', 'finished - Walkover', ['walkover']],
  ['live 2H', 'finished 2H Something else', []],
  ['live 2H', 'cancelled 2H Abandoned', ['abandoned']],
  ['scheduled', 'cancelled', []],
  ['scheduled', 'postponed', ['postponed']],
])('from %j to %j: %j', (before, after, kinds) => {
  const status = (text: string): EventStatus => {
    // Everything after the second word is the detail, so a text without a label needs "-" in its
    // place, as the walkover has.
    const [phase, periodLabel, ...detail] = text.split(' ') as [Phase, string?, ...string[]]
    return { phase, periodLabel, detail: detail.join(' ') || undefined }
  }
  expect(FootballMomentDetector.statusKinds(status(before), status(after))).toEqual(kinds)
})

it('a stoppage is numbered, and a result after penalties names the winner', () => {
  const play = copy('0-0')
  const stopped = copy('0-0', [], { status: { detail: 'Suspended' } })
  stopped.status.phase = 'break'
  const ledger = MomentLedger.make()
  // The same two copies are compared twice. Only the accepted first stoppage makes the second one
  // #2.
  for (const number of [1, 2]) {
    const [moment] = detect(play, stopped, ledger)
    expect(moment?.id).toBe(`${id}:suspended#${number}`)
    MomentLedger.accept(ledger, moment!)
  }
  const won = (detail?: string) => ({
    ...play,
    winnerSide: 'away' as const,
    status: { phase: 'finished' as const, detail },
  })
  expect(detect(play, won('Penalties'))[0]?.side).toBe('away')
  // A winner is known here as well, but without penalties the moment leaves the side out.
  expect(detect(play, won())[0]).not.toHaveProperty('side')
  // The kicks decide a tie whose second leg the other side had won.
  const kicks = { index: 1, label: 'PEN', status: 'finished' as const, home: 5, away: 4 }
  // The kicks, 5-4 for home, go before `winnerSide`, which still says away.
  expect(detect(play, { ...won('Penalties'), segments: [kicks] })[0]?.side).toBe('home')
})

it('a line-up tells each followed player once, when it is first known', () => {
  // No alert kinds are chosen, and moments are expected all the same, so that choice plays no part
  // at this step.
  const player = (playerId: string) =>
    FollowedPlayer.make({
      id: playerId,
      name: playerId,
      sport: 'football',
      teamIds: ['fb:tm:2'],
      teamNames: ['Southport'],
      alertKinds: new Set(),
      reminder: ReminderRule.off,
    })
  // `old` already had a status, so moving from the bench to the start isn't told. `in` is followed
  // twice but told once, and `unknown` is in neither line-up.
  const moments = FootballMomentDetector.lineupMoments(
    { [id]: { old: 'bench' } },
    { [id]: { old: 'starting', in: 'starting', out: 'absent' } },
    [match('football')],
    [player('old'), player('in'), player('in'), player('out'), player('unknown')],
    registry,
    1,
  )
  expect(moments.map((moment) => [moment.id, moment.side])).toEqual([
    [`${id}:player_lineup_starting:in`, 'away'],
    [`${id}:player_lineup_absent:out`, 'away'],
  ])
})
