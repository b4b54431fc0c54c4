/*
 * Draws the followed players, moments and matches as lines of chips. A player's chip only opens
 * the player's page, while moments and matches carry a menu to unfollow them. Unfollowing is sent
 * over the bridge by id, and a chip goes once the follows passed in no longer hold it.
 */
import { MenuItem } from '@fluentui/react-components'
import { lookUp } from '../../../../core/base/lookUp'
import { WeekAgenda } from '../../../../core/calendar/WeekAgenda'
import type { FollowedEvent } from '../../../../core/follows/FollowedEvent'
import { FollowedMoment } from '../../../../core/follows/FollowedMoment'
import type { FollowedPlayer } from '../../../../core/follows/FollowedPlayer'
import { RenderText } from '../../../../core/text/RenderText'
import { api, send } from '../../app/bridge'
import type { FollowingSources } from '../../app/FollowingSources'
import { nav } from '../../app/navigation/nav'
import { openMatch } from '../../app/navigation/openPages'
import { fixture } from '../../components/identity/fixture'
import { PillLine } from '../../components/Pill'
import { ChipButton, ChipMenu } from './Chips'
import { FollowingCopy } from './FollowingCopy'

export function FollowedPlayers({ players }: { players: readonly FollowedPlayer[] }) {
  return (
    <PillLine>
      {players.map(({ id, name }) => (
        <ChipButton key={id} label={name} onClick={() => nav.push({ kind: 'player', id })} />
      ))}
    </PillLine>
  )
}

export function FollowedMoments({ moments }: { moments: readonly FollowedMoment[] }) {
  return (
    <PillLine>
      {moments.map((moment) => {
        // The one id serves as React's key and as what the unfollow call names, so both mean the
        // same moment.
        const id = FollowedMoment.id(moment)
        const unfollow = () => send(api.follows.unfollowMoment(id))
        // Without an onClick the chip has its menu and no page to open.
        return <ChipMenu key={id} label={moment.name} items={<Unfollow onClick={unfollow} />} />
      })}
    </PillLine>
  )
}

interface FollowedMatchesProps {
  matches: readonly FollowedEvent[]
  sources: FollowingSources
}

export function FollowedMatches({ matches, sources }: FollowedMatchesProps) {
  const { state, timeZone } = sources
  return (
    <PillLine>
      {matches.map(({ id, homeName, awayName, startTime }) => {
        // The names come from the follow itself, so the chip can be labelled even when the match
        // is not among the known events.
        const sides = fixture({ name: homeName }, { name: awayName })
        // Only the match itself tells whether its start is more than a date.
        const match = lookUp(state.knownEvents, id)
        // A match missing from the known events falls back to the day of the start time that was
        // stored with the follow.
        const day = match ? WeekAgenda.dayText(match, timeZone) : RenderText.day(startTime, timeZone)
        const unfollow = () => send(api.follows.unfollowEvent(id))
        // The label joins sides and day with a comma, and opening the match needs no more than its
        // id.
        return (
          <ChipMenu
            key={id}
            label={`${sides}, ${day}`}
            items={<Unfollow onClick={unfollow} />}
            onClick={() => openMatch({ id })}
          />
        )
      })}
    </PillLine>
  )
}

function Unfollow({ onClick }: { onClick: () => void }) {
  return <MenuItem onClick={onClick}>{FollowingCopy.unfollow}</MenuItem>
}
