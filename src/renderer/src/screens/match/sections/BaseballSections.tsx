/*
 * Lays out a baseball match: where to watch comes first whatever the shield says, then either the
 * line score and the plays or, when detail is hidden, a note in their place. The line score is a
 * table built from a grid in which both sides' cells line up with the columns by position.
 */
import { LineScoreGrid } from '../../../../../core/ui/match/LineScoreGrid'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import type { MatchModel } from '../matchModel'
import { HiddenNote, Plays } from './details'
import { Section } from './Section'
import tables from './tables.module.css'
import { WhereToWatch } from './watching'

export function BaseballSections({ model }: { model: MatchModel }) {
  return (
    <>
      <WhereToWatch model={model} />
      {model.showsDetail ? (
        <>
          <LineScore model={model} />
          <Plays model={model} />
        </>
      ) : (
        <HiddenNote model={model} />
      )}
    </>
  )
}

function LineScore({ model: { event, renderer } }: { model: MatchModel }) {
  const grid = LineScoreGrid.make(event, renderer)
  // No grid means no section, so the title doesn't stand above an empty table.
  if (!grid) return null
  const { columns, away, home, awayCode, homeCode } = grid
  // The runs column is third from the end: with 12 columns it is index 9, with two more after it.
  // The count is taken from the end so that extra columns before it don't matter. A change to the
  // grid's last three columns must be matched here.
  const runs = columns.length - 3
  // Away stands above home. Each cell takes its key from the column at the same index, so column
  // names must be unique and no row may be longer than the header.
  const rows = [
    { side: 'away', code: awayCode, cells: away },
    { side: 'home', code: homeCode, cells: home },
  ]
  return (
    <Section title={MatchPageCopy.lineScore}>
      <div className={tables.card}>
        <table className={tables.lineScore}>
          <thead>
            <tr>
              <th scope="col">
                <VisuallyHidden>{MatchPageCopy.side}</VisuallyHidden>
              </th>
              {columns.map((column, index) => (
                <th key={column} scope="col" data-runs={index === runs || undefined}>
                  {column}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.map(({ side, code, cells }) => (
              <tr key={side}>
                <th scope="row">{code}</th>
                {cells.map((cell, index) => (
                  <td key={columns[index]} data-runs={index === runs || undefined}>
                    {cell}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </Section>
  )
}
