/*
 * Tests what a moment means to the person watching, and whose photo and name go on a scene's
 * plate. The mood cases pass a moment and some follows through `MoodRule`, which finds the
 * person's side and then weighs the moment's winner against it. The last test leaves moods aside
 * and gives `SceneBrand` entries with differing photos, names and artwork kinds.
 */
import { expect, test } from 'vitest'
import { match, side } from '../../testing/match'
import { moment } from '../../testing/moment'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { ArtworkKind } from '../model/Artwork'
import type { Side } from '../model/Incident'
import type { MomentKind } from '../moments/MomentKind'
import type { SportsMoment } from '../moments/SportsMoment'
import { AppSettings } from '../settings/AppSettings'
import { type MoodLayer, MoodRule } from './MoodRule'
import { PresentationEntry } from './PresentationEntry'
import { SceneBrand } from './SceneBrand'

const event = match('football', 'live')
const entryOf = (kind: MomentKind, fields: Partial<SportsMoment> = {}) =>
  PresentationEntry.make(moment(kind, fields), new Set(['teamFollow']))
const teams = (...ids: string[]) =>
  ids.map((id) => FollowedTeam.make({ id, name: id, sport: 'football', alertKinds: new Set() }))
const player = (id: string, ...teamIds: string[]) =>
  FollowedPlayer.make({ id, name: id, sport: 'football', teamIds, teamNames: [], alertKinds: new Set() })
const full = { spoilerSafe: false, variant: 'full' } as const

// An own goal stirs a mood only if its `beneficiarySide` is stated; `side` alone leaves it
// neutral. A score without an away count has no leader, and a kickoff has no winner even with a
// side.
test.each<[MomentKind, Partial<SportsMoment>, MoodLayer['mood']]>([
  ['goal', { side: 'home' }, 'celebrate'],
  ['goal', { side: 'away' }, 'commiserate'],
  ['wicket', { side: 'home', beneficiarySide: 'away' }, 'commiserate'],
  ['own_goal', { side: 'away', beneficiarySide: 'home' }, 'celebrate'],
  ['own_goal', { side: 'away' }, 'neutral'],
  ['penalty_missed', { side: 'home' }, 'commiserate'],
  ['penalty_missed', { side: 'away' }, 'celebrate'],
  ['penalty_missed', {}, 'neutral'],
  ['red_card', { side: 'home' }, 'commiserate'],
  ['red_card', { side: 'away' }, 'neutral'],
  ['series_result', { side: 'away' }, 'commiserate'],
  ['full_time', { scoreAfter: { home: 2, away: 1 } }, 'celebrate'],
  ['full_time', { scoreAfter: { home: 1, away: 1 } }, 'neutral'],
  ['full_time', { scoreAfter: { home: 1 } }, 'neutral'],
  ['kickoff', { side: 'home' }, 'neutral'],
])('for the home side, %s %o: %s', (kind, fields, mood) => {
  // This is the home team of `event`, so `moodSide` is home for a commiseration as well: it names
  // the person's side, not the winner's.
  const follows = FollowsState.make({ teams: teams('fb:tm:1') })
  const layer = MoodRule.layer(entryOf(kind, fields), event, follows, full)
  expect(layer).toEqual(mood === 'neutral' ? { mood } : { mood, moodSide: 'home' })
})

test('a mood needs a match, time to show it, and a result that may be told', () => {
  const follows = FollowsState.make({ teams: teams('fb:tm:2') })
  // `copy` is a list because an undefined argument would bring the default back; an empty list is
  // how a case asks for no match.
  const moodOf = (shown: Partial<Parameters<typeof MoodRule.layer>[3]>, copy = [event]) =>
    MoodRule.layer(entryOf('goal', { side: 'home' }), copy[0], follows, { ...full, ...shown }).mood
  expect(moodOf({ variant: 'reducedMotion' })).toBe('commiserate')
  expect([moodOf({ variant: 'compact' }), moodOf({ spoilerSafe: true }), moodOf({}, [])]).toEqual(
    Array(3).fill('neutral'),
  )
})

// Teams are asked before players, so the followed away team outweighs a player of the home team.
// Following both teams gives no side, and the player isn't asked to break the tie.
test.each<[string, Partial<FollowsState>, Side | undefined]>([
  ['one team', { teams: teams('fb:tm:2'), players: [player('p', 'fb:tm:1')] }, 'away'],
  ['both teams', { teams: teams('fb:tm:1', 'fb:tm:2'), players: [player('p', 'fb:tm:1')] }, undefined],
  ['a player of one', { players: [player('p', 'fb:tm:1')] }, 'home'],
  ['players of both', { players: [player('p', 'fb:tm:1'), player('q', 'fb:tm:2')] }, undefined],
])('who follows %s', (_, follows, mine) => {
  expect(MoodRule.mySide(event, FollowsState.make(follows))).toBe(mine)
})

// The scorer comes first among the involved players but has no photo by default, so the plate
// falls to the helper.
test('the plate shows the first player with a photo, and never under another name', () => {
  const badge = '/v1/img/badge'
  const known = match('football', 'live', { away: { ...side('fb:tm:2', 'Southport'), artwork: { badge } } })
  const goal = (fields: Partial<SportsMoment>) =>
    entryOf('goal', { side: 'away', involvedPlayerIds: ['scorer', 'helper'], ...fields })
  // Passing undefined for an argument picks its default, so each case below changes one thing.
  // `event` is a list so that an empty one can stand for no match.
  const plate = (
    entry: PresentationEntry,
    playerPhotos: Record<string, string> = { helper: '/v1/img/face' },
    kinds: ArtworkKind[] = ['players', 'teams'],
    event = [known],
  ) => {
    const colours = { awayBlock: { r: 1, g: 0, b: 0 } }
    const follows = FollowsState.make()
    const sources = { settings: AppSettings.make(), follows, event: event[0], colours, playerPhotos }
    return SceneBrand.make(entry, { ...sources, artworkKinds: new Set(kinds) }, false)
  }
  // Lund scored, yet the name must be Berg, since the photo is Berg's.
  const assisted = goal({ actorId: 'scorer', actorName: 'Lund', assisterId: 'helper', assisterName: 'Berg' })
  expect(plate(assisted)).toEqual({
    actorPhoto: '/v1/img/face',
    side: 'away',
    actorName: 'Berg',
    code: 'SOU',
    actorCrest: badge,
    colour: { r: 1, g: 0, b: 0 },
  })
  // The photo is still the helper's, whose name this moment doesn't give: the name stays empty
  // rather than become the scorer's.
  expect(plate(goal({ actorId: 'scorer', actorName: 'Lund' })).actorName).toBe('')
  // Without the `teams` kind only the crest goes; the player's photo still makes a plate.
  expect(plate(assisted, undefined, ['players'])).not.toHaveProperty('actorCrest')
  // Each of these alone empties the plate: no photo, a photo kept elsewhere, player artwork off,
  // no match, or no side.
  const without = [
    plate(assisted, {}),
    plate(assisted, { scorer: 'https://elsewhere' }),
    plate(assisted, undefined, ['teams']),
    plate(assisted, undefined, undefined, []),
    plate(goal({ side: undefined })),
  ]
  expect(without.filter(SceneBrand.isEmpty)).toHaveLength(5)
})
