import type { FollowedTeam } from '../../follows/FollowedTeam'
import { type Event, Phase } from '../../model/Event'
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
    const names = new Set(teams.map(({ name }) => name))
    /** Who shares a crest, or begins with the name of the same team. */
    const families = new Map<string, string[]>()
    for (const { id, name } of teams) {
      const words = name.split(' ')
      const clubs = words
        .map((_, last) => words.slice(0, last + 1).join(' '))
        .filter((club) => names.has(club))
      for (const mark of [...clubs, crest(id)]) {
        if (mark !== undefined) families.set(mark, [...(families.get(mark) ?? []), id])
      }
    }
    return new Set([...families.values()].filter((ids) => ids.length > 1).flat())
  },

  /** The teams whose chip shows a live light. */
  liveTeamIds(followed: ReadonlySet<string>, liveEvents: readonly Event[]): Set<string> {
    const sides = liveEvents
      .filter((match) => Phase.isInPlay(match.status.phase))
      .flatMap(({ home, away }) => [home, away])
    return new Set(sides.flatMap((side) => (side && followed.has(side.id) ? side.id : [])))
  },
}
