import { readFileSync } from 'node:fs'
import { linuxOsValue, linuxPrettyName } from '../../core/metrics/linuxOs'
import { WindowsOs } from '../../core/metrics/WindowsOs'

/** How the Linux distribution describes itself, where it does. */
export function readOsRelease(): string | undefined {
  for (const path of ['/etc/os-release', '/usr/lib/os-release']) {
    try {
      return readFileSync(path, 'utf8')
    } catch {
      // The other one may be there.
    }
  }
  return undefined
}

/** The system as usage data names it. */
export function metricsOsFor(platform: string, kernelRelease: string, osRelease: string | undefined): string {
  return platform === 'linux' ? linuxOsValue(osRelease) : WindowsOs.prop(kernelRelease)
}

/** The computer as the feedback form names it; on Linux only. */
export function linuxFeedbackFor(
  platform: string,
  arch: string,
  osRelease: string | undefined,
): { prettyName: string; model: string } | undefined {
  if (platform !== 'linux') return undefined
  return { prettyName: linuxPrettyName(osRelease), model: `Linux computer (${arch})` }
}
