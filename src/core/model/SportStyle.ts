import { RenderText } from '../text/RenderText'
import type { Sport } from './Sport'

/** The fixed facts by which every surface words a sport. Lengths and delays are in seconds. */
export interface SportStyle {
  sport: Sport
  /** As a heading or a list entry. */
  name: string
  /** Inside a sentence. */
  inSentence: string
  /** The name of the sport's symbol; the pages map it to an icon of their own. */
  glyph: string
  emoji: string
  /** A short name that people type. */
  tag?: string
  startNoun: string
  startPhrase: string
  /** The live state is a period label, and a final may carry "OT" or "SO". */
  isPeriodSport: boolean
  showsClock: boolean
  hasPlayerSearch: boolean
  /** Whom people follow beside competitions. Absent where that is nobody. */
  followed?: 'team' | 'player'
  /** A follow can be set to finals only. */
  hasStakes: boolean
  /** Absent where the length goes by another rule. */
  typicalLength?: number
  /** Past a confirmed start, before a match that hasn't begun reads "Delayed". Absent where no timer does that. */
  delayedAfter?: number
}

const hour = 3600
/** These sports routinely start five to ten minutes late, and the service sends no word for it. */
const periodSportDelay = 900

const plain = {
  isPeriodSport: false,
  showsClock: false,
  hasPlayerSearch: false,
  followed: 'team',
  hasStakes: false,
} as const

const styles: Record<Sport, Omit<SportStyle, 'sport'>> = {
  football: {
    ...plain,
    name: 'Football',
    inSentence: 'football',
    glyph: 'soccerball',
    emoji: '⚽',
    startNoun: 'Kick-off',
    startPhrase: 'kicks off',
    showsClock: true,
    hasPlayerSearch: true,
    hasStakes: true,
    typicalLength: 2 * hour,
    delayedAfter: RenderText.delayedAfter,
  },
  esports: {
    ...plain,
    name: 'Esports',
    inSentence: 'esports',
    glyph: 'gamecontroller',
    emoji: '🎮',
    startNoun: 'Starts',
    startPhrase: 'starts',
    hasPlayerSearch: true,
    hasStakes: true,
  },
  basketball: {
    ...plain,
    name: 'Basketball',
    inSentence: 'basketball',
    glyph: 'basketball',
    emoji: '🏀',
    startNoun: 'Tip-off',
    startPhrase: 'tips off',
    isPeriodSport: true,
    showsClock: true,
    typicalLength: 2.5 * hour,
    delayedAfter: periodSportDelay,
  },
  'american-football': {
    ...plain,
    name: 'American football',
    inSentence: 'American football',
    glyph: 'football',
    emoji: '🏈',
    startNoun: 'Kick-off',
    startPhrase: 'kicks off',
    isPeriodSport: true,
    showsClock: true,
    typicalLength: 3.5 * hour,
    delayedAfter: periodSportDelay,
  },
  'ice-hockey': {
    ...plain,
    name: 'Ice hockey',
    inSentence: 'ice hockey',
    glyph: 'hockey.puck',
    emoji: '🏒',
    startNoun: 'Face-off',
    startPhrase: 'faces off',
    isPeriodSport: true,
    typicalLength: 2.5 * hour,
    delayedAfter: periodSportDelay,
  },
  cricket: {
    ...plain,
    name: 'Cricket',
    inSentence: 'cricket',
    glyph: 'cricket.ball',
    emoji: '🏏',
    startNoun: 'First ball',
    startPhrase: 'starts',
    showsClock: true,
    delayedAfter: hour / 2,
  },
  rugby: {
    ...plain,
    name: 'Rugby union',
    inSentence: 'rugby',
    glyph: 'rugbyball',
    emoji: '🏉',
    startNoun: 'Kick-off',
    startPhrase: 'kicks off',
    isPeriodSport: true,
    typicalLength: 2 * hour,
    delayedAfter: periodSportDelay,
  },
  handball: {
    ...plain,
    name: 'Handball',
    inSentence: 'handball',
    glyph: 'figure.handball',
    emoji: '🤾',
    startNoun: 'Throw-off',
    startPhrase: 'throws off',
    isPeriodSport: true,
    typicalLength: 1.5 * hour,
    delayedAfter: periodSportDelay,
  },
  volleyball: {
    ...plain,
    name: 'Volleyball',
    inSentence: 'volleyball',
    glyph: 'figure.volleyball',
    emoji: '🏐',
    startNoun: 'First serve',
    startPhrase: 'starts',
    isPeriodSport: true,
    typicalLength: 2 * hour,
    delayedAfter: periodSportDelay,
  },
  baseball: {
    ...plain,
    name: 'Baseball',
    inSentence: 'baseball',
    glyph: 'baseball',
    emoji: '⚾',
    startNoun: 'First pitch',
    startPhrase: 'starts',
    showsClock: true,
    typicalLength: 3 * hour,
    delayedAfter: periodSportDelay,
  },
  tennis: {
    ...plain,
    name: 'Tennis',
    inSentence: 'tennis',
    glyph: 'tennisball',
    emoji: '🎾',
    startNoun: 'On court',
    startPhrase: 'starts',
    showsClock: true,
    followed: 'player',
    typicalLength: 2.5 * hour,
  },
  'formula-1': {
    ...plain,
    name: 'Formula 1',
    inSentence: 'Formula 1',
    glyph: 'flag.checkered',
    emoji: '🏎\ufe0f',
    tag: 'F1',
    startNoun: 'Session start',
    startPhrase: 'starts',
    followed: undefined,
    delayedAfter: periodSportDelay,
  },
}

const table = Object.fromEntries(
  Object.entries(styles).map(([sport, style]) => [sport, { sport, ...style }]),
) as Record<Sport, SportStyle>

export const SportStyle = {
  of: (sport: Sport): SportStyle => table[sport],

  startPhraseCapitalized({ startPhrase }: SportStyle): string {
    const [first = '', ...rest] = startPhrase
    return first.toUpperCase() + rest.join('')
  },

  /** What a share card's side shows when it has no crest image. */
  shareCrestGlyph: (style: SportStyle): string => (style.sport === 'football' ? 'sportscourt' : style.glyph),
}
