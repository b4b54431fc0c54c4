import { WeekAgenda } from '../../../../core/calendar/WeekAgenda'
import type { Event } from '../../../../core/model/Event'
import { RowGroup } from '../../components/rows/RowGroup'
import { SectionHeader } from '../../components/SectionHeader'
import type { PageReads } from '../remote/usePage'
import { MatchMenu } from './MatchMenu'
import { RecentMatchRow } from './RecentMatchRow'

interface MatchListProps {
  page: PageReads
  label: string
  matches: readonly Event[]
  /** The sides whom the page is about: each result is theirs. */
  sideIds?: readonly string[]
}

/** The matches of a page's subject, in the order given. A right click pins one. */
export function MatchList({ page, label, matches, sideIds }: MatchListProps) {
  if (matches.length === 0) return null
  return (
    <section aria-label={label}>
      <SectionHeader title={label} />
      <RowGroup label={label}>
        {matches.map((match) => (
          <MatchMenu key={match.id} event={match} now={page.now}>
            <RecentMatchRow
              page={page}
              match={match}
              when={WeekAgenda.dayText(match, page.zone)}
              sideIds={sideIds}
            />
          </MatchMenu>
        ))}
      </RowGroup>
    </section>
  )
}
