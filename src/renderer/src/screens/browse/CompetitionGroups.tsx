import { type CSSProperties, memo, type ReactNode, startTransition, useEffect, useState } from 'react'
import type { CatalogGroup } from '../../../../core/ui/browse/BrowseModel'
import { CapabilityBadges } from '../../../../core/ui/browse/CapabilityBadges'
import { CompetitionRow } from '../../app/followable/CompetitionRow'
import type { ListReads } from '../../app/remote/usePage'
import { RowGroup } from '../../components/rows/RowGroup'
import { SectionHeader } from '../../components/SectionHeader'
import styles from './CompetitionGroups.module.css'

interface CompetitionGroupsProps {
  page: ListReads
  groups: readonly CatalogGroup[]
}

/** Competitions from A to Z, by country or game: thousands of them, which come a moment after what stands above. */
export const CompetitionGroups = memo(function CompetitionGroups(props: CompetitionGroupsProps) {
  return (
    <div className={styles.groups}>
      <Later>
        <Portions {...props} />
      </Later>
    </div>
  )
})

function Portions({ page, groups }: CompetitionGroupsProps) {
  const now = portionOf(groups)
  return (
    <>
      {now.map((group) => (
        <Group key={group.heading} page={page} group={group} />
      ))}
      {now.length < groups.length && (
        <Later>
          <Portions page={page} groups={groups.slice(now.length)} />
        </Later>
      )}
    </>
  )
}

/** The first groups: about as many rows as the page can take in without holding up a hand on the wheel. */
function portionOf(groups: readonly CatalogGroup[]): readonly CatalogGroup[] {
  let rows = 0
  for (const [index, { competitions }] of groups.entries()) {
    rows += competitions.length
    if (rows >= 200) return groups.slice(0, index + 1)
  }
  return groups
}

/** Draws what it holds once the page has shown what stands before it. */
function Later({ children }: { children: ReactNode }) {
  const [isDue, setIsDue] = useState(false)
  useEffect(() => startTransition(() => setIsDue(true)), [])
  return isDue && children
}

function Group({ page, group: { heading, competitions } }: { page: ListReads; group: CatalogGroup }) {
  const room = { '--rows': competitions.length } as CSSProperties
  return (
    <section className={styles.group} style={room} aria-label={heading}>
      <SectionHeader title={heading} size="body" level={3} />
      <RowGroup label={heading}>
        {competitions.map((competition) => (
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
}
