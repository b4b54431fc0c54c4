/*
 * Draws a competition's standings as one titled table for each group, or a single note where they
 * have to stay hidden. That choice is made once, from the participants of all groups together, so
 * the groups are shown or hidden as a whole. Rows of the model are turned into the table's own row
 * shape, and a click on one is traced back to the participant it came from.
 */
import type { CompetitionDetail, StandingRow } from '../../../../core/model/CompetitionDetail'
import type { Sport } from '../../../../core/model/Sport'
import { ScoresVisibility } from '../../../../core/shield/ScoresVisibility'
import { ShieldControls } from '../../../../core/shield/ShieldControls'
import { DetailCopy } from '../../../../core/ui/detail/DetailCopy'
import { Note } from '../../app/followable/Note'
import { nav } from '../../app/navigation/nav'
import { teamColours } from '../../app/plates/sideColours'
import type { ListReads, PageReads } from '../../app/remote/usePage'
import { type StandingsRow, StandingsTable } from '../../components/rows/StandingsTable'
import { SectionHeader } from '../../components/SectionHeader'

interface StandingsProps {
  page: PageReads
  detail: CompetitionDetail
}

/** A table for each group, or why none is shown. */
export function Standings({ page, detail }: StandingsProps) {
  const { competition, standings } = detail
  // With no standings there is nothing to hide, so the note is left out and the map below yields
  // an empty list.
  if (standings.length > 0 && hidesTable(page, detail)) {
    return (
      <section aria-label={DetailCopy.standings}>
        <SectionHeader title={DetailCopy.standings} />
        <Note>{ShieldControls.standingsNote(page.sources.effective)}</Note>
      </section>
    )
  }
  return standings.map(({ name, rows }, index) => {
    const label = name ?? DetailCopy.standings
    // Has to keep the order and length of the group's rows, and the table has to hand back these
    // same objects. A click on the second gives indexOf 1 and so rows[1], which tells apart two
    // teams of one name.
    const drawn = rows.map((row) => rowOf(row, competition.sport, page))
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: groups may have no name.
      <section key={index} aria-label={label}>
        <SectionHeader title={label} />
        <StandingsTable
          rows={drawn}
          caption={DetailCopy.tableOf(name ?? competition.name)}
          onOpenTeam={(row) => nav.push({ kind: 'team', id: rows[drawn.indexOf(row)]!.participant.id })}
        />
      </section>
    )
  })
}

function hidesTable({ sources, now }: PageReads, { competition, standings }: CompetitionDetail): boolean {
  const { effective, follows, state } = sources
  const teamIds = standings.flatMap(({ rows }) => rows.map(({ participant }) => participant.id))
  return ScoresVisibility.hidesStandings(
    competition.id,
    teamIds,
    effective,
    follows.all,
    state.knownEvents,
    state.catchUpCopies,
    now,
  )
}

/**
 * Figures that a row lacks stay undefined rather than becoming 0, so the table can tell a missing
 * figure from a real zero.
 */
function rowOf(row: StandingRow, sport: Sport, { info, artwork }: ListReads): StandingsRow {
  const { rank, participant, played, win, draw, loss, goalDiff, points } = row
  const { id, name } = participant
  const { fill, ink } = teamColours(id, name, sport)
  const crest = artwork(participant.artwork?.badge, 'teams')
  return {
    rank,
    team: { name, primary: fill, ink, crest },
    followed: info.team(id),
    played,
    won: win,
    drawn: draw,
    lost: loss,
    goalDiff,
    points,
  }
}
