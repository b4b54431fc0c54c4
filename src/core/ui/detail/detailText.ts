import type { PlayerAnimationScope } from '../../follows/FollowedPlayer'
import { type Event, Phase } from '../../model/Event'
import type { Player } from '../../model/Player'
import type { Sport } from '../../model/Sport'
import { joinKnown } from '../../nicknames/joinKnown'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { countryName } from '../../text/countryName'

export const PlayerText = {
  /** "7  Saka": the number stands apart from the name. */
  squadTitle: ({ number, name }: Player): string => (number === undefined ? name : `${number}  ${name}`),

  /** "Football, England, Attacker, Arsenal" */
  searchSubtitle: (player: Player, registry: RendererRegistry): string =>
    joinKnown(
      typeName(player, registry),
      countryName(player.country),
      player.position,
      player.teams[0]?.name,
    ),

  /** "Football, #7, Attacker, England" */
  headerLine: (player: Player, registry: RendererRegistry): string =>
    joinKnown(
      typeName(player, registry),
      player.number === undefined ? undefined : `#${player.number}`,
      player.position,
      countryName(player.country),
    ),

  esportsNote: (teamName?: string): string =>
    `PandaScore's free plan has no per-player match data. Alerts follow ${teamName ?? 'their team'}'s matches.`,

  squadLabel: (sport: Sport): string => (sport === 'football' ? 'Squad' : 'Roster'),
}

const typeName = ({ sport, title }: Player, registry: RendererRegistry): string =>
  registry.renderer(sport).typeName(title)

export const TeamView = {
  /** The flag and the country follow as pieces of their own, after the comma. */
  headerTypeText: (typeName: string, country?: string): string => (country ? `${typeName},` : typeName),
}

/** The matches to come of a competition's page. The service keeps a match among them until it ends. */
export const CompetitionDetailRows = {
  sections(upcoming: readonly Event[]): { label: string; matches: Event[] }[] {
    const isInPlay = ({ status }: Event) => Phase.isInPlay(status.phase)
    return [
      { label: 'Live', matches: upcoming.filter(isInPlay) },
      { label: 'Upcoming', matches: upcoming.filter((match) => !isInPlay(match)) },
    ].filter(({ matches }) => matches.length > 0)
  },
}

/** Which scenes a followed player brings. */
export const PlayerAnimationControls = {
  scopes: ['playerEvents', 'wholeMatch'] satisfies PlayerAnimationScope[] as readonly PlayerAnimationScope[],
  title: (scope: PlayerAnimationScope): string =>
    scope === 'playerEvents' ? 'Player events' : 'Whole match while playing',
  /** The moments of other sports name no players, so there would be nothing to show. */
  isOffered: ({ sport }: Pick<Player, 'sport'>): boolean => sport === 'football',
  esportsCaption: 'Animations need a team or match follow.',
}
