import type { Event } from '../../../../core/model/Event'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { Chip } from '../../components/Chip'
import { MatchRow } from '../../components/rows/MatchRow'
import { openMatch } from '../navigation/openPages'
import type { PageReads } from '../remote/usePage'
import { outcomeWords, recentRow } from './boardRows'

interface RecentMatchRowProps {
  page: PageReads
  match: Event
  /** The day, where the list has matches of many. */
  when?: string
  /** The sides whom the page is about. */
  sideIds?: readonly string[] | undefined
}

/** A match in a list, with how it ended for the page's team, else for a followed one. */
export function RecentMatchRow({ page, match, when, sideIds }: RecentMatchRowProps) {
  const { sources, now, locale, base } = page
  const row = recentRow(match, { sources, now, clock: ClockStyle.forLocale(locale), base }, sideIds)
  const chips = row.chips.map((chip) => (
    <Chip key={chip} spoken={outcomeWords[chip]}>
      {chip}
    </Chip>
  ))
  return <MatchRow {...row} when={when} chips={chips} onOpen={() => openMatch(match)} />
}
