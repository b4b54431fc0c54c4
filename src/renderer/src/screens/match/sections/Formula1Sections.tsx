/*
 * Lays out a race: where to watch, then the results table or, with details hidden, the note in its
 * place. The table's lines come ready from F1Results, which also says whether results are still
 * awaited.
 */
import { F1Results } from '../../../../../core/ui/match/F1Results'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { VisuallyHidden } from '../../../components/VisuallyHidden'
import type { MatchModel } from '../matchModel'
import { HiddenNote } from './details'
import { Section } from './Section'
import styles from './sections.module.css'
import tables from './tables.module.css'
import { WhereToWatch } from './watching'

export function Formula1Sections({ model }: { model: MatchModel }) {
  return (
    <>
      <WhereToWatch model={model} />
      {model.showsDetail ? <Results model={model} /> : <HiddenNote model={model} />}
    </>
  )
}

function Results({ model: { event } }: { model: MatchModel }) {
  // Three outcomes: lines give the table, no lines but results awaited give the pending note, and
  // neither gives no section at all, as for a race in play.
  const lines = F1Results.lines(event)
  if (lines.length === 0 && !F1Results.awaitsResults(event)) return null
  // The column heads are there for screen readers only. Their order in MatchPageCopy.resultColumns
  // has to match the four cells below: position, driver, team, note.
  return (
    <Section title={MatchPageCopy.results}>
      {lines.length === 0 ? (
        <p className={styles.note}>{F1Results.pendingNote}</p>
      ) : (
        <div className={tables.card}>
          <table className={tables.results}>
            <thead>
              <tr>
                {MatchPageCopy.resultColumns.map((column) => (
                  <th key={column} scope="col">
                    <VisuallyHidden>{column}</VisuallyHidden>
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {lines.map(({ position, driver, team, note }, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: a row is its place, and two drivers may share a name.
                <tr key={place}>
                  <td className={styles.muted}>{position}</td>
                  <td>{driver}</td>
                  <td className={styles.muted}>{team}</td>
                  <td className={styles.muted}>{note}</td>
                </tr>
              ))}
            </tbody>
          </table>
        </div>
      )}
    </Section>
  )
}
