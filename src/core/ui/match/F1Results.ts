/*
 * Turns the result rows of a Formula 1 session into text for a table, in the order given, and
 * tells when a finished session still has none.
 */
import type { Event, ResultRow } from '../../model/Event'
import { RenderText } from '../../text/RenderText'

export interface F1ResultLine {
  position: string
  driver: string
  team: string
  /** "58 laps" or "Ret" */
  note: string
}

/** The classification of a Formula 1 session. */
export const F1Results = {
  pendingNote: 'Results come about 10 minutes after the session.',

  /** In the service's order, which has the unclassified last. */
  lines: ({ results = [] }: Pick<Event, 'results'>): F1ResultLine[] =>
    results.map((row) => ({
      position: row.position === undefined ? RenderText.dash : String(row.position),
      driver: row.driver.name,
      team: row.team ?? '',
      note: note(row),
    })),

  awaitsResults: ({ status, results = [] }: Pick<Event, 'status' | 'results'>): boolean =>
    status.phase === 'finished' && results.length === 0,
}

/**
 * Retirement outranks the laps driven: a driver out after 30 laps reads "Ret". An unknown count
 * gives an empty note, while 0 gives "0 laps".
 */
function note({ retired, laps }: ResultRow): string {
  if (retired) return 'Ret'
  if (laps === undefined) return ''
  return laps === 1 ? '1 lap' : `${laps} laps`
}
