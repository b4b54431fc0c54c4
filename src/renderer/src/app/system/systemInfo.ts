import { useSyncExternalStore } from 'react'
import { Emitter } from '../../../../core/base/Emitter'
import { intlSystemTimeZone } from '../../../../core/settings/settingsTimeZone'
import { type CopyPlatform, copyPlatformOf } from '../../../../core/text/copyPlatform'
import type { SystemInfo } from '../../../../shared/SystemInfo'
import { prefers } from '../../theme/preferences'
import { bridge } from '../bridge'

const changes = new Emitter()
let current = pageReadings()
let started = false

/** Keeps the system's facts as the main process reads them. Until it answers, the page's own readings hold. */
export function startSystem(): void {
  const road = bridge()
  if (started || !road) return
  started = true
  road.onSystem(replace)
  road.system().then(replace, () => {})
}

export function useSystem(): SystemInfo {
  return useSyncExternalStore(subscribe, () => current)
}

/** Whose words the copy tables speak in this window. */
export function useCopyPlatform(): CopyPlatform {
  return copyPlatformOf(useSystem().platform)
}

function subscribe(listener: () => void): () => void {
  return changes.on(listener)
}

function replace(info: SystemInfo): void {
  current = info
  changes.emit()
}

function pageReadings(): SystemInfo {
  return {
    platform: platformOf(navigator.userAgent),
    appVersion: '1.0.0',
    theme: prefers.dark() ? 'dark' : 'light',
    highContrast: prefers.forcedColours(),
    reducedMotion: prefers.reducedMotion(),
    locale: navigator.language || 'en-GB',
    // Asking for the zone is slow, and hardly ever needed before the main process answers.
    get timeZone() {
      return intlSystemTimeZone()
    },
    backdropMaterials: false,
  }
}

export function platformOf(userAgent: string): SystemInfo['platform'] {
  if (userAgent.includes('Android')) return 'win32' // It names Linux too.
  if (userAgent.includes('Linux')) return 'linux'
  return userAgent.includes('Macintosh') ? 'darwin' : 'win32'
}
