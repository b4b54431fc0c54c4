import { lookUp } from '../../../core/base/lookUp'
import type { Event } from '../../../core/model/Event'
import type { ReminderRule } from '../../../core/model/ReminderRule'
import { MatchReminderState } from '../../../core/ui/alerts/MatchReminderState'
import type { AppEnvironment } from '../../environment/AppEnvironment'

/** Follows and unfollows single matches. A match's own reminder goes with its last follow, and comes back with it. */
export class MatchFollower {
  private readonly droppedRules = new Map<string, ReminderRule>()

  constructor(private readonly env: AppEnvironment) {}

  follow(match: Event): void {
    const { followStore } = this.env
    // Whoever has set its bell since has chosen anew.
    const rule = followStore.isFollowingEvent(match.id) ? undefined : this.droppedRules.get(this.keyOf(match))
    followStore.followEvent(match)
    this.droppedRules.delete(this.keyOf(match))
    if (rule && !this.ownRule(match)) this.setRule(rule, match)
  }

  /** The bell would otherwise show a reminder that can't come. */
  unfollow(match: Event): void {
    const { followStore } = this.env
    const rule = this.ownRule(match)
    const dropsTheRule = MatchReminderState.dropsTheRule(match, followStore.active)
    followStore.unfollowEvent(match.id)
    if (!rule || !dropsTheRule) return
    this.droppedRules.set(this.keyOf(match), rule)
    this.setRule(undefined, match)
  }

  private ownRule({ id }: Event): ReminderRule | undefined {
    return lookUp(this.env.settingsStore.settings.matchReminderRules, id)?.rule
  }

  private setRule(rule: ReminderRule | undefined, { id, startTime }: Event): void {
    const { env } = this
    env.settingsStore.setMatchReminder(rule, id, startTime, env.now(), env.knownMatchStarts())
  }

  /** Another football source gives the ids to other matches. */
  private keyOf({ id }: Event): string {
    return `${this.env.followStore.state.footballGeneration} ${id}`
  }
}
