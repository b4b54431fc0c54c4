import type { Event, ResultRow } from '../../model/Event'
import { Formula1Renderer } from '../../renderers/Formula1Renderer'
import { RenderText } from '../../text/RenderText'

export interface F1ResultLine {
  position: string
  driver: string
  team: string
  /** "52 laps" for a race's winner, "+1 lap" for who was lapped, "Ret" */
  note: string
}

/** The classification of a Formula 1 session. */
export const F1Results = {
  pendingNote: 'Results come about 10 minutes after the session.',

  /** In the service's order, which has the unclassified last. */
  lines({ results = [], round }: Pick<Event, 'results' | 'round'>): F1ResultLine[] {
    const winner = Formula1Renderer.isRace(round) ? results.find(({ position }) => position === 1) : undefined
    return results.map((row) => ({
      position: row.position === undefined ? RenderText.dash : String(row.position),
      driver: row.driver.name,
      team: row.team ?? '',
      note: note(row, winner),
    }))
  },

  awaitsResults: ({ status, results = [] }: Pick<Event, 'status' | 'results'>): boolean =>
    status.phase === 'finished' && results.length === 0,
}

/** Laps tell something in a race alone: how long it was, and who was lapped. */
function note(row: ResultRow, winner: ResultRow | undefined): string {
  if (row.retired) return 'Ret'
  if (row.laps === undefined || winner?.laps === undefined) return ''
  if (row === winner) return lapsText(row.laps)
  const behind = winner.laps - row.laps
  return behind > 0 ? `+${lapsText(behind)}` : ''
}

function lapsText(laps: number): string {
  return laps === 1 ? '1 lap' : `${laps} laps`
}
