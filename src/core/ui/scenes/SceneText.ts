import type { PresentationEntry } from '../../animations/PresentationEntry'
import type { ScenePresentation } from '../../animations/ScenePresentation'
import type { Side } from '../../model/Incident'
import { MomentKind } from '../../moments/MomentKind'
import { joined } from '../../renderers/joined'
import { PeriodSportRenderer } from '../../renderers/PeriodSportRenderer'
import { isolated } from '../../text/isolated'
import { RenderText } from '../../text/RenderText'
import {
  kindLabel,
  nonBlank,
  resultMargin,
  shownScore,
  sidelessKinds,
  sideText,
  varDecisionText,
} from './momentWords'
import { announcement, spoilerSafeAnnouncement, spokenClock } from './sceneAnnouncement'

/** A match's outcome or its correction: the word stands alone, whoever won. */
const teamlessHeadlineKinds: ReadonlySet<MomentKind> = new Set([
  'walkover',
  'awarded_result',
  'forfeit',
  'correction',
  'final',
  'final_overtime',
  'final_shootout',
])

/** Everything that a scene says, from its own moment alone: it may play long after the match has moved on. */
export const SceneText = {
  /** Whose block stands beside the word. An own goal has none: neither side's would say who scored. */
  team({ key: { kind }, side }: PresentationEntry): Side | undefined {
    if (kind === 'own_goal' || sidelessKinds.has(kind) || teamlessHeadlineKinds.has(kind)) return undefined
    return side
  },

  /** The big word. It names neither a team nor a score. */
  word: (entry: PresentationEntry): string => phrase(entry).toUpperCase(),

  /**
   * The grey line under the word. A pack gives one of its own only to name somebody whom neither the block nor the
   * bar shows.
   */
  line(presentation: ScenePresentation, packLine?: string): string | undefined {
    if (presentation.spoilerSafe) return undefined
    const { entry } = presentation
    const base = nonBlank(packLine) ?? substitutionLine(entry) ?? varDecisionText(entry) ?? actorLine(entry)
    const note = entry.scorePending ? 'Score pending' : madeItNote(presentation)
    return joined(' · ', base, note) || undefined
  },

  /** The word of a scene that may not tell the score. */
  spoilerSafeWord: 'UPDATE',

  /** What a screen reader says when the scene starts. */
  announcement,
  spoilerSafeAnnouncement,
  spokenClock,
  sideText,
  shownScore,
  resultMargin,
}

function phrase(entry: PresentationEntry): string {
  const { key, side, context } = entry
  const label = nonBlank(context.detailText)
  switch (key.kind) {
    case 'match_live':
      return 'Live'
    case 'period_end':
      return label ? `End of ${PeriodSportRenderer.periodWords(label)}` : MomentKind.title('period_end')
    case 'map_result':
      return side ? `Wins ${label ?? 'the map'}` : kindLabel(entry)
    case 'series_result':
      return side ? 'Wins' : context.endedInDraw ? 'Draw' : 'Final'
    case 'result':
      return side ? 'Wins' : MomentKind.title('result')
    case 'shootout_start':
      return key.sport === 'ice-hockey' ? 'Shoot-out' : MomentKind.title('shootout_start')
    case 'shootout_final':
      return side ? 'Wins on penalties' : MomentKind.title('shootout_final')
    default:
      return kindLabel(entry)
  }
}

/** "Saka on, Martinelli off" */
function substitutionLine({ key, actorName, assisterName }: PresentationEntry): string | undefined {
  if (key.kind !== 'substitution') return undefined
  const [on, off] = [nonBlank(actorName), nonBlank(assisterName)]
  return joined(', ', on && `${on} on`, off && `${off} off`) || undefined
}

/** "Saka 34'" */
function actorLine({ actorName, context }: PresentationEntry): string | undefined {
  const name = nonBlank(actorName)
  return name && joined(' ', isolated(name), nonBlank(context.minuteText))
}

/** "made it 1–0", once the bar above shows a later score. */
function madeItNote({ entry, currentScore }: ScenePresentation): string | undefined {
  const score = entry.scoreAfter && shownScore(entry)
  if (!score || !currentScore) return undefined
  const isCurrent = score.home === currentScore.home && score.away === currentScore.away
  return isCurrent ? undefined : `made it ${RenderText.score(score)}`
}
