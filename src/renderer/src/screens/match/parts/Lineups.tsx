/*
 * Draws the line-ups of both sides in two columns, home first, each with its starting players and,
 * where there are some, its substitutes.
 */
import type { Event } from '../../../../../core/model/Event'
import type { Lineup, LineupEntry } from '../../../../../core/model/Lineups'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import styles from './Lineups.module.css'

interface LineupsProps {
  event: Pick<Event, 'lineups'>
  names: { home: string; away: string }
}

export function Lineups({ event: { lineups }, names }: LineupsProps) {
  // One known side is enough to draw both columns; with neither, or no line-ups at all, nothing is
  // drawn. Past this check lineups is known to exist.
  if (!lineups?.home && !lineups?.away) return null
  return (
    <div className={styles.columns}>
      <LineupColumn name={names.home} lineup={lineups.home} />
      <LineupColumn name={names.away} lineup={lineups.away} />
    </div>
  )
}

/** A side whose line-up isn't out keeps its column, so that the other stays in its own. */
export function LineupColumn({ name, lineup }: { name: string; lineup: Lineup | undefined }) {
  // The empty div still takes up its place among the columns. If home is missing and this returned
  // null, the away side would become the first child and move to the left.
  if (!lineup) return <div />
  const { starting, bench } = lineup
  return (
    <div className={styles.column}>
      <h3 className={styles.name}>{name}</h3>
      <Players label={MatchPageCopy.startingPlayers(name)} players={starting} />
      {bench.length > 0 && (
        <>
          <h4 className={styles.bench}>{MatchPageCopy.substitutes}</h4>
          <Players label={MatchPageCopy.substitutesOf(name)} players={bench} />
        </>
      )}
    </div>
  )
}

/**
 * The label names the list for screen readers, which tells the starting list and the bench apart.
 * Ids must be unique within one list, as they are the keys; a missing position leaves out its
 * element.
 */
function Players({ label, players }: { label: string; players: readonly LineupEntry[] }) {
  return (
    <ul className={styles.players} aria-label={label}>
      {players.map(({ id, name, number, position }) => (
        <li key={id} className={styles.player}>
          <div className={styles.number}>{number}</div>
          <div>{name}</div>
          {position && <div className={styles.position}>{position}</div>}
        </li>
      ))}
    </ul>
  )
}
