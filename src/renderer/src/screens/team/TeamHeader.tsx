/*
 * Draws the head of a team's page from the participant alone, with the page's readers supplying
 * the artwork, the type name and the flag. The colours are worked out from id, name and sport and
 * handed to the stylesheet as custom properties. The crest takes the same pair the other way
 * round, ink as its fill and fill as its text. The flag and country name are left out for a team
 * without a country.
 */
import type { CSSProperties } from 'react'
import type { Participant } from '../../../../core/model/Participant'
import { countryName } from '../../../../core/text/countryName'
import { IdentityResolver } from '../../../../core/theme/IdentityResolver'
import { TeamView } from '../../../../core/ui/detail/detailText'
import { hex, teamColours } from '../../app/plates/sideColours'
import type { ListReads } from '../../app/remote/usePage'
import { Crest } from '../../components/identity/Crest'
import { Flag } from '../../components/identity/Flag'
import styles from './TeamHeader.module.css'

interface TeamHeaderProps {
  page: ListReads
  team: Participant
}

/** The top of a team's page, in its colours, with its scarf along the foot. The page has its name already. */
export function TeamHeader({ page, team }: TeamHeaderProps) {
  const { id, name, sport, title, country, countryCode, artwork } = team
  const { fill, ink } = teamColours(id, name, sport)
  // The band uses the secondary colour, which teamColours isn't asked for here.
  const band = hex(IdentityResolver.team(id, name, sport).secondary)
  const typeName = page.registry.renderer(sport).typeName(title)
  return (
    <div className={styles.header} style={{ '--fill': fill, '--ink': ink, '--band': band } as CSSProperties}>
      <Crest name={name} src={page.artwork(artwork?.badge, 'teams')} fill={ink} text={fill} size={40} />
      <span className={styles.words}>
        <span>{TeamView.headerTypeText(typeName, country)}</span>
        {country && (
          <span>
            <Flag code={countryCode} kinds={page.kinds} height={12} /> {countryName(country)}
          </span>
        )}
      </span>
    </div>
  )
}
