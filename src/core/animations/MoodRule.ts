import type { FollowsState } from '../follows/FollowsState'
import { strictLeader } from '../happenings/strictLeader'
import type { Event } from '../model/Event'
import { otherSide, type Side, sides } from '../model/Incident'
import type { MomentKind } from '../moments/MomentKind'
import type { PresentationEntry } from './PresentationEntry'
import type { SceneVariant } from './RecipeDurations'

export type SceneMood = 'celebrate' | 'commiserate' | 'neutral'

export interface MoodLayer {
  readonly mood: SceneMood
  /** The person's side, for either mood. */
  readonly moodSide?: Side
}

type Follows = Pick<FollowsState, 'teams' | 'players'>
type Shown = { readonly spoilerSafe: boolean; readonly variant: SceneVariant }
type Winner = (entry: PresentationEntry) => Side | undefined

const credited: Winner = ({ beneficiarySide, side }) => beneficiarySide ?? side
const stated: Winner = ({ side }) => side
const opponent: Winner = ({ side }) => side && otherSide(side)
const leader: Winner = ({ scoreAfter, context }) => strictLeader(scoreAfter ?? context.score)

/** Who may be glad of a moment. Kinds that aren't listed stir nobody. */
const winners: Readonly<Partial<Record<MomentKind, Winner>>> = {
  goal: credited,
  penalty_scored: credited,
  shootout_scored: credited,
  three_pointer: credited,
  buzzer_beater: credited,
  lead_change: credited,
  touchdown: credited,
  safety: credited,
  shootout_goal: credited,
  try: credited,
  converted_try: credited,
  wicket: credited,
  scoring_run: credited,
  own_goal: ({ beneficiarySide }) => beneficiarySide,
  map_result: stated,
  series_result: stated,
  shootout_final: stated,
  awarded_result: stated,
  walkover: stated,
  final: stated,
  final_overtime: stated,
  final_shootout: stated,
  result: stated,
  penalty_missed: opponent,
  shootout_missed: opponent,
  goal_disallowed: opponent,
  full_time: leader,
  final_after_extra_time: leader,
}

/** What a moment means to the person who watches. */
export const MoodRule = {
  /** The side that the person is on. Who follows both sides is on neither. */
  mySide(event: Event, { teams, players }: Follows): Side | undefined {
    const sidesOf = (isMine: (id: string) => boolean) =>
      sides.filter((side) => event[side] !== undefined && isMine(event[side].id))
    const byTeam = sidesOf((id) => teams.some((team) => team.id === id))
    const mine =
      byTeam.length > 0 ? byTeam : sidesOf((id) => players.some(({ teamIds }) => teamIds.includes(id)))
    return mine.length === 1 ? mine[0] : undefined
  },

  /** A short cut has no time for a mood; a still has. */
  mood(entry: PresentationEntry, mySide: Side | undefined, { spoilerSafe, variant }: Shown): SceneMood {
    if (!mySide || spoilerSafe || variant === 'compact') return 'neutral'
    const { kind } = entry.key
    // The other side's red card is no reason to cheer.
    if (kind === 'red_card' || kind === 'second_yellow') {
      return entry.side === mySide ? 'commiserate' : 'neutral'
    }
    const winner = winners[kind]?.(entry)
    if (!winner) return 'neutral'
    return winner === mySide ? 'celebrate' : 'commiserate'
  },

  layer(entry: PresentationEntry, event: Event | undefined, follows: Follows, shown: Shown): MoodLayer {
    const mySide = event && MoodRule.mySide(event, follows)
    const mood = MoodRule.mood(entry, mySide, shown)
    return mood === 'neutral' ? { mood } : { mood, moodSide: mySide }
  },
}
