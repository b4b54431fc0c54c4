/*
 * Draws the board at the top of the match page. Formula 1 gets a session panel in its place, and
 * other sports get a large score plate, with a strip of minutes below it where the event has one
 * to show. The plate is built from the content that the model already holds and then adjusted for
 * this page, and pressing a name on it opens that team.
 */
import { Phase } from '../../../../../core/model/Event'
import { MatchSections } from '../../../../../core/ui/match/MatchSections'
import { showsMinuteStrip } from '../../../../../core/ui/match/MinuteStripLayout'
import { openTeam } from '../../../app/navigation/openPages'
import { plateFromContent } from '../../../app/plates/matchPlate'
import type { PlateMatch } from '../../../components/plate/PlateMatch'
import { ScorePlate } from '../../../components/plate/ScorePlate'
import type { MatchModel } from '../matchModel'
import { MinuteStrip } from '../parts/MinuteStrip'
import styles from './HeroBoard.module.css'
import { SessionPanel } from './SessionPanel'

/** The match as a stadium shows it, with football's minutes underneath. */
export function HeroBoard({ model }: { model: MatchModel }) {
  const { event, colours, showsDetail } = model
  if (MatchSections.of(event.sport) === 'formula1') return <SessionPanel model={model} />
  // Also sets data-strip, which is left off when false, as React would otherwise write it out as
  // "false".
  const hasStrip = showsMinuteStrip(showsDetail, event)
  return (
    <div className={styles.board} data-strip={hasStrip || undefined}>
      <ScorePlate size="hero" {...plateOf(model)} onOpenTeam={(side) => openTeam(event, side)} />
      {hasStrip && (
        <div className={styles.strip}>
          <MinuteStrip event={event} colours={colours} />
        </div>
      )}
    </div>
  )
}

/** The competition, who won and the kicks of a shoot-out stand below. */
function plateOf({ event, hero, hidesScores, snapshot }: MatchModel): PlateMatch {
  const { content } = hero
  const { serverBaseURL: base } = snapshot.build
  const plate = plateFromContent(content, { base, event, hidesScores })
  const isPlayedTennis = event.sport === 'tennis' && Phase.isInPlay(event.status.phase)
  const side = (key: 'home' | 'away') => ({
    ...plate[key],
    // Between two games nobody serves, and the names must not move for it.
    ...(isPlayedTennis && { serving: content.servingSide === key }),
  })
  // The order matters: the fields after the spread replace those of the shared plate, and
  // undefined takes the competition and the outcome off it.
  return {
    ...plate,
    clock: content.clockText,
    competition: undefined,
    outcome: undefined,
    home: side('home'),
    away: side('away'),
  }
}
