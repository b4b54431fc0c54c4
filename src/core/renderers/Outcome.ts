import { lookUp } from '../base/lookUp'
import { countable, statedWinner } from '../happenings/momentValues'
import { strictLeader } from '../happenings/strictLeader'
import type { Event } from '../model/Event'
import { otherSide, type Side } from '../model/Incident'
import { RenderText } from '../text/RenderText'
import { bracketed } from './alertCopyOf'
import { CricketRenderer } from './CricketRenderer'
import { lacksScore } from './commonAnswers'
import { Formula1Renderer } from './Formula1Renderer'

/** Kicks that decide a match without counting in its score, by the label of their segment or the match's detail. */
const kickNouns: Record<string, string> = {
  PEN: 'penalties',
  Pens: 'penalties',
  Penalties: 'penalties',
  Kicks: 'kicks',
}
const shootOutLabels: ReadonlySet<string | undefined> = new Set(['PEN', 'Pens', 'Kicks', 'SO'])
/** What the loser of a tennis match did. */
const conceded: Record<string, string> = { Retired: 'retired', Defaulted: 'defaulted', Walkover: 'withdrew' }
const decisions: ReadonlySet<string> = new Set([...Object.keys(conceded), 'Forfeit', 'Awarded'])

/** Who won a match where its figures don't say it. Callers keep what the person hides. */
export const Outcome = {
  /** "Crystal Palace won 5–4 on penalties", "Team Liquid won (Forfeit)" */
  sentence: (event: Event): string | undefined => wordsOf(event, (reason) => ` (${reason})`),

  /** The same inside brackets: "Team Liquid won, forfeit" */
  remark: (event: Event): string | undefined =>
    wordsOf(event, (reason) => `, ${decisions.has(reason) ? reason.toLowerCase() : reason}`),

  /** Behind the score of a notification: " (Southport won 5–4 on penalties)", or " (AET)" where the score says who won. */
  ending: (event: Event): string => bracketed(Outcome.remark(event) ?? event.status.detail),

  /** Whoever wins the shoot-out may have lost the match before it, the second of a tie. */
  winner(event: Event): Side | undefined {
    const { kicks } = shootOut(event)
    return (kicks && strictLeader(kicks)) ?? statedWinner(event)
  },

  /** "Carlos Alcaraz has a bye": nobody to play against, and through all the same. */
  bye(event: Event): string | undefined {
    const winner = statedWinner(event)
    if (!winner || event[otherSide(winner)] || event.status.phase !== 'finished') return undefined
    return event[winner] && lacksScore(event) ? `${event[winner].name} has a bye` : undefined
  },

  /** "PEN 3–2" while the kicks are taken. */
  running({ status, segments }: Event): string | undefined {
    const { phase, periodLabel } = status
    if (phase !== 'live' || !shootOutLabels.has(periodLabel)) return undefined
    const kicks = segments.find(
      ({ label, home, away }) => label === periodLabel && (home ?? away) !== undefined,
    )
    return kicks && `${periodLabel} ${RenderText.score(kicks)}`
  },
}

function wordsOf(event: Event, because: (reason: string) => string): string | undefined {
  const { sport, status, score, resultOnly } = event
  const { phase, detail = '' } = status
  if (phase !== 'finished') return undefined
  if (sport === 'cricket') return CricketRenderer.resultReport(status)
  if (sport === 'formula-1') return Formula1Renderer.podium(event)
  if (resultOnly && event.winnerSide === 'draw') return 'Draw'
  const bye = Outcome.bye(event)
  if (bye) return bye
  const { kicks, noun } = shootOut(event)
  const winner = Outcome.winner(event)
  const name = winner && event[winner]?.name
  if (!name) return undefined
  const loser = otherSide(winner)
  // Where only the winner is known, no score shows.
  if (!resultOnly && strictLeader(countable(score)) === winner) return undefined
  const surrender = sport === 'tennis' && lookUp(conceded, detail)
  if (surrender && event[loser]) return `${name} won, ${event[loser].name} ${surrender}`
  if (noun) {
    const figures = kicks && RenderText.score({ home: kicks[winner], away: kicks[loser] })
    return [name, 'won', figures, 'on', noun].filter(Boolean).join(' ')
  }
  return `${name} won${detail && because(detail)}`
}

function shootOut({ status, segments }: Event) {
  const kicks = segments.find((segment) => lookUp(kickNouns, segment.label) && strictLeader(segment))
  return { kicks, noun: lookUp(kickNouns, kicks?.label ?? status.detail ?? '') }
}
