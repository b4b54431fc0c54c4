/*
 * Draws a share card from a job's data: a band in both colours, the two sides, and a middle with
 * the game, competition and start. isFitted is passed down to whatever measures its own text, so
 * that a change in it makes the layout effects in Middle and FittedName run again. A crest needs
 * both its picture and a crest id on the card; otherwise the side falls back to a glyph for the
 * sport.
 */
import { useLayoutEffect, useRef, useState } from 'react'
import { SportStyle } from '../../../core/model/SportStyle'
import type { RGB } from '../../../core/theme/RGB'
import type { ShareCard } from '../../../core/ui/match/ShareCard'
import type { ShareCardJob } from '../../../shared/ShareCardJob'
import { hex } from '../app/plates/sideColours'
import { glyphFor } from '../components/identity/glyphFor'
import { FittedName } from './FittedName'
import { MarkView } from './MarkView'
import '../theme/board.css'
import styles from './ShareCardView.module.css'

interface ShareCardViewProps extends ShareCardJob {
  /** The faces have come: what depends on the width of words is measured again. */
  isFitted?: boolean
}

/** A match as it is announced to others: who, what and when, and never a score. */
export function ShareCardView({ card, homeCrest, awayCrest, isFitted = true }: ShareCardViewProps) {
  return (
    <div className={styles.card}>
      <div className={styles.band}>
        <span style={{ background: fillOf(card.homeColour) }} />
        <span style={{ background: fillOf(card.awayColour) }} />
      </div>
      <div className={styles.sides}>
        <Side
          sport={card.sport}
          name={card.homeName}
          code={card.homeCode}
          crest={card.homeCrestId && homeCrest}
          isFitted={isFitted}
        />
        <span className={styles.versus}>v</span>
        <Side
          sport={card.sport}
          name={card.awayName}
          code={card.awayCode}
          crest={card.awayCrestId && awayCrest}
          isFitted={isFitted}
        />
      </div>
      <Middle card={card} isFitted={isFitted} />
    </div>
  )
}

interface SideProps {
  sport: ShareCard['sport']
  name: string
  code: string
  /**
   * Undefined when the card has no crest id for this side or no picture came with the job.
   */
  crest: string | undefined
  isFitted: boolean
}

function Side({ sport, name, code, crest, isFitted }: SideProps) {
  // Holds the address that failed, not a plain flag, so a different crest gets its own try while
  // the broken one stays replaced by the glyph.
  const [failed, setFailed] = useState<string>()
  const Glyph = glyphFor(SportStyle.shareCrestGlyph(SportStyle.of(sport)))
  return (
    <div className={styles.side}>
      <div className={styles.crest}>
        {crest && crest !== failed ? (
          <img src={crest} alt="" onError={() => setFailed(crest)} />
        ) : (
          <Glyph aria-hidden="true" />
        )}
      </div>
      <FittedName className={styles.name!} text={name} isFitted={isFitted} />
      <div className={styles.code}>{code}</div>
    </div>
  )
}

/**
 * Finds its own line limit: it tries two lines, measures, and falls back to one when the content
 * is too tall. As a layout effect this happens before the browser paints, so the first try isn't
 * seen.
 */
function Middle({ card, isFitted }: { card: ShareCard; isFitted: boolean }) {
  const middle = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: other words, or the same in another face.
  useLayoutEffect(() => {
    const { dataset } = middle.current!
    // Set back to two before each measurement. Otherwise a '1' left from earlier words would be
    // measured, and shorter words could never return to two lines.
    dataset.lines = '2'
    // Read after the change above, which makes the browser lay out the two-line form first.
    const { scrollHeight, clientHeight } = middle.current!
    // One pixel over is tolerated, as both heights are rounded: with a client height of 200, a
    // scroll height of 201 keeps two lines and 202 drops to one.
    if (scrollHeight > clientHeight + 1) dataset.lines = '1'
  }, [card, isFitted])
  return (
    <div ref={middle} className={styles.middle}>
      <div className={styles.header}>
        <MarkView mark={card.mark} />
        <span className={styles.type}>{card.typeName}</span>
      </div>
      <div className={styles.competition}>{card.competitionLine}</div>
      {card.phaseWords && <div className={styles.phase}>{card.phaseWords}</div>}
      <div className={styles.start}>
        <div className={styles.noun}>{card.startNoun}</div>
        <div className={styles.time}>{card.timeLine}</div>
      </div>
      <div className={styles.zone}>{card.zoneLine}</div>
    </div>
  )
}

/**
 * A side without a colour still gets its half of the band, in the board's muted tone.
 */
function fillOf(colour: RGB | undefined): string {
  return colour ? hex(colour) : 'var(--board-muted)'
}
