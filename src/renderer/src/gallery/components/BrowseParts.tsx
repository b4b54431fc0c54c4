/*
 * Draws the sport tiles with the first one chosen, then three follow buttons, of which the first
 * flips its own state when pressed and the others stay followed.
 */
import { useState } from 'react'
import { FollowButton } from '../../components/FollowButton'
import { SportGrid, SportTile } from '../../components/SportTile'
import { sports } from '../samples'
import { nothing } from './nothing'

export function BrowseParts() {
  const [following, setFollowing] = useState(false)
  // Each sample's `live` is taken out before the spread because the tile takes it as `liveCount`.
  return (
    <>
      <SportGrid>
        {sports.map(({ live, ...sport }, index) => (
          <SportTile key={sport.name} {...sport} liveCount={live} selected={index === 0} onOpen={nothing} />
        ))}
      </SportGrid>
      <div className="gx-line">
        <FollowButton name="Natus Vincere" following={following} onToggle={() => setFollowing(!following)} />
        <FollowButton name="Arsenal" following onToggle={nothing} />
        <FollowButton name="Leeds United" following onToggle={nothing} />
      </div>
    </>
  )
}
