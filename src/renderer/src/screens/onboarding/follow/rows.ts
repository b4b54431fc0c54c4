/*
 * Turns teams and competitions into one row model, so that a list can draw both alike. Names,
 * crests, colours and follow marks are worked out at the time of the call from the reads passed
 * in, so a row shows a changed follow only once it is built again. onToggle sends the request and
 * leaves the model as it was.
 */
import type { CompetitionSummary } from '../../../../../core/model/CompetitionSummary'
import { Participant, type ParticipantRef } from '../../../../../core/model/Participant'
import type { Sport } from '../../../../../core/model/Sport'
import { SearchQuery } from '../../../../../core/nicknames/SearchQuery'
import { SearchResultsList } from '../../../../../core/ui/browse/search/competitionWords'
import { api, send } from '../../../app/bridge'
import { crestPath } from '../../../app/followable/crestPath'
import { teamColours } from '../../../app/plates/sideColours'
import type { ListReads } from '../../../app/remote/usePage'

/** Something to follow, as a row draws it. */
export interface FollowRowModel {
  /**
   * Prefixed with team: or competition:, so the two cannot clash in one list even where their ids
   * are equal.
   */
  key: string
  name: string
  caption?: string | undefined
  crest: string | undefined
  fill: string
  ink: string
  following: boolean
  onToggle: () => void
}

export function teamRow(team: Participant, reads: ListReads): FollowRowModel {
  const { sport, title } = team
  // The badge is split off for the crest, and the slimmer ref is what a toggle later sends.
  const { artwork, ...ref } = Participant.ref(team)
  // The order matters: caption and crest come after the spread and replace clubRow's, even when
  // there is no badge.
  return {
    ...clubRow(ref, sport, reads, title),
    caption: SearchQuery.subtitle(team, reads.registry),
    crest: reads.artwork(artwork?.badge, 'teams'),
  }
}

/** A team that only a table names. */
export function clubRow(
  team: ParticipantRef,
  sport: Sport,
  { info, artwork }: ListReads,
  title?: string,
): FollowRowModel {
  const { id, name } = team
  return {
    key: `team:${id}`,
    name,
    crest: artwork(crestPath(id), 'teams'),
    ...teamColours(id, name, sport),
    following: info.team(id),
    onToggle: () => send(api.onboarding.toggleTeam(team, sport, title)),
  }
}

export function competitionRow(
  competition: CompetitionSummary,
  { info, artwork }: ListReads,
): FollowRowModel {
  // Renamed because artwork is already the function that finds pictures. The logo is preferred,
  // then the badge.
  const { id, name, sport, artwork: images } = competition
  return {
    key: `competition:${id}`,
    name,
    caption: SearchResultsList.competitionCaption(competition),
    crest: artwork(images?.logo ?? images?.badge, 'competitions'),
    ...teamColours(id, name, sport),
    following: info.competition(id),
    onToggle: () => send(api.onboarding.toggleCompetition(id)),
  }
}
