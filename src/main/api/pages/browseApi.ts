/*
 * Serves the browsing pages: it loads teams, competitions, players, live matches and searches, and
 * lets a page follow a competition or moment, open a pack or set a follow's level. Input is
 * checked before the service is asked or a store is changed. Page reads go through RemotePage,
 * which turns a failed read into part of the answer, while refused input rejects the call.
 */
import { FollowedMoment } from '../../../core/follows/FollowedMoment'
import { FeatureUse } from '../../../core/metrics/FeatureUse'
import { AlertLevel } from '../../../core/model/AlertLevel'
import { CompetitionSummary } from '../../../core/model/CompetitionSummary'
import type { Envelope } from '../../../core/networking/Envelope'
import { allSearchScope } from '../../../core/nicknames/SearchScope'
import { FollowPackImporter } from '../../../core/packs/FollowPackImporter'
import { AppSettings } from '../../../core/settings/AppSettings'
import { AlertLevelEditor } from '../../../core/ui/alerts/AlertLevelEditor'
import { BrowseLiveModel } from '../../../core/ui/browse/BrowseLiveModel'
import { MomentChooser } from '../../../core/ui/browse/MomentChooser'
import { BrowseSearch } from '../../../core/ui/browse/search/BrowseSearch'
import { RemotePage } from '../../../core/ui/remote/RemotePage'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { decoded, followKey, id, refuse, searchText, sport, storedForm } from '../checks'

/** What Browse and the pages of teams, players and competitions load. A read that fails is part of its answer. */
export function browseApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['browse'] {
  const { client, state, followStore, settingsStore, aliasStore, metrics, now } = env
  const levels = new AlertLevelEditor(settingsStore, followStore)
  // A read that ends in a 503, for instance, resolves to an answer with no sources and the text
  // "Server error 503". The callers check the id before they get here, so a refusal is not wrapped
  // this way.
  const page = <T>(read: () => Promise<Envelope<T>>) => RemotePage.load(state, read)
  return {
    team(value) {
      const teamId = id(value, 'a team it does not know')
      return page(() => client.team(teamId))
    },
    competition(value, season, stage) {
      const competitionId = id(value, 'a competition it does not know')
      // The two are independent: null for the season and "final" for the stage asks the service
      // for the stage alone.
      const [seasonId, stageId] = [season, stage].map(seasonOrNone)
      return page(() => client.competition(competitionId, seasonId, stageId))
    },
    player(value) {
      const playerId = id(value, 'a player it does not know')
      return page(() => client.player(playerId))
    },

    search(text, sportKey, value) {
      const query = searchText(text)
      const key = sport(sportKey)
      const scope =
        allSearchScope.find((known) => known === value) ?? refuse('a search scope it does not know')
      return BrowseSearch.answer(query, key, scope, { client, state, aliases: aliasStore.table })
    },
    liveNow: () => BrowseLiveModel.load(client, state, now()),

    followCompetition(value) {
      // Here the page sends the whole competition, which need not be in the catalogue. An id alone
      // is refused, as the other fields are missing.
      const competition = decoded(CompetitionSummary, value, 'a competition it does not know')
      const level = AppSettings.competitionLevel(settingsStore.settings, competition.sport)
      return followStore.followCompetition(competition, level)
    },

    /** Follows the moment, or no longer. */
    followMoment(value) {
      const moment = decoded(FollowedMoment, storedForm(value), 'a moment it does not know')
      // Empty texts are refused separately from the decoding, before an id is formed from the
      // moment.
      if (moment.scope === '' || moment.name === '') refuse('a moment it does not know')
      const momentId = FollowedMoment.id(moment)
      // Comes before the limit, so a person with twenty moments can still drop one. Choosing the
      // seventh again unfollows it, and then a new one fits.
      if (followStore.isFollowingMoment(momentId)) {
        followStore.unfollowMoment(momentId)
        return 'unfollowed'
      }
      if (!MomentChooser.canAdd(followStore.state)) return 'limit'
      const answer = followStore.followMoment(moment)
      // Counted for an actual new follow, not for other answers of the store.
      if (answer === 'followed') metrics.recordFeature(FeatureUse.momentFollowed(moment.kind))
      return answer
    },

    async openPack(value) {
      const packId = id(value, 'a pack it does not know')
      const { ids, name } =
        state.packs.find((pack) => pack.id === packId) ?? refuse('a pack it has not loaded')
      const { state: follows } = followStore
      // The pack gives ids without names, so it is previewed like a link; the names shown come out
      // of the preview, such as the catalogue's name for a competition.
      const link = { ids, names: {}, generation: follows.footballGeneration }
      const preview = await FollowPackImporter.previewLink(link, aliasStore.table, client, state, follows)
      // The name of the served pack replaces the title that the preview came with.
      return { ...preview, title: name }
    },

    setLevel(value, level) {
      const key = followKey(value)
      if (key.kind === 'moment') refuse('a follow with no level')
      // No level means that the follow gives up its own, and setLevel is called with undefined. A
      // level that cannot be decoded is refused instead of being taken as none.
      const chosen =
        level === undefined || level === null
          ? undefined
          : decoded(AlertLevel, level, 'a level it does not know')
      levels.setLevel(chosen, key)
    },
  }
}

/** A stage is refused in the same words. */
function seasonOrNone(value: unknown): string | undefined {
  // An empty text does not count as absent and is refused.
  return value === undefined || value === null ? undefined : id(value, 'a season it does not know')
}
