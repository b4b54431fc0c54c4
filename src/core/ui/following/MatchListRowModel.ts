import { withoutUndefined } from '../../base/values'
import { blockDigits } from '../../content/matchContent'
import { Event } from '../../model/Event'
import type { Side } from '../../model/Incident'
import { Outcome } from '../../renderers/Outcome'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { ShieldCopy } from '../../shield/ShieldCopy'
import { RenderText } from '../../text/RenderText'
import { WeekRowModel } from './WeekRowModel'
import { WeekTimeStatus } from './WeekTimeStatus'

/** The column at the row's start: a time, a word in its place, a running or a standing clock, or the end. */
export interface RowState {
  kind: 'upcoming' | 'note' | 'live' | 'paused' | 'ended'
  text: string
}

export interface RowSide {
  name: string
  /** Only where the result shows. */
  lost: boolean
  /** The path of its badge. */
  crest?: string
  score?: string
}

export interface MatchListRowModel {
  state: RowState
  title: string
  spoken: string
  /** Both absent for a session without sides. */
  home?: RowSide
  away?: RowSide
  /** "Hidden", in place of the result. */
  hidden?: string
  /** Who won, where the score doesn't say it. A race's podium stands on its own page. */
  outcome?: string
}

const undecided: RowSide = { name: RenderText.undecided, lost: false }

export const MatchListRowModel = {
  /** `clock` is the match's clock on the score bar. */
  make(
    match: Event,
    renderer: SportRenderer,
    row: WeekRowModel,
    clock: { text: string; isRunning: boolean },
    showsResults: boolean,
  ): MatchListRowModel {
    const isHidden = WeekRowModel.hidesResult(row)
    const tells = showsResults && !isHidden
    const digits = tells ? MatchListRowModel.digits(match) : undefined
    const winner = tells && match.status.phase === 'finished' ? Outcome.winner(match) : undefined
    const side = (which: Side): RowSide | undefined => {
      const participant = match[which]
      if (!participant) return match.home || match.away ? undecided : undefined
      return withoutUndefined({
        name: renderer.displayName(participant),
        lost: winner === (which === 'home' ? 'away' : 'home'),
        crest: participant.artwork?.badge,
        score: digits?.[which],
      })
    }
    const title = renderer.fixtureText(match)
    const state = stateOf(match, row, clock)
    const [home, away, hidden] = [side('home'), side('away'), isHidden ? ShieldCopy.hidden : undefined]
    const spoken = MatchListRowModel.spoken(title, home, away, state, hidden)
    const outcome = tells && match.sport !== 'formula-1' ? Outcome.sentence(match) : undefined
    return withoutUndefined({ state, title, spoken, home, away, hidden, outcome })
  },

  /** The figure beside each side; nothing for a match without any. */
  digits: (match: Event): Record<Side, string> | undefined =>
    match.resultOnly ? undefined : blockDigits(match),

  /** "Arsenal 2, Chelsea 1, FT" */
  spoken(
    title: string,
    home: RowSide | undefined,
    away: RowSide | undefined,
    state: RowState,
    hidden?: string,
  ): string {
    const side = ({ name, score }: RowSide) => (score === undefined ? name : `${name} ${score}`)
    const names = home && away ? [side(home), side(away)] : [title]
    return [...names, WeekTimeStatus.spoken(state.text), ...(hidden === undefined ? [] : [hidden])].join(', ')
  },
}

function stateOf(match: Event, row: WeekRowModel, clock: { text: string; isRunning: boolean }): RowState {
  switch (match.status.phase) {
    case 'scheduled':
      if (row.status?.kind === 'estimated') return { kind: 'upcoming', text: row.status.text }
      if (row.status) return { kind: 'note', text: WeekTimeStatus.title(row.status) }
      return row.time === undefined ? { kind: 'note', text: 'TBD' } : { kind: 'upcoming', text: row.time }
    case 'postponed':
      return { kind: 'note', text: 'Postponed' }
    case 'cancelled':
      return { kind: 'note', text: Event.isAbandoned(match) ? 'Abandoned' : 'Cancelled' }
    case 'finished':
      return { kind: 'ended', text: clock.text }
    default:
      return { kind: clock.isRunning ? 'live' : 'paused', text: clock.text }
  }
}
