/*
 * Loads a match for its page and carries out what the page offers: alarm, match night, stream,
 * follow and sharing. Loading remembers the match, and later requests name it by id alone. Those
 * that depend on its start go through plannedEvent, which may bring the stored copy up to date;
 * others take the held copy as it is.
 */
import { AlarmMenuModel } from '../../../core/alarm/AlarmMenuModel'
import { FeatureUse } from '../../../core/metrics/FeatureUse'
import { MatchViewLogic } from '../../../core/stream/MatchViewLogic'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { flag, id, refuse } from '../checks'
import { unfollowMatch } from '../follows/followsApi'
import { loadedEvent, plannedEvent, rememberEvent } from '../loaded'
import { MatchSharing } from './MatchSharing'

const unreadable = 'a match it cannot read'

/** What the match page loads and does. */
export function matchApi(context: Pick<ApiContext, 'env' | 'shareCards' | 'log'>): ApiHandlers['match'] {
  const { env } = context
  const { state, client, alarm, matchNight, streamWindow, followStore, metrics, now } = env
  const sharing = new MatchSharing(context)
  const held = (eventId: unknown) => loadedEvent(state, eventId, unreadable)
  return {
    async load(eventId) {
      const answer = await client.event(id(eventId, unreadable))
      // Needed before the page acts: a match that is in no list could not be found by its id
      // otherwise. A failed load throws above and remembers nothing.
      rememberEvent(state, answer.data)
      return answer
    },

    armAlarm(eventId, lead) {
      // The lead must be one of those offered, compared strictly, so the text "5" does not stand
      // for 5. It is checked before the match, and a request with both wrong is refused for the
      // lead.
      const minutes = AlarmMenuModel.leads.find((offered) => offered === lead)
      if (minutes === undefined) return refuse('an alarm lead it does not offer')
      alarm.arm(plannedEvent(env, eventId, unreadable), minutes)
    },
    /** Also the alarm that a follow made for the match. */
    disarmAlarm: (eventId) => alarm.disarm(id(eventId, unreadable)),

    startMatchNight(eventId) {
      matchNight.start(plannedEvent(env, eventId, unreadable), false)
    },
    stopMatchNight: () => matchNight.stop(),
    setMatchNightOpenStream: (on) => matchNight.setOpenStream(flag(on, 'the stream switch')),

    openStream(eventId) {
      const match = held(eventId)
      const action = MatchViewLogic.openStream(match, now())
      // There may be no action at all, or one that opens nothing; both answer 'unavailable'.
      if (action?.kind !== 'open') return 'unavailable'
      streamWindow.open(match.id, action.target)
      return 'opened'
    },

    followMatch: (eventId) => followStore.followEvent(plannedEvent(env, eventId, unreadable)),
    // A match that is not held is refused here, whereas follows.unfollowEvent still removes the
    // follow by id.
    unfollowMatch: (eventId) => unfollowMatch(env, held(eventId)),

    shareLink: (eventId) => sharing.link(held(eventId)),
    copyCardImage: (eventId) => sharing.copyCard(held(eventId)),
    recordEstimateShown: () => metrics.recordFeature(FeatureUse.estimateShown),
  }
}
