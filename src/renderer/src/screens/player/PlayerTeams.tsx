/*
 * Lists a player's teams as buttons that each open the team's page, or a note when there are none.
 * Colours and artwork are looked up per team, while the name of the game or sport type is worked
 * out once, as it belongs to the player.
 */
import { Button } from '@fluentui/react-components'
import type { Player } from '../../../../core/model/Player'
import { joinKnown } from '../../../../core/nicknames/joinKnown'
import { DetailCopy } from '../../../../core/ui/detail/DetailCopy'
import { Note } from '../../app/followable/Note'
import { nav } from '../../app/navigation/nav'
import { teamColours } from '../../app/plates/sideColours'
import type { ListReads } from '../../app/remote/usePage'
import { Crest } from '../../components/identity/Crest'
import { SectionHeader } from '../../components/SectionHeader'
import styles from './PlayerTeams.module.css'

interface PlayerTeamsProps {
  page: ListReads
  player: Player
}

/** Leads to each club that the player plays for. */
export function PlayerTeams({ page, player }: PlayerTeamsProps) {
  const { teams, sport, title } = player
  // Goes into each button's label but not its visible text: a player with the title "cs-go" gets
  // "Northgate, Counter-Strike 2" on a button that reads "Northgate".
  const typeName = page.registry.renderer(sport).typeName(title)
  return (
    <section aria-label={DetailCopy.playsFor}>
      <SectionHeader title={DetailCopy.playsFor} />
      {teams.length === 0 && <Note>{DetailCopy.noTeam}</Note>}
      <div className={styles.teams}>
        {teams.map(({ id, name, artwork }) => {
          // The crest is drawn even without an image, so it gets the team's colours as well as its
          // name.
          const { fill, ink } = teamColours(id, name, sport)
          const crest = page.artwork(artwork?.badge, 'teams')
          return (
            <Button
              key={id}
              className={styles.team}
              icon={<Crest name={name} src={crest} fill={fill} text={ink} size={18} />}
              aria-label={joinKnown(name, typeName)}
              onClick={() => nav.push({ kind: 'team', id })}
            >
              {name}
            </Button>
          )
        })}
      </div>
    </section>
  )
}
