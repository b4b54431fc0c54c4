/*
 * Turns rows of optional figures into a table that also reads well aloud. The `headings` map
 * drives it: its keys give the column type and the default order, its pairs the short and the
 * spoken heading. The columns are chosen once per render and used for the head and for each body
 * row, so that cells stay under their headings.
 */
import { Crest } from '../identity/Crest'
import type { Side } from '../identity/Side'
import { VisuallyHidden } from '../VisuallyHidden'
import styles from './StandingsTable.module.css'

const headings = {
  played: ['P', 'Played'],
  won: ['W', 'Won'],
  drawn: ['D', 'Drawn'],
  lost: ['L', 'Lost'],
  goalDiff: ['GD', 'Goal difference'],
  points: ['Pts', 'Points'],
} as const

export type StandingsColumn = keyof typeof headings

/**
 * Object.keys keeps the order in which these keys are written, so moving an entry in `headings`
 * moves its column.
 */
export const allColumns = Object.keys(headings) as readonly StandingsColumn[]

export interface StandingsRow extends Partial<Record<StandingsColumn, number | undefined>> {
  /**
   * Joined with the team's name it makes the row's key, so teams may share a rank, but the pair
   * must be unique in a table.
   */
  rank: number
  team: Side
  followed?: boolean | undefined
}

interface StandingsTableProps {
  rows: readonly StandingsRow[]
  /** Says which table it is. */
  caption: string
  /** Else every column in which a row has a value. */
  columns?: readonly StandingsColumn[] | undefined
  /**
   * Gets the whole row; without it the names are plain text.
   */
  onOpenTeam?: ((row: StandingsRow) => void) | undefined
}

/** One group's league table. */
export function StandingsTable({ rows, caption, onOpenTeam, ...props }: StandingsTableProps) {
  // Zero counts as a value: a column stays if one row has 0 in it, and goes if no row has
  // anything. A list passed in is used as it is, even where its cells are empty.
  const columns =
    props.columns ?? allColumns.filter((column) => rows.some((row) => row[column] !== undefined))
  return (
    <div className={styles.card}>
      <table className={styles.table}>
        <caption>
          <VisuallyHidden>{caption}</VisuallyHidden>
        </caption>
        <thead>
          <tr>
            <th scope="col" className={styles.rank}>
              <span aria-hidden="true">#</span>
              <VisuallyHidden>Position</VisuallyHidden>
            </th>
            <th scope="col" className={styles.team}>
              Team
            </th>
            {columns.map((column) => (
              <th key={column} scope="col" data-column={column}>
                <span className={styles.short} title={headings[column][1]} aria-hidden="true">
                  {headings[column][0]}
                </span>
                <VisuallyHidden>{headings[column][1]}</VisuallyHidden>
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <tr key={`${row.rank}-${row.team.name}`} data-followed={row.followed || undefined}>
              <td className={styles.rank}>{row.rank}</td>
              <th scope="row" className={styles.team}>
                <Team row={row} onOpen={onOpenTeam && (() => onOpenTeam(row))} />
              </th>
              {columns.map((column) => (
                <td key={column} data-column={column}>
                  {written(column, row[column])}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}

/**
 * The hidden "followed" stands outside the button, so the button's name stays the bare team name.
 */
function Team({ row, onOpen }: { row: StandingsRow; onOpen: (() => void) | undefined }) {
  const { name, crest, primary, ink } = row.team
  return (
    <span className={styles.side}>
      <Crest name={name} src={crest} fill={primary} text={ink} />
      {onOpen ? (
        <button type="button" className={`${styles.name} ${styles.open}`} onClick={onOpen}>
          {name}
        </button>
      ) : (
        <span className={styles.name}>{name}</span>
      )}
      {row.followed && <VisuallyHidden>, followed</VisuallyHidden>}
    </span>
  )
}

/**
 * Only a goal difference above zero gets a sign: 12 becomes "+12", 0 stays "0", and -4 has its own
 * minus. An undefined value stays undefined, which React renders as an empty cell.
 */
function written(column: StandingsColumn, value: number | undefined): string | undefined {
  return column === 'goalDiff' && value !== undefined && value > 0 ? `+${value}` : value?.toString()
}
