/*
 * Draws one match in two score bars, the first free to leave and the second kept. Both read the
 * same state, so a goal from either button shows in both at once.
 */
import { Button } from '@fluentui/react-components'
import { useState } from 'react'
import { ScoreBarFrame } from '../../components/bar/ScoreBarFrame'
import { arsenalChelsea } from '../samples'
import { barFromQuery, scored } from './barFromQuery'
import { nothing } from './nothing'

/** The score bar under the pointer, free to leave and kept, and a goal for either side. */
export function ScoreBars() {
  // The address is read on the first render only; without two usable sides in it, the sample match
  // is used.
  const [match, setMatch] = useState(() => barFromQuery(location.search) ?? arsenalChelsea)
  // Copies the match and the side, leaving the shared sample as it was. A '1' becomes '2', while
  // '194/9' stays.
  const score = (side: 'home' | 'away') =>
    setMatch((match) => ({ ...match, [side]: { ...match[side], score: scored(match[side].score) } }))
  return (
    <div className="gx-line">
      {[false, true].map((kept) => (
        <ScoreBarFrame
          key={String(kept)}
          match={match}
          kept={kept}
          showControls
          grip="bottomRight"
          onOpen={nothing}
          onHide={nothing}
          onKeep={nothing}
          onWatchLater={nothing}
          onResizeStart={nothing}
          onResizeMove={nothing}
          onResizeEnd={nothing}
        />
      ))}
      <Button onClick={() => score('home')}>Score for Arsenal</Button>
      <Button onClick={() => score('away')}>Score for Chelsea</Button>
    </div>
  )
}
