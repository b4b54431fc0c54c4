/*
 * Draws a competition as a row that opens its page and toggles its follow. The outer component
 * runs with every new page, looks up whether the competition is followed and passes on only what
 * the row needs. The memoised inner one is drawn again just when one of those props differs.
 */
import { memo } from 'react'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import { FollowableCompetitionRow } from '../../../../core/ui/browse/search/competitionWords'
import { ColourSwatch } from '../../components/identity/ColourSwatch'
import { openCompetition } from '../navigation/openPages'
import type { ListReads } from '../remote/usePage'
import { competitionColours } from './competitionColours'
import { follow } from './follow'
import { ListRow } from './ListRow'

interface CompetitionRowProps {
  page: ListReads
  competition: CompetitionSummary
  /** Without one there is no second line; an empty one gives the type alone. */
  caption?: string | undefined
}

export function CompetitionRow({ page, competition, caption }: CompetitionRowProps) {
  const { info, registry, kinds } = page
  const following = info.competition(competition.id)
  return <Row {...{ competition, caption, following, registry, kinds }} />
}

/**
 * Leaves the page out: it may be a new object with each snapshot, and passing it on would defeat
 * the memo.
 */
type RowProps = Omit<CompetitionRowProps, 'page'> &
  Pick<ListReads, 'registry' | 'kinds'> & { following: boolean }

/** A follow draws one row of a thousand again. */
const Row = memo(function Row({ competition, caption, following, registry, kinds }: RowProps) {
  const { name, sport, countryCode } = competition
  const renderer = registry.renderer(sport)
  // Compared with undefined and not tested for being falsy, because an empty caption still yields
  // a line with the type.
  const typed =
    caption === undefined ? undefined : FollowableCompetitionRow.typedCaption(caption, competition, renderer)
  return (
    <ListRow
      mark={<ColourSwatch colour={competitionColours(competition).fill} />}
      name={name}
      label={FollowableCompetitionRow.typedLabel(competition, caption, renderer)}
      caption={typed}
      countryCode={countryCode}
      kinds={kinds}
      followName={name}
      following={following}
      onOpen={() => openCompetition(competition)}
      onToggle={() => follow.competition(competition, following)}
    />
  )
})
