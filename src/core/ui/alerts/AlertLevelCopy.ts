/*
 * Puts alert levels into words for menus and settings. Names and general lines come from one
 * table, while the sentence about a sport is built from the alert kinds that the level turns on
 * there, followed by what the score bar plays. The part about the score bar is left out for a
 * sport without moments. `bannerWord` and `listed` shape the words so that they fit inside a
 * sentence.
 */
import { AlertKind } from '../../model/AlertKind'
import { AlertLevel } from '../../model/AlertLevel'
import type { Sport } from '../../model/Sport'
import { MomentKind } from '../../moments/MomentKind'

const levels: Record<AlertLevel, { name: string; line: string }> = {
  everyMoment: { name: 'Every moment', line: 'Every alert, and the score bar plays every moment.' },
  bigMoments: { name: 'Big moments', line: 'The start, the big moments and the result.' },
  startAndResult: {
    name: 'Start and result',
    line: 'When it starts and how it ends. Nothing in between.',
  },
  remindersOnly: {
    name: 'Reminders only',
    line: 'A reminder before it starts. Nothing on the score bar.',
  },
  silent: { name: 'Silent', line: 'No reminders, alerts or scenes. Its matches stay in your week.' },
}

/**
 * Used for the silent level and also for a competition whose score bar would have nothing to play.
 */
const silentDetail = 'No reminders, alerts or scenes. Its matches stay in your week and in the live bar.'
const startAndResultScenes = 'the start and the result'

/**
 * A sport that has moments needs a phrase here, since `detail` puts it into its sentence as it is.
 * Tennis has none, and `detail` leaves that sentence out.
 */
const bigScenes: { [S in Sport]?: string } = {
  football: 'goals, red cards and the result',
  esports: 'map results and the series result',
  basketball: 'buzzer-beaters, overtime and the result',
  'american-football': 'touchdowns, safeties, lead changes, overtime and the result',
  'ice-hockey': 'goals, shoot-outs, lead changes, overtime and the result',
  cricket: 'wickets and the result',
  rugby: 'tries, lead changes, extra time and the result',
  handball: 'runs of goals, lead changes, extra time, shoot-outs and the result',
}

export const AlertLevelCopy = {
  /** A follow whose alerts are those of no level. */
  custom: 'Custom',
  /** A competition followed without a level. */
  notchOnly: 'Score bar only',

  name: (level: AlertLevel): string => levels[level].name,
  line: (level: AlertLevel): string => levels[level].line,

  /** "Kick-off and full time. The score bar plays the start and the result." */
  detail(level: AlertLevel, sport: Sport): string {
    if (level === 'remindersOnly') return 'A reminder before it starts, and nothing while it plays.'
    // This level and the one above return early because the code below needs at least one alert
    // kind to open its sentence.
    if (level === 'silent') return silentDetail
    const kinds = AlertLevel.teamAlertKinds(level, sport)
    // Filtering the offered kinds, rather than walking the set, gives the words the sport's own
    // order, whatever order the set was filled in.
    const [first, ...rest] = AlertKind.offered(sport).filter((kind) => kinds.has(kind))
    // The first title keeps its capital because it opens the sentence. Esports gives "Match live",
    // "map results" and "the series result".
    const banners = [AlertKind.title(first!, sport), ...rest.map((kind) => bannerWord(kind, sport))]
    const scenes = hasScenes(sport) ? ` The score bar plays ${AlertLevelCopy.scenes(level, sport)}.` : ''
    return `${listed(banners)}.${scenes}`
  },

  /** The level still decides the scenes of a custom follow. */
  customHelp: (level: AlertLevel): string =>
    `Your own alerts from an older version. Scenes follow ${levels[level].name}.`,

  notchOnlyDetail(sceneLevel: AlertLevel, sport: Sport): string {
    if (!AlertLevel.playsScenes(sceneLevel) || !hasScenes(sport)) return silentDetail
    // The fallback serves a sport that has moments but no phrase in `bigScenes`.
    const scenes = AlertLevelCopy.scenes(sceneLevel, sport) ?? startAndResultScenes
    return `No reminders or alerts. The score bar plays ${scenes}.`
  },

  /** What the score bar plays, for the middle of a sentence. */
  scenes(level: AlertLevel, sport: Sport): string | undefined {
    if (level === 'everyMoment') return 'every moment'
    if (level === 'bigMoments') return bigScenes[sport]
    return level === 'startAndResult' ? startAndResultScenes : undefined
  },

  bannerWord,
  listed,
}

function hasScenes(sport: Sport): boolean {
  return MomentKind.supported(sport).length > 0
}

/** An alert kind's title for the middle of a sentence: "goals", "the final" */
function bannerWord(kind: AlertKind, sport: Sport): string {
  // The plural is written out, since the title in lower case would not give it.
  if (kind === 'mapResult') return 'map results'
  const title = AlertKind.title(kind, sport).toLowerCase()
  // Compared after lowering the case, so the text must be lower case here too. It keeps "Kick-off
  // and full time" from becoming "Kick-off and the full time".
  const takesArticle = (kind === 'final' || kind === 'seriesResult') && title !== 'full time'
  return takesArticle ? `the ${title}` : title
}

/** "a, b and c" */
function listed(words: readonly string[]): string {
  // For one word the joined front part is an empty text, and the filter drops it so that no " and
  // " is left over. An empty list gives an empty text.
  return [words.slice(0, -1).join(', '), ...words.slice(-1)].filter((part) => part !== '').join(' and ')
}
