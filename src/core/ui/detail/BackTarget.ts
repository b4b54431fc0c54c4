/*
 * Decides where Back leads and builds the title and mark that stand for that place. The route
 * comes from the stack: with two or more screens it is the last but one, and with a single screen
 * it is the tab below. The label for that route is either fixed, carried by the route, or reported
 * by the screen itself under its route key. The builders for competitions, teams, matches and
 * players make labels of that same shape.
 */
import { withoutUndefined } from '../../base/values'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Event } from '../../model/Event'
import { Participant, type ParticipantRef } from '../../model/Participant'
import type { Player } from '../../model/Player'
import type { Sport } from '../../model/Sport'
import { BadgeCode } from '../../renderers/BadgeCode'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { Route, type TabRoute } from '../../shell/Route'
import type { ChipCrest, ScreenLabel, ScreenMark } from '../../shell/ScreenLabel'
import { IdentityResolver } from '../../theme/IdentityResolver'
import { MatchSections } from '../match/MatchSections'

const fallbackTitle = 'Back'

/**
 * Keyed by every tab kind, so a new tab doesn't compile until it has a label.
 */
const tabs: Record<TabRoute['kind'], ScreenLabel> = {
  following: { title: 'Following', mark: { kind: 'symbol', name: 'star.fill' } },
  competitions: { title: 'Competitions', mark: { kind: 'symbol', name: 'trophy.fill' } },
  browse: { title: 'Browse', mark: { kind: 'symbol', name: 'magnifyingglass' } },
}

/** Where Back lands, and what names that place. */
export const BackTarget = {
  /** Nothing while no screen is pushed. */
  route: (stack: readonly Route[], tab: TabRoute): Route | undefined =>
    stack.length === 0 ? undefined : (stack.at(-2) ?? tab),

  /** Nothing until the screen has told its name. */
  label(route: Route, reported: ReadonlyMap<string, ScreenLabel>): ScreenLabel | undefined {
    // Tabs come first because their labels are fixed and need no report. The check also narrows
    // the route, so that its kind can index the table.
    if (Route.isTab(route)) return tabs[route.kind]
    // A follow pack is named by the preview in its route, so its name is there at once. Other
    // screens give undefined until the map holds their key.
    if (route.kind !== 'followPack') return reported.get(Route.key(route))
    return { title: route.preview.title, mark: { kind: 'symbol', name: 'square.stack.fill' } }
  },

  title: (label?: ScreenLabel): string => label?.title ?? fallbackTitle,
  spoken: (label?: ScreenLabel): string => (label ? `Back to ${label.title}` : fallbackTitle),

  competition: ({ name, sport, artwork }: CompetitionSummary): ScreenLabel => ({
    title: name,
    mark: withoutUndefined({ kind: 'logo', path: artwork?.logo, sport }),
  }),

  team: (team: Participant, registry: RendererRegistry): ScreenLabel => ({
    title: team.name,
    mark: { kind: 'crest', crest: crest(Participant.ref(team), team.sport, registry) },
  }),

  match: (match: Event, registry: RendererRegistry): ScreenLabel => ({
    title: registry.renderer(match.sport).fixtureText(match),
    mark: matchMark(match, registry),
  }),

  player: ({ name, sport, teams: [team] }: Player): ScreenLabel => ({
    title: name,
    mark: { kind: 'player', name, sport, ...(team && { teamId: team.id, teamName: team.name }) },
  }),
}

/** Two crests, unless a side is open or the sport has no clubs. */
function matchMark({ sport, title, home, away }: Event, registry: RendererRegistry): ScreenMark {
  // This compares the kind of match sections, not the sport's id: the id is "formula-1" while the
  // value tested is "formula1".
  const hasClubs = !['tennis', 'formula1'].includes(MatchSections.of(sport))
  // Past this line both sides are known, so a mark of kind "crests" never lacks one.
  if (!hasClubs || !home || !away) return withoutUndefined({ kind: 'sport', sport, title })
  return { kind: 'crests', home: crest(home, sport, registry), away: crest(away, sport, registry) }
}

/**
 * A side without a badge gets an image path made from its id, so "fb:tm:1" becomes
 * "/v1/img/team/fb:tm:1". The code and the colour are worked out in either case.
 */
function crest(side: ParticipantRef, sport: Sport, registry: RendererRegistry): ChipCrest {
  return {
    artwork: side.artwork?.badge ?? `/v1/img/team/${side.id}`,
    code: BadgeCode.make(side, registry.renderer(sport)),
    fill: IdentityResolver.team(side.id, side.name, sport).primary,
  }
}
