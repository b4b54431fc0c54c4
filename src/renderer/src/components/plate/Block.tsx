import { useRef } from 'react'
import { Crest } from '../identity/Crest'
import styles from './Block.module.css'
import type { PlateSize, PlateTeam } from './PlateMatch'
import { useFitted } from './useFitted'

interface BlockProps {
  side: 'home' | 'away'
  team: PlateTeam
  size: PlateSize
  showsScore: boolean
  lazyCrests: boolean
}

/** One side in its colour. The away side mirrors the home side, so both scores stand beside the centre. */
export function Block({ side, team, size, showsScore, lazyCrests }: BlockProps) {
  const { name, code, primary, ink, crest, score } = team
  const isLong = score !== undefined && [...score].length > 3
  return (
    <span
      className={styles.block}
      style={{ background: primary, color: ink }}
      data-side={side}
      data-size={size}
      data-long={isLong || undefined}
      data-black={isBlack(primary) || undefined}
    >
      {name && (
        <span className={styles.crest}>
          {/* A new one for each team that the bar turns to: one that failed keeps its letter. Its colours are the other way
              round than in a row, so that the disc stands out on the block. */}
          <Crest key={name} name={name} src={crest} fill={ink} text={primary} eager={!lazyCrests} />
        </span>
      )}
      {code && !(size === 'hero' && isLong) && (
        <Code code={code} serving={size !== 'hero' && team.serving === true} />
      )}
      {showsScore && score !== undefined && <span className={styles.score}>{score}</span>}
    </span>
  )
}

/** A player's name is shown whole, so a long one is drawn smaller. */
function Code({ code, serving }: { code: string; serving: boolean }) {
  const content = useRef<HTMLSpanElement>(null)
  useFitted(content, [...code].length > alwaysFits)
  return (
    <span className={styles.code}>
      <span ref={content} className={styles.letters}>
        {serving && <span className={styles.serving} />}
        {code}
      </span>
    </span>
  )
}

/** In characters. */
const alwaysFits = 4

/** Pure black would vanish into the board. */
function isBlack(colour: string): boolean {
  return /^#?(000|000000)$/.test(colour.trim())
}
