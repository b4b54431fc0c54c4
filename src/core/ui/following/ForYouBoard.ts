import type { FollowedTeam } from '../../follows/FollowedTeam'
import { Event, Phase } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { SportMark } from '../../renderers/SportMark'
import { SportOrder } from '../../shell/SportOrder'

/** One row of For you: the followed teams of a sport. */
export interface ForYouGroup {
  sport: Sport
  isFavourite: boolean
  /** In the order of following. */
  teams: readonly FollowedTeam[]
  /** Only then can more teams be found. */
  isServed: boolean
}

/** The block goes by favourites and follows only, so that a tap in it never reorders it. */
export const ForYouBoard = {
  title: 'For you',
  edit: 'Edit',

  /** Teams of a sport that isn't served, or not known yet to be, come last. */
  make(
    teams: readonly FollowedTeam[],
    favourites: readonly Sport[],
    servedSports: readonly Sport[],
  ): ForYouGroup[] {
    const served = servedSports.filter((sport) => SportStyle.of(sport).followed !== undefined)
    const followed = [...new Set(teams.map(({ sport }) => sport))]
    const unserved = followed.filter((sport) => !served.includes(sport))
    const group = (sport: Sport): ForYouGroup => ({
      sport,
      isFavourite: favourites.includes(sport),
      teams: teams.filter((team) => team.sport === sport),
      isServed: served.includes(sport),
    })
    return [...SportOrder.ordered(served, favourites), ...SportOrder.ordered(unserved, favourites)]
      .map(group)
      .filter((row) => row.isFavourite || row.teams.length > 0)
  },

  /** The words of a row's last chip. */
  addTitle: ({ sport, teams }: Pick<ForYouGroup, 'sport' | 'teams'>): string =>
    `${teams.length === 0 ? 'Find' : 'Add'} a ${SportStyle.of(sport).followed}`,

  /** The words of a team's chip. Teams of one name are told apart by their games, or by their sports. */
  chipTitle({ name, sport, title }: FollowedTeam, { teams }: Pick<ForYouGroup, 'teams'>): string {
    const namesakes = teams.filter((team) => team.name === name)
    const tag = namesakes.length > 1 && SportMark.title(title)?.tag
    if (tag) return `${name} ${tag}`
    const isOfMany = namesakes.some((team) => team.sport !== sport)
    return isOfMany ? `${name} (${SportStyle.of(sport).inSentence})` : name
  },

  /** The teams that no crest tells apart: those of one club, as "Arsenal" and "Arsenal Women". */
  crestmates(teams: readonly FollowedTeam[], crest: (teamId: string) => string | undefined): Set<string> {
    const isWithin = (name: string, longer: string) => `${longer} `.startsWith(`${name} `)
    const areMates = (a: FollowedTeam, b: FollowedTeam) =>
      isWithin(a.name, b.name) ||
      isWithin(b.name, a.name) ||
      (crest(a.id) !== undefined && crest(a.id) === crest(b.id))
    const mates = teams.filter((team) => teams.some((other) => other !== team && areMates(team, other)))
    return new Set(mates.map(({ id }) => id))
  },

  /** The teams whose chip shows a live light. */
  liveTeamIds(followed: ReadonlySet<string>, liveEvents: readonly Event[]): Set<string> {
    const sides = liveEvents
      .filter((match) => Phase.isInPlay(match.status.phase) && !Event.restsOvernight(match))
      .flatMap(({ home, away }) => [home, away])
    return new Set(sides.flatMap((side) => (side && followed.has(side.id) ? side.id : [])))
  },
}
