/*
 * Checks which follows give a moment a reason to be animated. The helper asks twice for each row,
 * with levels and without, and joins both answers into one string, so a moment held back by its
 * level shows a reason in the brackets alone. The follows are matched by id against the event that
 * match() builds, so the ids written here must agree with it. The later cases cover players on the
 * field and the two ways of calling reasons.
 */
import { expect, it } from 'vitest'
import { incident } from '../../testing/MatchStory'
import { match } from '../../testing/match'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedEvent } from '../follows/FollowedEvent'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { AlertLevel } from '../model/AlertLevel'
import type { Event } from '../model/Event'
import type { Incident } from '../model/Incident'
import { ReminderRule } from '../model/ReminderRule'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { AnimationEligibility } from './AnimationEligibility'
import type { MomentKind } from './MomentKind'
import { momentMaker } from './momentMaker'

/**
 * Eligibility reads neither the alert kinds nor the reminder, so both stay empty here.
 */
const common = {
  name: 'A name',
  sport: 'football' as const,
  alertKinds: new Set<never>(),
  reminder: ReminderRule.off,
}
const team = (id: string, level?: AlertLevel) => FollowedTeam.make({ ...common, id: `fb:tm:${id}`, level })
const league = (more: Partial<FollowedCompetition> = {}) =>
  FollowedCompetition.make({ ...common, id: 'fb:lg:1', ...more })
const player = (more: Partial<FollowedPlayer> = {}) =>
  FollowedPlayer.make({ ...common, id: 'Lund', teamIds: ['fb:tm:1'], teamNames: [], ...more })

const single = { events: [FollowedEvent.from(match())] }
const event = (...incidents: Incident[]): Event => match('football', 'live', { incidents })
/**
 * Keyed by match and then by player, the way participating looks a starter up.
 */
const listed = { 'fb:m:1': { Lund: 'starting' as const } }

/** The reasons, then in brackets those that there would be without levels. */
function reasons(
  follows: Partial<FollowsState>,
  kind: MomentKind,
  level: AlertLevel = 'everyMoment',
  { of = event(), statuses = {}, involved = [] as string[] } = {},
): string {
  const facts = [of, FollowsState.make(follows), statuses] as const
  // With a silent default, a football follow without its own level gets a scene only through the
  // sport's level.
  const book = { defaultLevel: 'silent' as const, sportLevels: { football: level } }
  const found = AnimationEligibility.reasons(kind, involved, ...facts, book)
  const unlevelled = AnimationEligibility.unlevelledReasons(kind, involved, ...facts)
  // A set keeps the order of insertion, so the reasons appear in the order in which they are
  // added. With no reason the string starts with a space.
  return `${[...found].join(' ')} (${[...unlevelled].join(' ')})`
}

// The calls run while the table is built, before the first test. With levels, a followed side
// shuts out the league, so a silent team also silences a league that plays all. A league with both
// switches off gives a reason for a goal with levels but none without, since the unlevelled answer
// reads just its animation switch.
it.each<[string, string, string]>([
  ['a followed match', reasons(single, 'goal'), 'matchFollow (matchFollow)'],
  ['of a silent sport', reasons(single, 'goal', 'silent'), ' (matchFollow)'],
  [
    'a derby, by its louder side',
    reasons({ teams: [team('1', 'silent'), team('2', 'everyMoment')] }, 'yellow_card', 'silent'),
    'teamFollow (teamFollow)',
  ],
  [
    'a silent team, whatever its league',
    reasons(
      { teams: [team('1', 'silent')], competitions: [league({ animationsForAllMatches: true })] },
      'goal',
    ),
    ' (teamFollow leagueAllMatches)',
  ],
  ['a league plays the big moments', reasons({ competitions: [league()] }, 'goal'), 'leagueAllMatches ()'],
  ['and no others', reasons({ competitions: [league()] }, 'yellow_card'), ' ()'],
  [
    'unless it is to play all',
    reasons({ competitions: [league({ animationsForAllMatches: true })] }, 'yellow_card', 'silent'),
    'leagueAllMatches (leagueAllMatches)',
  ],
  [
    'a league with a level of its own',
    reasons({ competitions: [league({ level: 'startAndResult' })] }, 'full_time', 'silent'),
    'leagueAllMatches ()',
  ],
  [
    'a player who scores',
    reasons({ players: [player()] }, 'goal', 'bigMoments', { involved: ['Lund'] }),
    'playerIncident (playerIncident)',
  ],
  [
    'a quiet player who scores',
    reasons({ players: [player({ level: 'remindersOnly' })] }, 'goal', 'everyMoment', { involved: ['Lund'] }),
    ' (playerIncident)',
  ],
])('%s', (_, found, expected) => expect(found).toBe(expected))

it('a player on the field can bring the whole match, or its start and end', () => {
  // In a substitution playerId comes on and assistId goes off, so Lund enters in this row and
  // leaves in the next.
  const on = incident('sub', 60, 'Lund', { assistId: 'Berg' })
  const off = incident('sub', 80, 'Dahl', { assistId: 'Lund' })
  // When the first row brings Lund on, he is not listed as a starter, so the substitution alone
  // must count as taking part.
  const scope = (more: Partial<FollowedPlayer>, kind: MomentKind, ...rows: Incident[]) =>
    reasons({ players: [player(more)] }, kind, undefined, {
      of: event(...rows),
      statuses: rows[0] === on ? {} : listed,
    })
  const wanted = 'playerMatchScope (playerMatchScope)'
  const whole = { animationScope: 'wholeMatch' } as const
  expect([scope(whole, 'substitution'), scope(whole, 'goal', on), scope({}, 'goal')]).toEqual([
    wanted,
    wanted,
    ' ()',
  ])
  // Going off ends the whole-match scope, and that scope does not cover full time, which has a
  // choice of its own.
  expect([scope(whole, 'goal', off), scope(whole, 'full_time')]).toEqual([' ()', ' ()'])
  // The start and end choice still holds after the player has gone off.
  expect(scope({ animateMatchStartEnd: true }, 'full_time', off)).toBe(wanted)
  expect(reasons({ players: [player(whole)] }, 'goal')).toBe(' ()')
})

it('a moment is judged by its kind and players, at every level unless told otherwise', () => {
  const make = momentMaker(event(), new RendererRegistry(), 1)
  const moment = make('goal', { id: 'm', involvedPlayerIds: ['Lund'], evidence: 'explicitIncident' })
  const follows = FollowsState.make({ ...single, teams: [team('1', 'startAndResult')], players: [player()] })
  const found = AnimationEligibility.reasons(moment, event(), follows, {})
  // Without a book the level is everyMoment, but the team's own startAndResult still counts and
  // keeps teamFollow out.
  expect([...found]).toEqual(['matchFollow', 'playerIncident'])
  expect(AnimationEligibility.reasons('goal', ['Lund'], event(), follows, {})).toEqual(found)
})
