/*
 * Passes reads from pages to the service client, after checking their arguments, and asks the sync
 * engine for replays. An answer or an error of the client reaches the page unwrapped, unlike the
 * page reads of browse.
 */
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { id, isId, refuse, searchText, sport } from '../checks'

const mostReplays = 50

/** Plain reads of the service. They fail as the service client does. */
export function detailApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['detail'] {
  const { client, syncEngine, now } = env
  const sportOrNone = (value: unknown) => (value === undefined || value === null ? undefined : sport(value))
  // An unreadable season or stage is dropped, not refused: season "2025" with stage 7 asks for the
  // season alone.
  const idOrNone = (value: unknown) => (isId(value) ? value : undefined)
  return {
    event: (eventId) => client.event(id(eventId)),
    competition: (competitionId, seasonId, stageId) =>
      client.competition(id(competitionId), idOrNone(seasonId), idOrNone(stageId)),
    team: (teamId) => client.team(id(teamId)),
    player: (playerId) => client.player(id(playerId)),
    search: (text, sportKey) => client.search(searchText(text), sportOrNone(sportKey)),
    searchPlayers: (text, sportKey) => client.searchPlayers(searchText(text), sportOrNone(sportKey)),

    /** Answers once the recordings are read, whether or not that went well. */
    async askReplays(eventIds) {
      // Fifty ids pass and fifty-one are refused. The length is tested before the ids, so an
      // overlong list is not walked through, and one bad id refuses the whole request.
      const isReadable = Array.isArray(eventIds) && eventIds.length <= mostReplays && eventIds.every(isId)
      if (!isReadable) return refuse('a replay ask it cannot read')
      await syncEngine.refreshReplays(now(), [...eventIds])
    },
  }
}
