/*
 * Plays one night from Saturday 18:00 to Sunday noon and compares everything heard with a short
 * list. Matches, a postponement, results and a sleeping computer are fed in between the turns of
 * the clock. The order of `serve` and `turnTo` matters, because each turn works on the matches
 * served last.
 */
import { expect, it } from 'vitest'
import { berlin as at, Evening } from '../../testing/Evening'
import { match, side } from '../../testing/match'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'

const teams = ['Northgate', 'Eastham', 'Westbury'].map((name, i) =>
  FollowedTeam.make({ id: `fb:tm:${i}`, name, sport: 'football', alertKinds: new Set() }),
)
/**
 * Team and start are both part of the id, so the two Eastham fixtures stay separate matches.
 */
const fixture = (team: number, opponent: string, startTime: number) =>
  match('football', 'scheduled', {
    id: `fb:m:${team}:${startTime}`,
    startTime,
    home: side(`fb:tm:${team}`, teams[team]!.name),
    away: side(`fb:tm:${opponent}`, opponent),
  })

it('tells the person what matters, when it matters, through the night of the clock change', () => {
  const early = fixture(0, 'Southport', at(24, 20))
  const alsoEarly = fixture(1, 'Milford', at(24, 20))
  const late = fixture(2, 'Lowland', at(24, 21, 30))
  const atNight = fixture(1, 'Highfield', at(25, 4))
  const nextWeek = fixture(0, 'Westbury', at(28, 20))
  // Quiet hours run from 23:00 across midnight to 07:00. Weekly day 1 is Sunday here, so that
  // digest comes on the 25th at 09:00.
  const evening = new Evening(at(24, 18), FollowsState.make({ teams }), {
    quietHours: { enabled: true, startMinutes: 23 * 60, endMinutes: 7 * 60 },
    digests: {
      weeklyEnabled: true,
      weeklyDay: 1,
      weeklyMinute: 9 * 60,
      overnightEnabled: true,
      overnightMinute: 8 * 60,
    },
  })
  evening.campaigns = [
    {
      id: 'cup-drops',
      competitionId: late.competitionId,
      title: 'Cup drops',
      platform: 'twitch',
      sourceUrl: 'https://drops.example/cup',
      startsAt: at(25, 2, 30),
      endsAt: at(26, 0),
      summary: '',
    },
  ]
  evening.serve(early, alsoEarly, late, atNight, nextWeek)

  // The two matches at 20:00 share one reminder at 19:45.
  evening.turnTo(at(24, 20, 30))
  expect(evening.heard).toEqual([
    'Sat 24 Oct 19:45 | 2 matches at 20:00 | Northgate v Southport, Eastham v Milford',
  ])

  // Postponed before 21:15, when its reminder would have come, so this match is never heard of.
  evening.serve({ ...late, status: { phase: 'postponed' } })
  evening.turnTo(at(24, 23))
  const finished = { status: { phase: 'finished' as const }, score: { home: 2, away: 1 } }
  evening.serve({ ...early, ...finished }, { ...alsoEarly, ...finished })
  evening.turnTo(at(25, 6))
  // Results that arrived after 23:00 and the 03:45 reminder for the 04:00 match all stay silent.
  expect(evening.heard.length).toBe(1)

  // The reward was due as the quiet hours ended, and the computer slept.
  evening.serve({ ...atNight, ...finished })
  evening.sleepUntil(at(25, 7, 40))
  evening.turnTo(at(25, 12))
  // The reward is told on waking at 07:40, the three results together at 08:00, and the week
  // counts only the match on the 28th.
  expect(evening.heard.slice(1)).toEqual([
    'Sun 25 Oct 07:40 | Rewards open: Cup drops | Twitch',
    'Sun 25 Oct 08:00 | Overnight: 3 results | Northgate 2–1 Southport · Eastham 2–1 Milford · Eastham 2–1 Highfield',
    'Sun 25 Oct 09:00 | Your week: 1 match | 1 football\nOpen My Week',
  ])
})
