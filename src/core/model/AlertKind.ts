import { codecApi, enumCodec, type TypeOf } from '../json/codec'
import type { Sport } from './Sport'
import { SportStyle } from './SportStyle'

/** Every sort of notification that a follow can ask for. `startingSoon` lives on only in stored sets. */
export const allAlertKind = [
  'startingSoon',
  'kickoff',
  'goal',
  'redCard',
  'fullTime',
  'matchLive',
  'mapResult',
  'seriesResult',
  'awaySummary',
  'playerLineup',
  'playerGoal',
  'playerCard',
  'playerSub',
  'start',
  'periodEnd',
  'leadChange',
  'final',
] as const

const kind = codecApi(enumCodec(allAlertKind))
export type AlertKind = TypeOf<typeof kind>

const titles: Record<AlertKind, string> = {
  startingSoon: 'Starting in 15 min',
  kickoff: 'Kick-off',
  goal: 'Goals',
  redCard: 'Red cards',
  fullTime: 'Full time',
  matchLive: 'Match live',
  mapResult: 'Map/game results',
  seriesResult: 'Series result',
  awaySummary: 'While-away summary',
  playerLineup: 'Lineup',
  playerGoal: 'Player goals',
  playerCard: 'Player cards',
  playerSub: 'Player substitutions',
  start: 'Start',
  periodEnd: 'Period ends',
  leadChange: 'Lead changes',
  final: 'Final',
}

/** Where a sport has a word of its own; the words of `final` match those of its result notifications. */
const sportTitles: { [S in Sport]?: { periodEnd?: string; final?: string } } = {
  'american-football': { periodEnd: 'Quarter ends' },
  cricket: { periodEnd: 'Innings break or stumps', final: 'Result' },
  rugby: { periodEnd: 'Half time', final: 'Full time' },
  handball: { periodEnd: 'Half time', final: 'Full time' },
  volleyball: { periodEnd: 'Set ends' },
  tennis: { final: 'Match' },
  'formula-1': { final: 'Result' },
}

const football: readonly AlertKind[] = ['kickoff', 'goal', 'redCard', 'fullTime']
const esports: readonly AlertKind[] = ['matchLive', 'mapResult', 'seriesResult']
const withLeads: readonly AlertKind[] = ['start', 'periodEnd', 'leadChange', 'final']
const withPeriods: readonly AlertKind[] = ['start', 'periodEnd', 'final']
const ends: readonly AlertKind[] = ['start', 'final']

const offered: Record<Sport, readonly AlertKind[]> = {
  football,
  esports,
  basketball: withLeads,
  'american-football': withLeads,
  'ice-hockey': withLeads,
  cricket: withPeriods,
  rugby: withPeriods,
  handball: withPeriods,
  volleyball: withPeriods,
  baseball: ends,
  tennis: ends,
  'formula-1': ends,
}

const footballPlayer: readonly AlertKind[] = [
  'playerLineup',
  'playerGoal',
  'playerCard',
  'playerSub',
  'kickoff',
  'fullTime',
]

export const AlertKind = {
  ...kind,

  /** What a team follow's menus offer, in menu order. */
  offered: (sport: Sport): readonly AlertKind[] => offered[sport],

  /** What is on by default; the caller owns the set. */
  defaults: (sport: Sport): Set<AlertKind> =>
    new Set(sport === 'football' || sport === 'esports' ? offered[sport] : ends),

  playerOffered: (sport: Sport): readonly AlertKind[] =>
    sport === 'football' ? footballPlayer : sport === 'esports' ? esports : [],

  playerDefaults: (sport: Sport): Set<AlertKind> =>
    new Set(sport === 'football' ? footballPlayer : sport === 'esports' ? ['matchLive', 'seriesResult'] : []),

  /** The kinds about the whole match. */
  matchLevel: new Set<AlertKind>([
    'startingSoon',
    'kickoff',
    'fullTime',
    'matchLive',
    'mapResult',
    'seriesResult',
    'start',
    'final',
  ]) as ReadonlySet<AlertKind>,

  /** The kinds that name no score: still sent while scores are hidden. */
  keptWhenScoresHidden: new Set<AlertKind>([
    'startingSoon',
    'kickoff',
    'matchLive',
    'playerLineup',
    'start',
  ]) as ReadonlySet<AlertKind>,

  title(value: AlertKind, sport?: Sport): string {
    if (sport === undefined) return titles[value]
    if (value === 'start') return SportStyle.of(sport).startNoun
    const own = value === 'periodEnd' || value === 'final' ? sportTitles[sport]?.[value] : undefined
    return own ?? titles[value]
  },
}
