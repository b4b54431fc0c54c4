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
}

/** A match in a list, with how it ended for a followed team. */
export function RecentMatchRow({ page, match, when }: RecentMatchRowProps) {
  const { sources, now, locale, base } = page
  const row = recentRow(match, { sources, now, clock: ClockStyle.forLocale(locale), base })
  const chips = row.chips.map((chip) => (
    <Chip key={chip} spoken={outcomeWords[chip]}>
      {chip}
    </Chip>
  ))
  return <MatchRow {...row} when={when} chips={chips} onOpen={() => openMatch(match)} />
}
