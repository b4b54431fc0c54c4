/*
 * Works out one session from its seed and the time elapsed: live first, then finished with empty
 * results, then finished with a classification. The classification is drawn afresh from the seed
 * on each call, so nothing is stored between calls.
 */
import type { ResultRow } from '../../src/core/model/Event'
import { Participant } from '../../src/core/model/Participant'
import { Formula1Renderer } from '../../src/core/renderers/Formula1Renderer'
import { MINUTE } from '../../src/core/time/iso'
import { Random } from '../season/Random'
import type { Game, Play } from './Play'

/**
 * Neighbours in the game's `sides` share a team: indexes 4 and 5 both give 2, the third name. Ten
 * names cover twenty drivers.
 */
const teams =
  'Aurora, Borealis, Cavallino Blu, Delta Works, Estrela, Falken, Granite, Helix, Ionic, Juniper'.split(', ')
const raceLaps = 57
/** From the flag to the classification. */
export const resultsAfter = 10 * MINUTE

/** A session goes by the clock; its classification comes later. */
export const formula1: Play = (game, elapsed) => {
  const isRace = Formula1Renderer.sessionName(game.round) === 'Race'
  const endedAt = (isRace ? 96 : 60) * MINUTE
  const nothing = { score: {}, segments: [], incidents: [] }
  if (elapsed < endedAt) return { ...nothing, status: { phase: 'live' } }
  // A race ends at minute 96, so at minute 100 the results are empty and from 106 they are filled.
  const results = elapsed < endedAt + resultsAfter ? [] : classification(game, isRace)
  return { ...nothing, status: { phase: 'finished' }, results, endedAt }
}

/** By position, the unclassified last. */
function classification({ seed, sides }: Game, isRace: boolean): ResultRow[] {
  const random = new Random(seed, 'classification')
  // The first drivers of the list are the best, but not every time.
  const pace = new Map(sides.map((driver, index) => [driver, index + random.next() * 9]))
  const retired = new Set(isRace ? sides.filter(() => random.chance(0.08)) : [])
  return sides
    .toSorted((a, b) => Number(retired.has(a)) - Number(retired.has(b)) || pace.get(a)! - pace.get(b)!)
    .map((driver, index) => {
      // The retired are sorted last, so leaving out their positions makes no gap in the numbering.
      const isOut = retired.has(driver)
      return {
        ...(!isOut && { position: index + 1 }),
        driver: Participant.ref(driver),
        team: teams[Math.floor(sides.indexOf(driver) / 2)],
        laps: isRace ? (isOut ? random.whole(1, raceLaps - 1) : raceLaps) : random.whole(14, 26),
        ...(isRace && { pitStops: random.whole(1, 3) }),
        ...(isOut && { retired: true }),
      }
    })
}
