import type { CompetitionTier } from '../../src/core/model/CompetitionSummary'
import type { CricketFormat } from '../../src/core/model/Event'
import type { TitleRow } from './titleRows'

/** Who plays in a competition, and when. */
export interface CompetitionRow {
  /** How many sides there are. Clubs that nobody names are invented. */
  size: number
  /** The curated clubs under this league header take part. */
  header?: string
  /** Further sides by name. */
  clubs?: readonly string[]
  /** The sides of other competitions: from which, from which place on, how many of them. */
  from?: readonly [id: string, first: number, count: number][]
  /** The sides are countries. */
  nations?: readonly string[]
  /** A round begins every so many days, on one of those days, and goes on for some. */
  rounds: readonly [every: number, day: number, days: number]
  /** When its days of play begin, and for how many hours matches start, in UTC. */
  hours: readonly [from: number, length: number]
  /** Sides to a group; without groups it is a knock-out from the start. */
  group?: number
  /** How many rounds a group plays, where not everyone meets everyone. */
  weeks?: number
  /** How many sides the knock-out begins with. */
  playoffs?: number
  /** Sides are single players or drivers. */
  isSolo?: boolean
  /** The sessions of a weekend, in place of matches. */
  sessions?: readonly string[]
  /** What the data covers, where it is less than everything. */
  lacks?: 'live' | 'events'
  format?: CricketFormat
}

export interface NamedRow extends CompetitionRow {
  id: string
  name: string
  /** As the service writes it; absent where the whole world takes part. */
  country?: string
  tier?: CompetitionTier
  game?: TitleRow
}

const european = [11.5, 9] as const
const evening = [16, 5] as const
const american = [17, 10] as const
const eastern = [3, 11] as const
export const roundTheClock = [0, 24] as const

const weekend = [7, 4, 3] as const
const midweek = [7, 0, 3] as const
const twiceAWeek = [3.5, 0, 3.5] as const
const domesticCup = { rounds: [14, 3, 1], hours: evening } as const

const europe =
  'England Spain Germany Italy France Netherlands Portugal Belgium Scotland Turkey Sweden Denmark'
const nations = (names: string) => names.split(' ')

const league = (size: number, more: Partial<CompetitionRow> = {}): CompetitionRow => ({
  size,
  group: size,
  rounds: weekend,
  hours: european,
  ...more,
})
const overseas = (size: number, hours: CompetitionRow['hours'], more: Partial<CompetitionRow> = {}) =>
  league(size, { rounds: twiceAWeek, hours, ...more })

/** What the strong leagues send to the European cups. */
const senders = ['39', '140', '78', '135', '61', '88', '94', '203'].map((number) => `fb:lg:${number}`)
const each = (first: number, count: number): CompetitionRow['from'] =>
  senders.map((id) => [id, first, count] as const)

