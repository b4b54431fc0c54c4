import type { PlateMatch } from '../../components/plate/PlateMatch'
import { ScorePlate } from '../../components/plate/ScorePlate'
import { nothing } from './nothing'

/** As many tile plates in a row as fit. */
export function Tiles({ matches }: { matches: readonly PlateMatch[] }) {
  return (
    <div className="gx-tiles">
      {matches.map((match) => (
        <ScorePlate key={match.id} size="tile" {...match} onOpen={nothing} />
      ))}
    </div>
  )
}
