import type { Sport } from '../../model/Sport'

/** The words of a competition's, a team's and a player's page. */
export const DetailCopy = {
  season: 'Season',
  currentSeason: 'Current',
  stage: 'Stage',
  latestStage: 'Latest',
  standings: 'Standings',
  /** What a screen reader says of a table, by its group's name or else the competition's. */
  tableOf: (name: string): string => `${name} table`,
  /** Who plays in a competition. */
  teams: (sport: Sport): string => (sport === 'tennis' ? 'Players' : 'Teams'),
  recent: 'Recent',

  next: 'Next',
  last: 'Last',
  competitions: 'Competitions',

  playsFor: 'Plays for',
  noTeam: 'No current team found',
}
