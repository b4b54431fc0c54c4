import type { PlateMatch } from '../../components/plate/PlateMatch'
import { arsenalChelsea } from '../samples'
import { teams } from '../teams'

/** The score bar's match that a page's address asks for, as in "bar=HOU:58,OKC:58". */
export function barFromQuery(search: string): PlateMatch | undefined {
  const sides = new URLSearchParams(search).get('bar')?.split(',') ?? []
  const [home, away] = sides.map(sideOf)
  if (sides.length !== 2 || !home || !away) return undefined
  return { ...arsenalChelsea, home: { ...teams.arsenal, ...home }, away: { ...teams.chelsea, ...away } }
}

/** One more on the board. Runs and wickets are no number, and stay as they are. */
export function scored(score = ''): string {
  return /^\d+$/.test(score) ? String(Number(score) + 1) : score
}

function sideOf(text: string): { code: string; score: string } | undefined {
  const [code, score = ''] = text.split(':')
  const isScore = /^\d{1,3}(\/\d{1,2}d?)?$/.test(score)
  return code && isScore ? { code, score } : undefined
}
