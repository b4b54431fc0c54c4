import { codecApi, enumCodec, type TypeOf } from '../json/codec'

export const allScoresChoice = ['liveWithMe', 'justRemindMe'] as const

export const ScoresChoice = codecApi(enumCodec(allScoresChoice))
/** Stored as the older switch `spoilerMode`, so that files from before the choice keep theirs. */
export type ScoresChoice = TypeOf<typeof ScoresChoice>

interface Settings {
  spoilerMode: boolean
}

export function hidesScores(settings: Readonly<Settings>): boolean {
  return settings.spoilerMode
}

export function scoresChoice(settings: Readonly<Settings>): ScoresChoice {
  return settings.spoilerMode ? 'justRemindMe' : 'liveWithMe'
}

/** Changes the settings in place. */
export function setScoresChoice(settings: Settings, choice: ScoresChoice): void {
  settings.spoilerMode = choice === 'justRemindMe'
}
