import { type Codec, codecApi } from '../json/codec'
import { AlertKind } from '../model/AlertKind'
import { AlertLevel } from '../model/AlertLevel'
import { AlertLevelBook } from '../model/AlertLevelBook'
import { CompetitionAlerting } from '../model/CompetitionAlerting'
import type { Sport } from '../model/Sport'
import { dropFootballMatches, isFootballKey } from './footballPurge'
import { activeMutes, isMuted, mutedSports } from './mutes'
import { hidesScores, scoresChoice, setScoresChoice } from './ScoresChoice'
import { type AppSettings as Settings, settingsCodec } from './settingsCodec'
import { chosenTimeZone } from './settingsTimeZone'

export type AppSettings = Settings

export const AppSettings = {
  ...codecApi<AppSettings>(settingsCodec()),

  /** The region of the system decides how some choices start. */
  codecIn: (region: string | undefined): Codec<AppSettings> => settingsCodec(region),

  /** A new install's settings. */
  make: (region?: string): AppSettings => ({
    ...settingsCodec(region).decode({}),
    defaultAlertLevel: 'bigMoments',
  }),

  /** What a followed competition without a level alerts with. */
  legacyAlertDefaults(settings: AppSettings, sport: Sport): Set<AlertKind> {
    if (sport === 'football') return settings.footballAlertDefaults
    if (sport === 'esports') return settings.esportsAlertDefaults
    return settings.periodSportAlertDefaults[sport] ?? AlertKind.defaults(sport)
  },

  /** Changes the settings in place. */
  setAlertDefaults(settings: AppSettings, kinds: Set<AlertKind>, sport: Sport): void {
    if (sport === 'football') settings.footballAlertDefaults = kinds
    else if (sport === 'esports') settings.esportsAlertDefaults = kinds
    else settings.periodSportAlertDefaults[sport] = kinds
  },

  alertLevelBook: ({ defaultAlertLevel, sportAlertLevels }: AppSettings): AlertLevelBook => ({
    defaultLevel: defaultAlertLevel,
    sportLevels: { ...sportAlertLevels },
  }),

  /** What a new follow of a team alerts with. */
  alertDefaults: (settings: AppSettings, sport: Sport): Set<AlertKind> =>
    AlertLevel.teamAlertKinds(levelOf(settings, sport), sport),

  /** The level of a new follow of a competition. Without one, it only feeds the score bar. */
  competitionLevel: (settings: AppSettings, sport: Sport): AlertLevel | undefined =>
    CompetitionAlerting.standsForClubs(sport) ? levelOf(settings, sport) : undefined,

  /** What a new follow of a player alerts with. */
  playerAlertDefaults: (settings: AppSettings, sport: Sport): Set<AlertKind> =>
    AlertLevel.playerAlertKinds(levelOf(settings, sport), sport),

  maxPins: 3,

  /** Makes the match the newest pin, in place; the oldest go when there are too many. */
  pin(settings: AppSettings, eventId: string, limit: number): void {
    AppSettings.unpin(settings, eventId)
    settings.pinnedEventIds = [...settings.pinnedEventIds, eventId].slice(-limit)
  },

  unpin(settings: AppSettings, eventId: string): void {
    settings.pinnedEventIds = settings.pinnedEventIds.filter((id) => id !== eventId)
  },

  isFootballKey,
  dropFootballMatches,
  timeZone: chosenTimeZone,
  hidesScores,
  scoresChoice,
  setScoresChoice,
  activeMutes,
  mutedSports,
  isMuted,
}

function levelOf(settings: AppSettings, sport: Sport): AlertLevel {
  return AlertLevelBook.level(AppSettings.alertLevelBook(settings), sport)
}
