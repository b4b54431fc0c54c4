/*
 * Feeds hand-written service answers to the decoders and checks how much each one tolerates.
 * Unknown optional values and unreadable rows of lenient lists are left out, while an unknown
 * required value, a broken table row or a broken squad member fails the whole answer. The later
 * groups check what reward campaigns cover and link to, and which replays count as videos. Cases
 * spread the fixtures into variants instead of changing them; the log of unknown sports is the one
 * state that outlives a case.
 */
import { describe, expect, it } from 'vitest'
import { match } from '../../testing/match'
import { UnknownSportLog } from '../json/UnknownSportLog'
import { CompetitionDetail } from './CompetitionDetail'
import { CompetitionSummary, CompetitionTier } from './CompetitionSummary'
import { EntityID } from './EntityID'
import { Event } from './Event'
import { Replay } from './Replay'
import { RewardCampaign } from './RewardCampaign'
import { SearchResult } from './SearchResult'
import { TeamDetail } from './TeamDetail'

const summary = {
  id: 'fb:lg:1',
  sport: 'football',
  name: 'First League',
  type: 'league',
  capabilities: { live: true, events: true, standings: true, bracket: false },
}
const team = { id: 'fb:tm:1', name: 'Northgate', sport: 'football' }
const season = { id: 's', label: '2026', current: true, stages: [] }

describe('ids', () => {
  // The prefix before the first colon decides, case counts, and a known prefix with nothing after
  // it is not an id.
  it.each([
    ['bk:lg:1', 'basketball'],
    ['wt:pl:5', 'tennis'],
    ['FB:tm:1', undefined],
    ['fb', undefined],
  ])('%s belongs to %s', (id, sport) => expect(EntityID.sport(id)).toBe(sport))
})

describe('competitions', () => {
  it('read what a newer service says about them as far as this build knows it', () => {
    // The unreadable tier and stageKind vanish without failing the rest, and the two capabilities
    // not served read as false.
    expect(CompetitionSummary.decode({ ...summary, tier: 'E', stageKind: 5 })).toEqual({
      ...summary,
      capabilities: { ...summary.capabilities, lineups: false, clips: false },
    })
    expect(CompetitionSummary.decode({ ...summary, type: 'friendly' })).toBeUndefined()
    // By rank and not by letter, which would give B, D, S.
    expect((['D', 'B', 'S'] as CompetitionTier[]).sort(CompetitionTier.compare)).toEqual(['S', 'B', 'D'])
  })

  it('keep the readable matches of a bracket but no half-read table', () => {
    const page = {
      competition: summary,
      seasons: [season],
      season,
      standings: [],
      bracket: [{ name: 'Final', events: [{}, Event.encode(match())] }],
      recent: [],
      upcoming: [],
    }
    // The empty object is skipped and the encoded match stays, so one of two rows is left.
    expect(CompetitionDetail.decode(page)?.bracket[0]?.events).toHaveLength(1)
    const row = { participant: team, points: 3 }
    expect(() => CompetitionDetail.decodeOrThrow({ ...page, standings: [{ rows: [row] }] })).toThrow(
      'Missing key: rank',
    )
  })
})

describe('teams and search answers', () => {
  it('may lack players, but a squad is whole or the page fails', () => {
    const page = { team, next: [], last: [], competitions: [summary] }
    expect(TeamDetail.decode(page)?.players).toEqual([])
    // Unlike a bracket, where an unreadable row is skipped, one bad player makes the whole page
    // undecodable.
    expect(TeamDetail.decode({ ...page, players: [{}] })).toBeUndefined()
  })

  it('leave out rows of a sport this build does not know', () => {
    // Two kinds of gap at once: a row of an unknown sport is dropped, and null in place of a list
    // reads as an empty one.
    const answer = { teams: [{ ...team, sport: 'chess' }, team], competitions: [], players: null }
    expect(SearchResult.decode(answer)).toEqual({ teams: [team], competitions: [], players: [] })
    expect(UnknownSportLog.noted).toContain('chess|Participant')
  })
})

describe('reward campaigns', () => {
  const served = {
    id: 'r',
    competitionId: 'es:lg:1',
    title: 'Drops',
    platform: 'newtube',
    sourceUrl: 'HTTPS://example.com/r',
    startsAt: '2026-10-17T15:00:00Z',
    endsAt: '2026-10-17T18:00:00Z',
    summary: '',
  }
  const campaign = RewardCampaign.decodeOrThrow(served)

  it('read an unknown platform as another one', () => {
    for (const platform of ['newtube', 5, null]) {
      expect(RewardCampaign.decode({ ...served, platform })?.platform).toBe('other')
    }
  })

  it('cover the matches of their competition from the first instant to before the last', () => {
    const covers = (startTime: number) =>
      RewardCampaign.covers(campaign, match('esports', 'scheduled', { startTime }))
    // The start counts and the end does not: a match starting at exactly 18:00 UTC is no longer
    // covered.
    expect(
      [campaign.startsAt - 1, campaign.startsAt, campaign.endsAt - 1, campaign.endsAt].map(covers),
    ).toEqual([false, true, true, false])
    expect(RewardCampaign.covers(campaign, match('football'))).toBe(false)
  })

  it('link only to a safe page', () => {
    const link = (sourceUrl: string) => RewardCampaign.sourceURL({ ...campaign, sourceUrl })
    // The scheme is compared without regard to case, and the address comes back as it was served.
    expect(RewardCampaign.sourceURL(campaign)).toBe('HTTPS://example.com/r')
    expect([link('http://example.com'), link('https://a:b@example.com'), link('https://')]).toEqual([
      undefined,
      undefined,
      undefined,
    ])
  })
})

describe('replays', () => {
  // The platform must match in case too, and the address must end with the number of the video, so
  // a start time in the query rules it out.
  it.each([
    ['twitch', 'https://www.twitch.tv/videos/123', true],
    ['twitch', 'https://www.twitch.tv/videos/123?t=1h', false],
    ['twitch', 'https://www.twitch.tv/someone', false],
    ['Twitch', 'https://www.twitch.tv/videos/123', false],
  ])('on %s at %s: a video is %s', (platform, url, isVideo) => {
    expect(Replay.isTwitchVideo({ platform, url, at: 0 })).toBe(isVideo)
  })
})
