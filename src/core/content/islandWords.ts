import type { Event } from '../model/Event'
import type { Sport } from '../model/Sport'
import { competitionLine } from '../renderers/matchNames'
import { RenderText } from '../text/RenderText'
import type { IslandContent } from './IslandContent'

/** As the bar's caption has it, which says the sport beside it: for Formula 1 the grand prix. */
export function contentCompetitionLine(event: Event, typeName: string): string {
  if (event.sport !== 'formula-1') return competitionLine(event)
  return event.stageName || (event.competitionName === typeName ? '' : event.competitionName)
}

/** The winner in full: two sides may share a code. */
export function resultWords({ resultSide, homeName, awayName }: IslandContent): string | undefined {
  if (resultSide === 'draw') return 'Draw'
  return resultSide && `${resultSide === 'home' ? homeName : awayName} won`
}

/** "ARS 2–1 CHE", "ARS v CHE"; for cricket "NOR 171/3 v SOU" while one side has yet to bat. */
export function leftText({ sport, homeCode, awayCode, homeScore, awayScore }: IslandContent): string {
  const { dash } = RenderText
  if (sport === 'formula-1') return `${homeCode} ${awayCode}`
  if (homeScore === undefined || awayScore === undefined) return `${homeCode} v ${awayCode}`
  if (homeScore !== dash && awayScore !== dash)
    return `${homeCode} ${homeScore}${dash}${awayScore} ${awayCode}`
  const side = (code: string, text: string) => (text === dash ? code : `${code} ${text}`)
  return `${side(homeCode, homeScore)} v ${side(awayCode, awayScore)}`
}

/** What stands in the clock's place while a start is due. */
export function kickoffWord(sport: Sport): string {
  return sport === 'football' ? 'KO' : 'Start'
}

/** The centre without digits. A Formula 1 session has no sides to set against each other. */
export function emptyScore(sport: Sport): string {
  return sport === 'formula-1' ? '' : 'vs'
}
