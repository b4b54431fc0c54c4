/**
 * Holds the wording of the match page in one place: fixed strings, and small functions where a
 * name, a title or a state goes into the sentence. The functions insert what they are given as it
 * stands, so an empty name would leave a gap in the text. `as const` keeps the strings as literal
 * types and the entries read-only.
 */
export const MatchPageCopy = {
  loading: 'Loading the match',
  loadFailed: "Couldn't load",
  back: 'Back',

  controls: 'This match',
  share: 'Share',
  shareMatch: 'Share this match',
  copyLink: 'Copy link',
  copyImage: 'Copy as image',
  copyingImage: 'Copying the image…',
  copiedImage: 'Copied the image.',
  copyImageFailed: "Couldn't copy the image.",
  // Names what a press will do, not the present state: a followed match reads "Unfollow this
  // match".
  followMatch: (isFollowed: boolean): string => `${isFollowed ? 'Unfollow' : 'Follow'} this match`,

  whereToWatch: 'Where to watch',
  rewards: 'Rewards',
  details: 'Details',
  detailsFor: (title: string): string => `Details for ${title}`,
  periods: 'Periods',

  progress: 'Match progress',
  timeline: 'Timeline',
  events: 'Match events',
  // Only a scheduled match is promised events; any other phase, live included, gets the plain
  // statement.
  noEvents: (isScheduled: boolean): string =>
    isScheduled ? 'Goals, cards and substitutions show here once it starts.' : 'No match events listed.',
  lineups: 'Line-ups',
  substitutes: 'Substitutes',
  startingPlayers: (name: string): string => `${name} starting players`,
  substitutesOf: (name: string): string => `${name} substitutes`,
  stats: 'Stats',

  plays: 'Plays',
  allPlays: 'Show all plays',
  wickets: 'Wickets',
  allWickets: 'Show all wickets',
  playsOf: (title: string, home: string, away: string): string => `${title}, ${home} and ${away}`,

  /** "Maps and kills" */
  maps: (segmentWord: string, hasKills: boolean): string => `${segmentWord}s${hasKills ? ' and kills' : ''}`,
  /** For a screen reader, which doesn't see the colour. */
  wonBy: (name: string): string => `won by ${name}`,
  stream: 'Stream',
  noStream: 'No official stream listed',
  moreStreams: 'More streams',
  openStream: 'Open in Tallyfin',
  liveNumbers: 'Live numbers can be ahead of or behind the stream.',

  innings: 'Innings',
  orderOfPlay: 'Order of play',
  sets: 'Sets',
  results: 'Results',
  resultColumns: ['Position', 'Driver', 'Team', 'Laps'],
  lineScore: 'Line score',
  side: 'Side',
} as const
