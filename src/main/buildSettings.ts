import { app } from 'electron'
import { ServerConfig } from '../core/networking/ServerConfig'

/** The few values that a build carries. */
export interface BuildSettings {
  /** The service's address. */
  serverBaseURL: string
  /** Empty: no updates. */
  updateFeedURL: string
  supportEmail: string
  /** Empty: no presence. */
  discordApplicationID: string
  /** Empty: no crash reports. */
  crashReportAddress: string
}

const variables = {
  serverBaseURL: 'TALLYFIN_SERVER_BASE_URL',
  updateFeedURL: 'TALLYFIN_UPDATE_FEED_URL',
  supportEmail: 'TALLYFIN_SUPPORT_EMAIL',
  discordApplicationID: 'TALLYFIN_DISCORD_APPLICATION_ID',
} as const satisfies Partial<Record<keyof BuildSettings, string>>

/** Where the development service of this computer answers. */
export const localServerBaseURL = ServerConfig.fallbackFor(true)

let inForce: BuildSettings | undefined

/** The settings of this run, the same for as long as it lasts. */
export function buildSettings(): BuildSettings {
  inForce ??= resolveBuildSettings(definedBuildSettings(), process.env, app.isPackaged)
  return inForce
}

/** What was set as MAIN_VITE_… when the program was built. */
export function definedBuildSettings(): BuildSettings {
  const env: ImportMetaEnv = import.meta.env
  return {
    serverBaseURL: env.MAIN_VITE_SERVER_BASE_URL ?? '',
    updateFeedURL: env.MAIN_VITE_UPDATE_FEED_URL ?? '',
    supportEmail: env.MAIN_VITE_SUPPORT_EMAIL ?? '',
    discordApplicationID: env.MAIN_VITE_DISCORD_APPLICATION_ID ?? '',
    crashReportAddress: env.MAIN_VITE_CRASH_REPORT_ADDRESS ?? '',
  }
}

/** An installed program never reads them from its environment, which is no way to point it elsewhere. */
export function resolveBuildSettings(
  carried: BuildSettings,
  environment: Readonly<Record<string, string | undefined>>,
  isPackaged: boolean,
): BuildSettings {
  const settings = { ...carried }
  if (isPackaged) return settings
  for (const [key, variable] of Object.entries(variables) as [keyof typeof variables, string][]) {
    const value = environment[variable]
    if (value !== undefined) settings[key] = value.trim()
  }
  settings.serverBaseURL ||= localServerBaseURL
  return settings
}
