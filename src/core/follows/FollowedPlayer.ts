/*
 * Reads, writes and builds a followed player, together with the teams he plays for. Those
 * `teamIds` matter beyond display: `FollowsState.participantIds` adds them to the followed teams,
 * so a player's matches are found through his teams and not through his own id. The effective
 * level comes from the shared level resolution.
 */
import { withoutUndefined } from '../base/values'
import {
  arrayCodec,
  boolCodec,
  codecApi,
  enumCodec,
  intCodec,
  lenient,
  lenientDefault,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { AlertKind } from '../model/AlertKind'
import { AlertLevel } from '../model/AlertLevel'
import { AlertLevelResolution } from '../model/AlertLevelResolution'
import { ReminderRule } from '../model/ReminderRule'
import { Sport } from '../model/Sport'
import { alertKindsField, holdsStartingSoon, reminderField } from './followFields'

/** The scenes of a player's matches: his own incidents, or the whole match while he is on. */
export const PlayerAnimationScope = codecApi(enumCodec(['playerEvents', 'wholeMatch']))
export type PlayerAnimationScope = TypeOf<typeof PlayerAnimationScope>

/**
 * A row with neither `reminder` nor `alertKinds` ends with the reminder off, where the same row
 * read as a team inherits the default. Once the member exists, even as null, the kinds no longer
 * decide it.
 */
const player = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    sport: required(Sport.codec),
    title: optional(stringCodec),
    teamIds: withDefault(arrayCodec(stringCodec), () => []),
    /** In the order of `teamIds`. */
    teamNames: withDefault(arrayCodec(stringCodec), () => []),
    position: optional(stringCodec),
    number: optional(intCodec),
    country: optional(stringCodec),
    alertKinds: alertKindsField(AlertKind.playerDefaults),
    animationScope: lenientDefault(PlayerAnimationScope.codec, () => 'playerEvents'),
    animateMatchStartEnd: withDefault(boolCodec, () => false),
    calendar: optional(boolCodec),
    // No sport's defaults for players turned the reminder on, so a row without kinds had it off.
    reminder: reminderField((row) => (holdsStartingSoon(row) ? undefined : ReminderRule.off)),
    sound: lenient(stringCodec),
    level: lenient(AlertLevel.codec),
  }),
)
export type FollowedPlayer = TypeOf<typeof player>

/**
 * What `make` can fill in. `teamIds`, `teamNames` and `alertKinds` must come from the caller,
 * although the codec has defaults for them.
 */
type Scenes = 'animationScope' | 'animateMatchStartEnd'

export const FollowedPlayer = {
  ...player,
  make: (fields: Omit<FollowedPlayer, Scenes> & Partial<Pick<FollowedPlayer, Scenes>>): FollowedPlayer =>
    withoutUndefined({ animationScope: 'playerEvents', animateMatchStartEnd: false, ...fields }),
  effectiveLevel: AlertLevelResolution.playerEffectiveLevel,
}