/** Football, by the ids of the curated competitions. */
export const footballRows: Readonly<Record<string, CompetitionRow>> = {
  'fb:lg:39': league(16, { header: 'Premier League', clubs: ['West Ham', 'Leicester'] }),
  'fb:lg:40': league(16, { rounds: midweek }),
  'fb:lg:45': {
    ...domesticCup,
    size: 32,
    playoffs: 32,
    from: [
      ['fb:lg:39', 0, 16],
      ['fb:lg:40', 0, 16],
    ],
  },
  'fb:lg:48': { ...domesticCup, rounds: [14, 10, 1], size: 16, playoffs: 16, from: [['fb:lg:39', 0, 16]] },
  'fb:lg:140': league(12, { header: 'La Liga' }),
  'fb:lg:143': { ...domesticCup, size: 8, playoffs: 8, from: [['fb:lg:140', 0, 8]] },
  'fb:lg:78': league(12, { header: 'Bundesliga' }),
  'fb:lg:81': { ...domesticCup, size: 8, playoffs: 8, from: [['fb:lg:78', 0, 8]] },
  'fb:lg:135': league(12, { header: 'Serie A' }),
  'fb:lg:137': { ...domesticCup, size: 8, playoffs: 8, from: [['fb:lg:135', 0, 8]] },
  'fb:lg:61': league(12, { header: 'Ligue 1' }),
  'fb:lg:66': { ...domesticCup, size: 8, playoffs: 8, from: [['fb:lg:61', 0, 8]] },
  'fb:lg:88': league(10, { clubs: ['Ajax', 'PSV Eindhoven', 'Feyenoord'] }),
  'fb:lg:94': league(10, { clubs: ['Benfica', 'FC Porto', 'Sporting CP'] }),
  'fb:lg:144': league(12, { rounds: midweek }),
  'fb:lg:179': league(10, { clubs: ['Celtic', 'Rangers'], rounds: midweek }),
  'fb:lg:203': league(10, { clubs: ['Galatasaray', 'Fenerbahce'] }),
  'fb:lg:253': overseas(16, american, { clubs: ['Inter Miami', 'Los Angeles Galaxy'], playoffs: 8 }),
  'fb:lg:262': overseas(10, american),
  'fb:lg:71': league(12, { clubs: ['Flamengo', 'Palmeiras'], hours: american }),
  'fb:lg:128': league(12, { clubs: ['Boca Juniors', 'River Plate'], hours: american }),
  'fb:lg:307': overseas(10, [14, 5], { clubs: ['Al-Hilal Saudi FC', 'Al-Nassr FC'] }),
  'fb:lg:98': overseas(12, eastern),
  'fb:lg:292': overseas(12, eastern, { lacks: 'events' }),
  'fb:lg:188': overseas(12, eastern, { lacks: 'live' }),
  'fb:lg:2': { size: 32, from: each(0, 4), group: 4, playoffs: 16, rounds: [7, 1, 2], hours: evening },
  'fb:lg:3': { size: 16, from: each(4, 2), group: 4, playoffs: 8, rounds: [7, 2, 1], hours: evening },
  'fb:lg:848': { size: 16, from: each(6, 2), group: 4, playoffs: 8, rounds: [7, 2, 1], hours: evening },
  'fb:lg:5': {
    size: 16,
    nations: nations(`${europe} Norway Poland Czech-Republic Croatia`),
    group: 4,
    playoffs: 4,
    rounds: [7, 5, 1],
    hours: evening,
  },
  'fb:lg:1': {
    size: 16,
    nations: nations(
      'Brazil Argentina France Spain England Germany Portugal Netherlands Italy Belgium Uruguay USA Mexico Japan South-Korea Australia',
    ),
    group: 4,
    playoffs: 8,
    rounds: [7, 0, 1],
    hours: [10, 12],
  },
  'fb:lg:4': {
    size: 16,
    nations: nations(`${europe} Norway Poland Czech-Republic Croatia`),
    group: 4,
    playoffs: 8,
    rounds: [7, 3, 1],
    hours: european,
  },
  'fb:lg:9': {
    size: 8,
    nations: nations('Brazil Argentina Uruguay Colombia Chile Mexico USA Japan'),
    group: 4,
    playoffs: 4,
    rounds: [7, 2, 1],
    hours: american,
  },
  'fb:lg:13': {
    size: 8,
    from: [
      ['fb:lg:71', 0, 4],
      ['fb:lg:128', 0, 4],
    ],
    group: 4,
    playoffs: 4,
    rounds: [7, 1, 2],
    hours: american,
  },
  'fb:lg:15': {
    size: 8,
    from: [...each(0, 1)!.slice(0, 5), ['fb:lg:71', 0, 1], ['fb:lg:128', 0, 1], ['fb:lg:307', 0, 1]],
    playoffs: 8,
    rounds: [28, 0, 1],
    hours: european,
  },
}

/** The first two sides of a list are rivals; so are these. */
export const rivals: readonly (readonly [string, string])[] = [
  ['Arsenal', 'Tottenham'],
  ['Liverpool', 'Everton'],
  ['Manchester City', 'Manchester United'],
  ['Real Madrid', 'Atletico Madrid'],
  ['Sevilla', 'Real Betis'],
  ['Inter', 'AC Milan'],
  ['AS Roma', 'Lazio'],
  ['Ajax', 'Feyenoord'],
  ['Benfica', 'Sporting CP'],
]

