import type { BaseWindowConstructorOptions, WebPreferences } from 'electron'
import { warnOfMissing } from './missing'

/** Settings of pages that hold here: any value, or this one alone. */
const pageSettings: { [Name in keyof WebPreferences]: WebPreferences[Name][] | 'any' } = {
  allowRunningInsecureContent: [false],
  autoplayPolicy: ['no-user-gesture-required'],
  backgroundThrottling: 'any',
  contextIsolation: [true],
  devTools: 'any',
  images: [true],
  javascript: [true],
  navigateOnDragDrop: [false],
  nodeIntegration: [false],
  nodeIntegrationInSubFrames: 'any',
  nodeIntegrationInWorker: [false],
  offscreen: 'any',
  partition: 'any',
  preload: 'any',
  sandbox: [true],
  session: 'any',
  spellcheck: 'any',
  webSecurity: [true],
  webviewTag: [false],
  zoomFactor: 'any',
}

/** Options of windows that do nothing here. Those that the runtime itself has on other systems only aren't among them. */
const missingOptions: (keyof BaseWindowConstructorOptions)[] = [
  'darkTheme',
  'enableLargerThanScreen',
  'kiosk',
  'modal',
  'windowStatePersistence',
]

export function warnOfPagePreferences(preferences: WebPreferences): void {
  for (const [name, value] of Object.entries(preferences)) {
    const known = pageSettings[name as keyof WebPreferences]
    if (value === undefined || known === 'any' || (known as unknown[] | undefined)?.includes(value)) continue
    warnOfMissing(`page setting ${name}: ${JSON.stringify(value)}`)
  }
}

export function warnOfWindowOptions(options: BaseWindowConstructorOptions): void {
  for (const name of missingOptions) if (options[name]) warnOfMissing(`window option "${name}"`)
}
