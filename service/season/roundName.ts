import type { BySport } from '../../src/core/model/Sport'
import { Calendar, type Fixture } from './Calendar'

const lastRounds = ['Final', 'Semi-finals', 'Quarter-finals']

const stageNames = {
  league: 'Regular Season',
  groups: 'Group Stage',
  playoffs: 'Playoffs',
  draw: 'Main Draw',
} as const

/** How a feed words a round of the regular season where it doesn't number matchdays. */
const seasonRounds: BySport<(round: number) => string> = {
  esports: (round) => `Week ${round}`,
  basketball: () => 'regular-season',
  'american-football': (round) => `Week ${round}`,
  'ice-hockey': () => 'regular-season',
  cricket: (round) => `Round ${round}`,
  rugby: (round) => `Round ${round}`,
  baseball: () => 'regular-season',
}

/** The stage of the season that a match belongs to. */
export function stageName(fixture: Pick<Fixture, 'competition' | 'round'>): string {
  const { plan, sport } = fixture.competition
  if (Calendar.isKnockout(fixture)) return sport === 'tennis' ? stageNames.draw : stageNames.playoffs
  const { group, size } = plan
  return group === size ? stageNames.league : stageNames.groups
}

/** "Regular Season - 8", "Week 9", "1/16-finals", "Final"; of a race weekend the session. */
export function roundName(fixture: Fixture): string {
  const session = fixture.competition.plan.sessions?.[fixture.slot]
  if (session !== undefined) return session
  if (!Calendar.isKnockout(fixture)) {
    const stage = stageName(fixture)
    const number = fixture.round + 1
    const own = stage === stageNames.league ? seasonRounds[fixture.competition.sport] : undefined
    return own?.(number) ?? `${stage} - ${number}`
  }
  const left = Calendar.roundsLeft(fixture)
  return lastRounds[left] ?? `1/${2 ** left}-finals`
}
