/*
 * Describes the made-up followers whose fortnights the test plays, and turns each one's choices
 * into the follows a Resident starts with. The same sides and competitions also go into the
 * Fortnight, so the matches played and the teams followed come from one list. The ordinary run
 * takes the first list for three days; setting FORTNIGHTS adds the busy people and plays all
 * fourteen. Nobody here states what should be heard: verdict works that out from the settings and
 * the matches, so a new person needs no expectations of their own.
 */
import type { Team } from '../../../service/season/World'
import { FollowedCompetition } from '../../core/follows/FollowedCompetition'
import { FollowedTeam } from '../../core/follows/FollowedTeam'
import { AlertLevel } from '../../core/model/AlertLevel'
import type { AppSettings } from '../../core/settings/AppSettings'
import { ShieldState } from '../../core/settings/ShieldState'
import { allSidesOf, competitionOf, sidesOf } from './Fortnight'
import type { Journey } from './Journey'

export interface Person {
  /**
   * Ends the test's title and is part of the Resident's seed, so another wording gives that
   * resident another seed. The Fortnight's seed leaves it out.
   */
  name: string
  /**
   * May be empty for somebody who follows competitions alone.
   */
  sides: readonly Team[]
  /** By their ids. */
  competitions: readonly string[]
  /**
   * Minutes count from local midnight: an overnightMinute of 8 * 60 = 480 makes verdict expect the
   * digest at eight in the morning. Quiet hours may run past midnight, as from 1320 to 480.
   */
  settings: Partial<AppSettings>
  /** Every evening's. */
  journey?: Journey
}

/**
 * Shared by everybody, as verdict finds the start of a digest's day in this zone and falls back to
 * UTC without one.
 */
const timeZoneId = 'Europe/Berlin'

/** Together they follow every sport. */
export const people: readonly Person[] = [
  {
    name: 'who wants to hear everything',
    sides: sidesOf('fb:lg:39', 'ru:lg:14400', 'hb:lg:33973', 'nb:lg:1'),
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
    sides: sidesOf('es:lg:6', 'cr:lg:2', 'vb:lg:83331'),
    competitions: ['fo:lg:1'],
    settings: { timeZoneId, quietHours: { enabled: true, startMinutes: 22 * 60, endMinutes: 8 * 60 } },
  },
  {
    name: 'who watches the recordings of two teams',
    sides: sidesOf('fb:lg:140', 'at:lg:1', 'ih:lg:49291', 'bb:lg:1'),
    competitions: [],
    settings: {
      timeZoneId,
      shield: ShieldState.make({
        follows: sidesOf('fb:lg:140', 'at:lg:1').map(({ id }) => ({ kind: 'team', id })),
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
    name: 'who follows competitions alone',
    sides: [],
    competitions: ['fb:lg:128', 'fb:lg:3', 'ru:lg:11847'],
    settings: { timeZoneId },
  },
  {
    name: 'who wants to know no result',
    sides: sidesOf('fb:lg:78', 'af:lg:1'),
    competitions: [],
    settings: { timeZoneId, spoilerMode: true },
  },
  {
    name: 'who sits on a train every evening',
    sides: allSidesOf('fb:lg:39', 'fb:lg:140'),
    competitions: [],
    settings: { timeZoneId },
    journey: { answers: [2, 20], breaks: 0.1 },
  },
  {
    name: 'whose network comes and goes',
    sides: allSidesOf('fb:lg:135'),
    competitions: ['fb:lg:3'],
    settings: { timeZoneId },
    journey: { answers: [1, 2], gaps: 10 },
  },
]

/** With so much to follow that the ordinary run has no time for them. */
export const busyPeople: readonly Person[] = [
  {
    name: 'who follows baseball and tennis as a whole',
    sides: [],
    competitions: ['bb:lg:1', 'wt:lg:2'],
    settings: { timeZoneId },
  },
  {
    name: 'who follows more teams than one question takes',
    sides: [
      ...allSidesOf(
        'af:lg:1',
        'at:lg:1',
        'cr:lg:4',
        'fb:lg:39',
        'fb:lg:61',
        'fb:lg:78',
        'fb:lg:135',
        'fb:lg:140',
      ),
      ...allSidesOf('hb:lg:29718', 'hb:lg:33973', 'ru:lg:11847', 'ru:lg:14400', 'ru:lg:44185'),
      ...allSidesOf('vb:lg:76523', 'vb:lg:83331', 'vb:lg:215236', 'wt:lg:1'),
    ],
    competitions: [],
    settings: { timeZoneId },
  },
]

export function followsOf({ sides, competitions }: Person) {
  // The verdict expects the start and the result of each match to be told, whatever the level, so
  // a lower one could make intended silence count as a fault.
  const level = 'everyMoment'
  return {
    teams: sides.map(({ id, name, sport }) => {
      // Worked out for each team, since the kinds depend on its sport as well as on the level.
      const alertKinds = AlertLevel.teamAlertKinds(level, sport)
      return FollowedTeam.make({ id, name, sport, level, alertKinds })
    }),
    competitions: competitions.map(competitionOf).map(({ id, name, sport }) => {
      return FollowedCompetition.make({ id, name, sport, level })
    }),
  }
}
