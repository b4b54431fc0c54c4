import { Fragment } from 'react'
import styles from './HeroBand.module.css'
import type { PlateMatch, PlateTeam } from './PlateMatch'
import { openTeamLabel } from './plateWords'
import { SeriesPips } from './SeriesPips'

type Open = ((side: 'home' | 'away') => void) | undefined

/** Under a hero plate's strip: both names with who scored, and between them the competition. */
export function HeroBand({ match, onOpenTeam }: { match: PlateMatch; onOpenTeam: Open }) {
  const { home, away, competition, scoresHidden, series } = match
  const side = (key: 'home' | 'away', team: PlateTeam) => (
    <span className={styles.side} data-side={key}>
      {team.name && <HeroName team={team} onOpen={onOpenTeam && (() => onOpenTeam(key))} />}
      {!scoresHidden && team.detail && <Detail text={team.detail} />}
    </span>
  )
  return (
    <span className={styles.band} aria-hidden={onOpenTeam ? undefined : true}>
      <span className={styles.rail} style={{ background: home.primary }} />
      {side('home', home)}
      <span className={styles.middle}>
        {series && !scoresHidden && <SeriesPips series={series} home={home} away={away} />}
        {competition}
      </span>
      {side('away', away)}
      <span className={styles.rail} style={{ background: away.primary }} />
    </span>
  )
}

/** Who scored. Lines end between two of them, and within one only where he has no room. */
function Detail({ text }: { text: string }) {
  const parts = text.split(/(?<=,) /)
  return (
    <span className={styles.detail}>
      {parts.map((part, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place in the text.
        <Fragment key={place}>
          {place > 0 && ' '}
          <span>{part}</span>
        </Fragment>
      ))}
    </span>
  )
}

function HeroName({ team, onOpen }: { team: PlateTeam; onOpen: (() => void) | undefined }) {
  const { name, serving } = team
  const label = openTeamLabel(name)
  return (
    <span className={styles.name}>
      {/* The receiver's takes its room too, so that both names stay aligned. */}
      {serving !== undefined && <span className={styles.serving} data-on={serving || undefined} />}
      {onOpen ? (
        <button type="button" className={styles.open} aria-label={label} onClick={onOpen}>
          <span title={label}>{name}</span>
        </button>
      ) : (
        <span className={styles.text}>{name}</span>
      )}
    </span>
  )
}
