/** The few words that the shared views say themselves. */
export const ViewCopy = {
  live: 'Live',
  liveCount: (count: number) => `${count} live`,
  follow: 'Follow',
  following: 'Following',
  close: 'Close',
  findingMatches: 'Finding your matches…',
  loading: 'Loading',
} as const
