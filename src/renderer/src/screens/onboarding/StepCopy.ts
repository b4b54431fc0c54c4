/** The words of the first run that only screen readers say. */
export const StepCopy = {
  /** The name of the progress bar. */
  welcome: 'Welcome',
  sport: 'Sport',
  /** The search field, which looks in one sport alone. */
  searchIn: (placeholder: string, sport: string) => `${placeholder} in ${sport}`,
  /** A chip that puts its words into the search field. */
  searchChip: (label: string, isFollowed: boolean) =>
    `${label}${isFollowed ? ', followed' : ''}. Searches for ${label}`,
  alertLevel: (team: string, level: string) => `Alert level for ${team}: ${level}`,
} as const
