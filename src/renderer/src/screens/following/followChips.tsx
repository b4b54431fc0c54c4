import { MenuItem } from '@fluentui/react-components'
import type { FollowedEvent } from '../../../../core/follows/FollowedEvent'
import { FollowedMoment } from '../../../../core/follows/FollowedMoment'
import type { FollowedPlayer } from '../../../../core/follows/FollowedPlayer'
import { RenderText } from '../../../../core/renderers/RenderText'
import { api, send } from '../../app/bridge'
import { nav } from '../../app/navigation'
import { openMatch } from '../../app/openPages'
import { fixture } from '../../components/identity/fixture'
import { ChipButton, ChipLine, ChipMenu } from './Chips'
import { FollowingCopy } from './FollowingCopy'

export function FollowedPlayers({ players }: { players: readonly FollowedPlayer[] }) {
  return (
    <ChipLine>
      {players.map(({ id, name }) => (
        <ChipButton key={id} label={name} onClick={() => nav.push({ kind: 'player', id })} />
      ))}
    </ChipLine>
  )
}

export function FollowedMoments({ moments }: { moments: readonly FollowedMoment[] }) {
  return (
    <ChipLine>
      {moments.map((moment) => {
        const id = FollowedMoment.id(moment)
        const unfollow = () => send(api.follows.unfollowMoment(id))
        return <ChipMenu key={id} label={moment.name} items={<Unfollow onClick={unfollow} />} />
      })}
    </ChipLine>
  )
}

interface FollowedMatchesProps {
  matches: readonly FollowedEvent[]
  timeZone: string
}

export function FollowedMatches({ matches, timeZone }: FollowedMatchesProps) {
  return (
    <ChipLine>
      {matches.map(({ id, homeName, awayName, startTime }) => {
        const sides = fixture({ name: homeName }, { name: awayName })
        const unfollow = () => send(api.follows.unfollowEvent(id))
        return (
          <ChipMenu
            key={id}
            label={`${sides}, ${RenderText.day(startTime, timeZone)}`}
            items={<Unfollow onClick={unfollow} />}
            onClick={() => openMatch({ id })}
          />
        )
      })}
    </ChipLine>
  )
}

function Unfollow({ onClick }: { onClick: () => void }) {
  return <MenuItem onClick={onClick}>{FollowingCopy.unfollow}</MenuItem>
}
