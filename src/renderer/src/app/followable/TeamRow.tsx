/*
 * Draws a team as a list row with its crest, and wires the row to the team's page and to
 * following. Colours come from the id, name and sport, and the followed state from the page's
 * lists, so the row holds no state of its own.
 */
import type { ParticipantRef } from '../../../../core/model/Participant'
import type { Sport } from '../../../../core/model/Sport'
import { joinKnown } from '../../../../core/nicknames/joinKnown'
import { Crest } from '../../components/identity/Crest'
import { nav } from '../navigation/nav'
import { teamColours } from '../plates/sideColours'
import type { ListReads } from '../remote/usePage'
import { follow } from './follow'
import { ListRow } from './ListRow'

interface TeamRowProps {
  page: ListReads
  team: ParticipantRef & { title?: string }
  sport: Sport
  subtitle?: string | undefined
  /** The game that an esports side plays; else the team's own. */
  title?: string | undefined
}

/**
 * The title is not drawn: it only goes along to follow.team. The default applies when the prop is
 * undefined, so an empty string would be sent as it is.
 */
export function TeamRow({ page, team, sport, subtitle, title = team.title }: TeamRowProps) {
  const { id, name, countryCode, artwork } = team
  const { fill, ink } = teamColours(id, name, sport)
  const following = page.info.team(id)
  return (
    <ListRow
      mark={
        <Crest name={name} src={page.artwork(artwork?.badge, 'teams')} fill={fill} text={ink} size={28} />
      }
      name={name}
      label={joinKnown(name, subtitle)}
      caption={subtitle}
      countryCode={countryCode}
      kinds={page.kinds}
      followName={name}
      following={following}
      onOpen={() => nav.push({ kind: 'team', id })}
      onToggle={() => follow.team(team, sport, title, following)}
    />
  )
}
