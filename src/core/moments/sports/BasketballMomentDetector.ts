/*
 * Classifies a basketball play by its points, its detail and its place among the other plays, and
 * hands that rule to playSportMoments with 'tip_off' as the opening kind. The whole list of plays
 * is needed because only the last score of a period can beat the buzzer.
 */
import type { Event } from '../../model/Event'
import type { Incident } from '../../model/Incident'
import { PeriodSportRenderer } from '../../renderers/PeriodSportRenderer'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import type { MomentKind } from '../MomentKind'
import type { MomentLedger } from '../MomentLedger'
import type { SportsMoment } from '../SportsMoment'
import { PeriodSportMoments } from './PeriodSportMoments'
import { playSportMoments } from './playSportMoments'

export const BasketballMomentDetector = {
  /** With at most this on the clock, the last basket of a period beats the buzzer. */
  buzzerSeconds: 2,

  detect: (
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
  ): SportsMoment[] =>
    playSportMoments('tip_off', BasketballMomentDetector.kind, previous, current, registry, ledger, now),

  kind(play: Incident, plays: readonly Incident[]): MomentKind | undefined {
    const { type, points, detail } = play
    if (type !== 'score') return undefined
    if (points === 1) return 'free_throw'
    if (points !== 2 && points !== 3) return 'score_update'
    // Comes before the kinds by points, so a late three is a buzzer beater and no three-pointer. A
    // free throw has returned by now and is never one.
    if (isBuzzerBeater(play, plays)) return 'buzzer_beater'
    if (points === 3) return 'three_pointer'
    return detail?.toLowerCase().includes('dunk') ? 'dunk' : 'two_pointer'
  },
}

function isBuzzerBeater(play: Incident, plays: readonly Incident[]): boolean {
  const seconds = PeriodSportMoments.clockSeconds(play.clock)
  const period = PeriodSportRenderer.playIndex(play)
  if (seconds === undefined || seconds > BasketballMomentDetector.buzzerSeconds || period === undefined) {
    return false
  }
  // Relies on the plays being in the order of the game. A free throw counts as a score too, so one
  // that follows the basket in the same period takes the buzzer beater away.
  const last = plays.findLast(
    (other) => other.type === 'score' && PeriodSportRenderer.playIndex(other) === period,
  )
  return last?.id === play.id
}
