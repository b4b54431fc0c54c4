import { Children, type ReactNode } from 'react'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import { CapabilityBadges } from '../../../../core/ui/browse/CapabilityBadges'
import { IdentityTile } from '../../app/followable/IdentityTile'
import { openCompetition } from '../../app/navigation/openPages'
import type { ListReads } from '../../app/remote/usePage'
import styles from './CompetitionTile.module.css'

interface TileGridProps {
  /** The list's name. */
  label: string
  children: ReactNode
}

/** As many tiles in a row as fit. */
export function TileGrid({ label, children }: TileGridProps) {
  return (
    <ul className={styles.grid} aria-label={label}>
      {Children.map(children, (tile) => (
        <li className={styles.item}>{tile}</li>
      ))}
    </ul>
  )
}

interface CompetitionTileProps {
  page: ListReads
  competition: CompetitionSummary
  /** Stands at the end of the line under the tile. */
  aside?: ReactNode
}

/** A competition in its colours, and what its data covers. */
export function CompetitionTile({ page, competition, aside }: CompetitionTileProps) {
  const typeName = page.registry.renderer(competition.sport).typeName(competition.title)
  const caption = CapabilityBadges.caption(typeName, competition)
  return (
    <>
      <IdentityTile page={page} competition={competition} onOpen={() => openCompetition(competition)} />
      <div className={styles.line}>
        <span className={styles.caption} title={caption}>
          {caption}
        </span>
        {aside}
      </div>
    </>
  )
}
