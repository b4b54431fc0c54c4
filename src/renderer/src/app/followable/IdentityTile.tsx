/*
 * Draws a competition as a coloured block, either as a button that opens it or as the heading of
 * its page. Both share the logo and the colours, which reach the stylesheet as custom properties.
 */
import type { CSSProperties } from 'react'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import type { ListReads } from '../remote/usePage'
import { competitionColours } from './competitionColours'
import styles from './IdentityTile.module.css'

interface IdentityProps {
  page: ListReads
  competition: CompetitionSummary
}

/** A competition as a solid block in its colours, with its scarf along the foot. */
export function IdentityTile({ page, competition, onOpen }: IdentityProps & { onOpen: () => void }) {
  return (
    <button
      type="button"
      className={`${styles.block} ${styles.tile}`}
      style={inColoursOf(competition)}
      onClick={onOpen}
    >
      <span className={styles.words}>{competition.name}</span>
      <Logo page={page} competition={competition} />
    </button>
  )
}

/** The top of a competition's page, which has its name already. */
export function CompetitionHeader({ page, competition, caption }: IdentityProps & { caption: string }) {
  return (
    <div className={`${styles.block} ${styles.header}`} style={inColoursOf(competition)}>
      <span className={styles.words}>{caption}</span>
      <Logo page={page} competition={competition} />
    </div>
  )
}

function Logo({ page, competition }: IdentityProps) {
  // Without an address for the logo nothing is drawn in its place, and the words stand alone. The
  // alt text is empty because the picture only decorates them.
  const address = page.artwork(competition.artwork?.logo, 'competitions')
  return address && <img className={styles.logo} src={address} alt="" draggable={false} />
}

function inColoursOf(competition: CompetitionSummary): CSSProperties {
  const { fill, ink, band } = competitionColours(competition)
  // The cast is needed because CSSProperties doesn't know custom properties.
  return { '--fill': fill, '--ink': ink, '--band': band } as CSSProperties
}
