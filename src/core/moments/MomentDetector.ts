/*
 * Compares two successive lists of matches and turns what changed into moments. A changed match
 * goes to its sport's detector, then through the reconciler, which may also return aliases, and
 * last through the ordering of period starts. The results are joined in the order of the current
 * list. The handball trails are worked out from the same pairs in a separate call. Change is told
 * by object identity, so an unchanged match must keep its object between the lists.
 */
import { lookUp } from '../base/lookUp'
import type { GoalTrail } from '../happenings/GoalTrail'
import type { Event } from '../model/Event'
import type { BySport } from '../model/Sport'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { FootballMomentDetector } from './football/FootballMomentDetector'
import { MomentReconciler } from './football/MomentReconciler'
import type { MomentAlias, MomentLedger } from './MomentLedger'
import { periodStartFirst } from './periodStartFirst'
import type { SportsMoment } from './SportsMoment'
import { AmericanFootballMomentDetector } from './sports/AmericanFootballMomentDetector'
import { BasketballMomentDetector } from './sports/BasketballMomentDetector'
import { CricketMomentDetector } from './sports/CricketMomentDetector'
import { EsportsMomentDetector } from './sports/EsportsMomentDetector'
import { HandballMomentDetector, trailStep } from './sports/HandballMomentDetector'
import { IceHockeyMomentDetector } from './sports/IceHockeyMomentDetector'
import { RugbyMomentDetector } from './sports/RugbyMomentDetector'
import type { ScoreTrail } from './sports/ScoreTrail'

/**
 * Gets two copies of one match, and as goals the trail of that match alone, if there is one.
 */
interface SportDetector {
  detect(
    previous: Event,
    current: Event,
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
    goals?: GoalTrail,
  ): SportsMoment[]
}

/** A sport that isn't here has no moments. */
const detectors: BySport<SportDetector> = {
  football: FootballMomentDetector,
  esports: EsportsMomentDetector,
  basketball: BasketballMomentDetector,
  'american-football': AmericanFootballMomentDetector,
  'ice-hockey': IceHockeyMomentDetector,
  cricket: CricketMomentDetector,
  rugby: RugbyMomentDetector,
  handball: HandballMomentDetector,
}

/** What happened between two answers of the service. Reads the ledger; the tick writes to it. */
export const MomentDetector = {
  /** The aliases go into the ledger before any of the moments. */
  detect(
    previous: readonly Event[],
    current: readonly Event[],
    follows: { players: readonly { id: string }[] },
    registry: RendererRegistry,
    ledger: MomentLedger,
    now: number,
    goals: Readonly<Record<string, GoalTrail>> = {},
  ): { moments: SportsMoment[]; aliases: MomentAlias[] } {
    // A sport without a detector yields an empty list, which still passes through the reconciler.
    // Ordering comes last because it has to apply to the moments that the reconciler leaves.
    const settled = pairs(previous, current).map(([before, after]) => {
      const known = lookUp(goals, after.id)
      const found = detectors[after.sport]?.detect(before, after, registry, ledger, now, known) ?? []
      const { moments, aliases } = MomentReconciler.reconcile(found, before, after, follows, ledger, known)
      return { moments: periodStartFirst(moments, before, after), aliases }
    })
    return {
      moments: settled.flatMap(({ moments }) => moments),
      aliases: settled.flatMap(({ aliases }) => aliases),
    }
  },

  /** What the ledger is to keep of the handball matches; without a trail, nothing more. */
  trails: (
    previous: readonly Event[],
    current: readonly Event[],
    ledger: MomentLedger,
    now: number,
  ): { eventId: string; trail?: ScoreTrail }[] =>
    pairs(previous, current)
      .filter(([, after]) => after.sport === 'handball')
      .map(([before, after]) => {
        // The match is reported even when there is no trail; the key is then left out, not set to
        // undefined.
        const { trail } = trailStep(before, after, ledger, now)
        return { eventId: after.id, ...(trail && { trail }) }
      }),
}

/** Each match that has changed, with its earlier copy, the first of them if there are two. */
function pairs(previous: readonly Event[], current: readonly Event[]): [before: Event, after: Event][] {
  // Building the map straight from the list would keep the last of two copies with one id, so a
  // later copy is skipped here.
  const before = new Map<string, Event>()
  for (const match of previous) if (!before.has(match.id)) before.set(match.id, match)
  // A match seen for the first time has no earlier copy and gives no pair, hence no moments until
  // it changes again. One that is missing from the current list gives none either.
  return current.flatMap((match): [Event, Event][] => {
    const earlier = before.get(match.id)
    return earlier && earlier !== match ? [[earlier, match]] : []
  })
}