/** The sports with teams and leagues of their own, the most popular league first. */
export const leagueRows: readonly NamedRow[] = [
  {
    id: 'nb:lg:1',
    name: 'NBA',
    country: 'USA',
    ...overseas(30, [23, 5], { rounds: [2, 0, 2], playoffs: 8 }),
  },
  {
    id: 'bk:lg:102904',
    name: 'EuroLeague',
    ...league(16, { rounds: [3, 0, 3], hours: evening, playoffs: 8 }),
  },
  {
    id: 'af:lg:1',
    name: 'NFL',
    country: 'USA',
    ...league(32, { rounds: [7, 3, 4], hours: american, weeks: 18, playoffs: 8 }),
  },
  {
    id: 'ih:lg:49291',
    name: 'NHL',
    country: 'USA',
    ...overseas(32, [23, 5], { rounds: [2, 0, 2], playoffs: 16 }),
  },
  {
    id: 'ih:lg:40781',
    name: 'Swedish Hockey League',
    country: 'Sweden',
    ...overseas(14, [13, 6], { playoffs: 8 }),
  },
  {
    id: 'cr:lg:1',
    name: 'International Tests',
    ...league(4, { nations: nations('England Australia India South-Africa') }),
    // Nobody plays in the next match before the five days are over.
    rounds: [6, 0, 1],
    hours: [3, 6],
    format: 'test',
  },
  {
    id: 'cr:lg:2',
    name: 'One-Day Internationals',
    ...league(4, { nations: nations('New-Zealand Pakistan Sri-Lanka Bangladesh') }),
    rounds: [2, 0, 2],
    hours: [4, 8],
    format: 'odi',
  },
  {
    id: 'cr:lg:3',
    name: 'IPL',
    country: 'India',
    ...overseas(10, [9, 6], { rounds: [2, 0, 2], playoffs: 4 }),
    format: 't20',
  },
  { id: 'cr:lg:4', name: 'The Hundred', country: 'England', ...overseas(8, [13, 6]), format: 'hundred' },
  { id: 'cr:lg:5', name: 'Southern T20 Cup', country: 'Australia', ...overseas(8, [4, 6]), format: 't20' },
  { id: 'ru:lg:14400', name: 'Top 14', country: 'France', ...league(14, { playoffs: 4 }) },
  { id: 'ru:lg:44185', name: 'Rugby Premiership', country: 'England', ...league(10, { rounds: [7, 1, 5] }) },
  { id: 'ru:lg:11847', name: 'Southern Rugby Championship', country: 'Australia', ...overseas(8, eastern) },
  { id: 'hb:lg:33973', name: 'Bundesliga', country: 'Germany', ...overseas(18, [14, 6]) },
  { id: 'hb:lg:29718', name: 'Danish Handball League', country: 'Denmark', ...overseas(12, [12, 8]) },
  {
    id: 'vb:lg:83331',
    name: 'Italian Volleyball League',
    country: 'Italy',
    ...overseas(12, [14, 6], { playoffs: 8 }),
  },
  { id: 'vb:lg:76523', name: 'Polish Volleyball League', country: 'Poland', ...overseas(12, [12, 8]) },
  { id: 'vb:lg:215236', name: 'Japanese Volleyball League', country: 'Japan', ...overseas(10, eastern) },
  {
    id: 'bb:lg:1',
    name: 'MLB',
    country: 'USA',
    ...overseas(30, american, { rounds: [1, 0, 1], playoffs: 8 }),
  },
]

/** Sports that are played alone. The next tennis tournament begins when the last is over. */
export const soloRows: readonly NamedRow[] = [
  ...(['Lakeside Open', 'Harbour Masters'] as const).flatMap((name, index) =>
    (['at', 'wt'] as const).map((tour) => ({
      id: `${tour}:lg:${index + 1}`,
      name: `${tour === 'at' ? 'ATP' : 'WTA'} ${name}`,
      size: 32,
      isSolo: true,
      playoffs: 32,
      rounds: [1, 0, 1] as const,
      hours: index === 0 ? roundTheClock : ([9, 14] as const),
    })),
  ),
  {
    id: 'fo:lg:1',
    name: 'Formula 1',
    size: 20,
    isSolo: true,
    sessions: ['FP1', 'FP2', 'FP3', 'Qualifying', 'Race'],
    rounds: weekend,
    hours: [11, 8],
  },
]

/** A league that always has so many matches in play, for measuring. */
export const crowdRow = (matches: number): NamedRow => ({
  id: 'fb:lg:90000',
  name: 'Round-the-Clock League',
  size: Math.ceil(matches * 1.15) * 2,
  group: Math.ceil(matches * 1.15) * 2,
  rounds: [1 / 12, 0, 1 / 12],
  hours: roundTheClock,
})
