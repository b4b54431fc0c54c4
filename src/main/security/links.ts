import { shell } from 'electron'
import { SystemSettingsURLs } from '../../shared/SystemSettingsURLs'
import { inPersonsEnvironment } from '../linux/personsEnvironment'
import { loggable } from '../log'
import { parseAddress } from './parseAddress'

/** The pages of Windows Settings that a link may open, and none else. */
export const allowedSettingsPages: readonly string[] = [
  SystemSettingsURLs.notificationsPage,
  SystemSettingsURLs.startupApps,
  SystemSettingsURLs.taskbar,
  SystemSettingsURLs.focus,
  'ms-settings:quietmomentshome',
  'ms-settings:easeofaccess-visualeffects',
  'ms-settings:colors',
  'ms-settings:personalization-colors',
  'ms-settings:dateandtime',
  SystemSettingsURLs.calendarPrivacy,
  'ms-settings:powersleep',
  'ms-settings:batterysaver',
]

export type ExternalTarget = { kind: 'settings' | 'https'; address: string }

/** What a link opens outside the program: a web page over https or a page of Windows Settings. */
export function externalTarget(link: unknown): ExternalTarget | undefined {
  if (typeof link !== 'string') return undefined
  const text = link.trim()
  const page = text.toLowerCase()
  if (allowedSettingsPages.includes(page)) return { kind: 'settings', address: page }
  if (!/^https:\/\/[^/?#\\\s]/i.test(text)) return undefined
  const url = parseAddress(text)
  if (url?.protocol !== 'https:' || url.hostname === '' || url.username !== '' || url.password !== '') {
    return undefined
  }
  return { kind: 'https', address: url.href }
}

/** Opens a link outside the program where the policy allows it. Answers whether the system took it. */
export async function openExternal(link: string, log: (message: string) => void): Promise<boolean> {
  const target = externalTarget(link)
  if (!target) {
    log(`Refused to open a link outside the app: ${loggable(link)}`)
    return false
  }
  if (target.kind === 'settings' && process.platform !== 'win32') {
    log(`Windows Settings is not on this system: ${target.address}`)
    return false
  }
  try {
    await inPersonsEnvironment(() => shell.openExternal(target.address))
    return true
  } catch (error) {
    log(`Opening ${loggable(target.address)} failed: ${error}`)
    return false
  }
}
