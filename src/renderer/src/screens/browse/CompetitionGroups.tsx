/*
 * Draws a catalog as headed groups of competition rows, sharing one growing allowance of rows
 * among the groups from top to bottom. The outer component works out each group's share anew on
 * every render and hands it down as a plain number. A memoised group whose page, group and share
 * are unchanged is therefore not drawn again when the allowance grows for those below it.
 */
import { memo } from 'react'
import type { CatalogGroup } from '../../../../core/ui/browse/BrowseModel'
import { CapabilityBadges } from '../../../../core/ui/browse/CapabilityBadges'
import { CompetitionRow } from '../../app/followable/CompetitionRow'
import type { ListReads } from '../../app/remote/usePage'
import { RowGroup } from '../../components/rows/RowGroup'
import { SectionHeader } from '../../components/SectionHeader'
import styles from './CompetitionGroups.module.css'
import { useRowsToDraw } from './useRowsToDraw'

interface CompetitionGroupsProps {
  page: ListReads
  groups: readonly CatalogGroup[]
}

/** Competitions from A to Z, by country or game: thousands of them. */
export const CompetitionGroups = memo(function CompetitionGroups({ page, groups }: CompetitionGroupsProps) {
  const total = groups.reduce((sum, { competitions }) => sum + competitions.length, 0)
  let left = useRowsToDraw(total)
  return (
    <div className={styles.groups}>
      {groups.map((group) => {
        // The allowance is used up in order: with 20 left and groups of 12, 15 and 30
        // competitions, they get 12, 8 and 0. A share of 0 yields `false`, so a group not yet
        // reached shows no heading either.
        const rows = Math.min(left, group.competitions.length)
        left -= rows
        return rows > 0 && <Group key={group.heading} page={page} group={group} rows={rows} />
      })}
    </div>
  )
})

interface GroupProps {
  page: ListReads
  group: CatalogGroup
  /** How many of its rows to draw. */
  rows: number
}

const Group = memo(function Group({ page, group: { heading, competitions }, rows }: GroupProps) {
  return (
    <section aria-label={heading}>
      <SectionHeader title={heading} size="body" level={3} />
      <RowGroup label={heading}>
        {competitions.slice(0, rows).map((competition) => (
          <CompetitionRow
            key={competition.id}
            page={page}
            competition={competition}
            caption={CapabilityBadges.text(competition) ?? ''}
          />
        ))}
      </RowGroup>
    </section>
  )
})
