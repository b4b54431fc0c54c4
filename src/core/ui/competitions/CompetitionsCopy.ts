/** The words of the Competitions tab. */
export const CompetitionsCopy = {
  emptyTitle: 'No competitions yet',
  emptyText:
    'Follow a league or tournament to keep its matches and results here. Browse suggests the ones your teams play in.',
  browse: 'Browse',
  followed: 'Followed competitions',
  catalogue: 'Catalogue',
  find: 'Find a competition',
  loading: 'Competitions are loading.',
  allFollowed: 'You follow every popular competition here.',
  /** The sport as it stands inside a sentence. */
  popular: (sport: string): string => `Popular ${sport} competitions`,
  allInBrowse: (sport: string): string => `All ${sport} competitions in Browse`,
}
