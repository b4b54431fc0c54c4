/*
 * Checks who is offered the derby link: a follower of either side, in a sport that has derbies,
 * unless the match is already tagged as one.
 */
import { expect, it } from 'vitest'
import { match } from '../../../testing/match'
import { FollowedTeam } from '../../follows/FollowedTeam'
import type { Sport } from '../../model/Sport'
import { DerbySuggestion } from './DerbySuggestion'

it('offers to suggest a derby to the followers of a side', () => {
  const team = (id: string, sport: Sport) => FollowedTeam.make({ id, name: id, sport, alertKinds: new Set() })
  const follows = { teams: [team('fb:tm:2', 'football'), team('nb:tm:1', 'basketball')] }
  const offers = (...made: Parameters<typeof match>) => DerbySuggestion.offers(match(...made), follows)
  expect(offers('football')).toBe(true)
  expect(offers('football', 'scheduled', { stakes: ['final', 'derby'] })).toBe(false)
  expect(offers('football', 'scheduled', { home: undefined })).toBe(false)
  // The basketball team is followed, so the sport alone rules this out; in esports no side is
  // followed.
  expect(offers('basketball')).toBe(false)
  expect(offers('esports')).toBe(false)
})
