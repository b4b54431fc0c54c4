import { Calendar, type Fixture } from './Calendar'

const lastRounds = ['Final', 'Semi-finals', 'Quarter-finals']

const stageNames = { league: 'Regular Season', groups: 'Group Stage', playoffs: 'Playoffs' } as const

/** The stage of the season that a match belongs to. */
export function stageName(fixture: Pick<Fixture, 'competition' | 'round'>): string {
  if (Calendar.isKnockout(fixture)) return stageNames.playoffs
  const { group, size } = fixture.competition.plan
  return group === size ? stageNames.league : stageNames.groups
}

/** "Regular Season - 8", "1/16-finals", "Final"; of a race weekend the session. */
export function roundName(fixture: Fixture): string {
  const session = fixture.competition.plan.sessions?.[fixture.slot]
  if (session !== undefined) return session
  if (!Calendar.isKnockout(fixture)) return `${stageName(fixture)} - ${fixture.round + 1}`
  const left = Calendar.roundsLeft(fixture)
  return lastRounds[left] ?? `1/${2 ** left}-finals`
}
