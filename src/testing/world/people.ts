import { FollowedCompetition } from '../../core/follows/FollowedCompetition'
import { FollowedTeam } from '../../core/follows/FollowedTeam'
import { AlertLevel } from '../../core/model/AlertLevel'
import type { AppSettings } from '../../core/settings/AppSettings'
import { ShieldState } from '../../core/settings/ShieldState'
import { competitionOf, sideOf } from './Fortnight'

/** Somebody with their follows, each named by its competition: of `sides`, the first that plays in it. */
export interface Person {
  name: string
  sides: readonly string[]
  competitions: readonly string[]
  settings: Partial<AppSettings>
}

const timeZoneId = 'Europe/Berlin'

/** Together they follow every sport. */
export const people: readonly Person[] = [
  {
    name: 'who wants to hear everything',
    sides: ['fb:lg:39', 'ru:lg:14400', 'hb:lg:33973', 'nb:lg:1'],
    competitions: ['fb:lg:143'],
    settings: {
      timeZoneId,
      digests: {
        weeklyEnabled: true,
        weeklyDay: 2,
        weeklyMinute: 9 * 60,
        overnightEnabled: true,
        overnightMinute: 8 * 60,
      },
    },
  },
  {
    name: 'who sleeps from ten to eight',
    sides: ['es:lg:6', 'cr:lg:2', 'vb:lg:83331'],
    competitions: ['fo:lg:1'],
    settings: { timeZoneId, quietHours: { enabled: true, startMinutes: 22 * 60, endMinutes: 8 * 60 } },
  },
  {
    name: 'who watches the recordings of two teams',
    sides: ['fb:lg:140', 'at:lg:1', 'ih:lg:49291', 'bb:lg:1'],
    competitions: [],
    settings: {
      timeZoneId,
      shield: ShieldState.make({
        follows: ['fb:lg:140', 'at:lg:1'].map((id) => ({ kind: 'team', id: sideOf(id).id })),
      }),
      digests: {
        weeklyEnabled: false,
        weeklyDay: 2,
        weeklyMinute: 0,
        overnightEnabled: true,
        overnightMinute: 10 * 60,
      },
    },
  },
  {
    name: 'who wants to know no result',
    sides: ['fb:lg:78', 'af:lg:1'],
    competitions: [],
    settings: { timeZoneId, spoilerMode: true },
  },
]

export function followsOf({ sides, competitions }: Person) {
  const level = 'everyMoment'
  return {
    teams: sides.map(sideOf).map(({ id, name, sport }) => {
      const alertKinds = AlertLevel.teamAlertKinds(level, sport)
      return FollowedTeam.make({ id, name, sport, level, alertKinds })
    }),
    competitions: competitions.map(competitionOf).map(({ id, name, sport }) => {
      return FollowedCompetition.make({ id, name, sport, level })
    }),
  }
}
