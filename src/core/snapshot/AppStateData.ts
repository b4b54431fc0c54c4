import type { CompetitionDetail } from '../model/CompetitionDetail'
import type { CompetitionSummary } from '../model/CompetitionSummary'
import type { Event } from '../model/Event'
import type { PlayerDetail } from '../model/Player'
import type { PlayerStatus } from '../model/PlayerStatus'
import type { RewardCampaign } from '../model/RewardCampaign'
import type { ServedPack } from '../model/ServedPack'
import type { BySport } from '../model/Sport'
import type { SportInfo } from '../model/SportInfo'
import type { TeamDetail } from '../model/TeamDetail'
import type { ServerNotice } from '../networking/Envelope'
import type { ReplayLink } from '../shield/ReplayLink'

type ById<T> = Readonly<Record<string, T>>

/** The data of the application state. A value is never changed in place, only replaced whole. */
export interface AppStateData {
  /** The matches of the last live answer. */
  liveEvents: readonly Event[]
  /** When the service last refreshed the live answer. Absent while there is nothing to ask about. */
  updatedAt: number | undefined
  isStale: boolean
  sources: readonly string[]
  /** Why the last live read failed. */
  lastError: string | undefined
  /** Why the list of sports could not be read. */
  catalogError: string | undefined
  /** Why a sport's list of competitions could not be read. */
  catalogSportErrors: BySport<string>
  /** Why the details of what is followed could not all be read. */
  referenceError: string | undefined
  isOffline: boolean
  /** The main window or the flyout is open. */
  isPopoverOpen: boolean
  teamDetails: ById<TeamDetail>
  competitionDetails: ById<CompetitionDetail>
  playerDetails: ById<PlayerDetail>
  /** By followed moment. */
  momentEvents: ById<readonly Event[]>
  /** By match, then by player. */
  playerStatus: ById<ById<PlayerStatus>>
  /** The snapshot's baseline as of the last tick. */
  knownEvents: ById<Event>
  /** The snapshot's trimmed copies of matches to catch up on. */
  catchUpCopies: ById<Event>
  /** By match. */
  replays: ById<ReplayLink>
  sports: readonly SportInfo[]
  /** A sport without a member has not loaded. */
  catalog: BySport<readonly CompetitionSummary[]>
  packs: readonly ServedPack[]
  rewards: readonly RewardCampaign[]
  /** The campaigns have been read at least once. */
  rewardsLoaded: boolean
  /** The kinds of artwork that the service can serve now, as it names them. */
  artworkKinds: readonly string[]
  notice: ServerNotice | undefined
  /** The latest football generation that the service named, once it is beyond doubt. */
  footballGeneration: number | undefined
}

/** Names every member, in the order in which the windows' snapshots carry them. */
export const initialData: Readonly<AppStateData> = {
  liveEvents: [],
  updatedAt: undefined,
  isStale: false,
  sources: [],
  lastError: undefined,
  catalogError: undefined,
  catalogSportErrors: {},
  referenceError: undefined,
  isOffline: false,
  isPopoverOpen: false,
  teamDetails: {},
  competitionDetails: {},
  playerDetails: {},
  momentEvents: {},
  playerStatus: {},
  knownEvents: {},
  catchUpCopies: {},
  replays: {},
  sports: [],
  catalog: {},
  packs: [],
  rewards: [],
  rewardsLoaded: false,
  artworkKinds: [],
  notice: undefined,
  footballGeneration: undefined,
}
