import type { Event } from '../../../../core/model/Event'
import { ClockStyle } from '../../../../core/time/ClockStyle'
import { MatchRow } from '../../components/rows/MatchRow'
import { openMatch } from '../navigation/openPages'
import type { PageReads } from '../remote/usePage'
import { recentRow } from './boardRows'
import { rowTags } from './rowTags'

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
  return <MatchRow {...row} when={when} chips={rowTags(row.chips)} onOpen={() => openMatch(match)} />
}
