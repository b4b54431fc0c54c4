/*
 * Records the marks of line-up scenes at chosen moments and compares them, without rendering a
 * page. `marksAt` goes from a moment kind through its recipe id to the first stage in the pack,
 * and draws that on a fixed stage of 150 by 78.
 */
import { expect, test } from 'vitest'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { MomentKind } from '../../../../../core/moments/MomentKind'
import { moment } from '../../../../../testing/moment'
import { presentation } from '../../../../../testing/presentation'
import { drawn } from '../../testing/drawn'
import { footballLineups } from '.'

function marksAt(seconds: number, kind: MomentKind, fields?: Partial<ScenePresentation>) {
  const look = presentation(moment(kind), fields)
  const [stage] = footballLineups.scenes[look.recipe.id]!.stages
  return drawn((context) =>
    stage!.draw(context, { width: 150, height: 78 }, look, look.startedAt + seconds * 1000),
  )
}

test('a compact cut settles before its end', () => {
  const at = (seconds: number) => marksAt(seconds, 'player_lineup_bench', { variant: 'compact' })
  // The two calls lie on either side of 0.68, which is 0.85 of a cut lasting 0.8 seconds.
  expect(at(0.67)).not.toEqual(at(0.8))
  expect(at(0.681)).toEqual(at(0.8))
})

test('anyone may be missing from the squad but the goalkeeper', () => {
  const gaps = Array.from({ length: 10 }, (_, seed) => {
    // Ten neighbouring seeds cover each remainder of 10 once. They are too large for an exact
    // `number`, so the scene must take the remainder before it converts.
    const marks = marksAt(1, 'player_lineup_absent', { seed: 2n ** 64n - 1n - BigInt(seed) })
    // The gap's ring is the one dashed stroke, and its centre is the missing player's place.
    const { midX, midY } = marks.find(({ line }) => line?.dash.length)!.path.boundingRect
    return `${midX.toFixed()}, ${midY.toFixed()}`
  })
  expect(new Set(gaps).size).toBe(10)
  // The goalkeeper stands alone at the foot.
  expect(gaps.filter((gap) => Number(gap.split(', ')[1]) > 60)).toEqual([])
})
