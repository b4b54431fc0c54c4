import { wholeNumber } from '../base/numbers'
import { withoutUndefined } from '../base/values'
import { isLinuxOsValue } from './linuxOs'
import type { MetricValue } from './MetricValue'

/** What the daily events say about this installation. */
export interface AppFacts {
  version: string
  build: number
  /** The system and its release: "win11.26100", "linux.ubuntu.24.04". */
  os: string
  arch?: 'arm64' | 'x64'
  /** Two or three lower-case letters. */
  lang?: string
  /** How the program was installed. */
  channel?: string
}

interface Source {
  os: string
  shortVersion?: string
  bundleVersion?: string
  arch?: string
  lang?: string
  channel?: string
}

const builds = { first: 1, last: 100_000 }
const channels = { windows: ['store', 'installer'], linux: ['deb', 'appimage'] }

export const AppFacts = {
  make({ os, shortVersion, bundleVersion, arch, lang, channel }: Source): AppFacts {
    return withoutUndefined({
      version: shortVersion ?? '0',
      build: buildOf(bundleVersion),
      os,
      arch: arch === 'arm64' || arch === 'x64' ? arch : undefined,
      lang: AppFacts.langOf(lang),
      channel: channels[platformOf(os)].find((known) => known === channel),
    })
  },

  /** An x64 program that runs under translation is on an ARM computer. */
  archOf(processArch: string, isTranslated: boolean): 'arm64' | 'x64' | undefined {
    if (processArch === 'arm64' || isTranslated) return 'arm64'
    return processArch === 'x64' ? 'x64' : undefined
  },

  /** The language of a tag: "pt_BR" gives "pt". */
  langOf(tag: string | undefined): string | undefined {
    return /^\s*([a-z]{2,3})(?:[-_]|\s*$)/i.exec(tag ?? '')?.[1]?.toLowerCase()
  },

  props: (facts: AppFacts): Record<string, MetricValue> => ({ ...facts, platform: platformOf(facts.os) }),
}

function buildOf(bundleVersion = ''): number {
  const build = Number(wholeNumber(bundleVersion) ?? 1)
  return Math.min(Math.max(build, builds.first), builds.last)
}

function platformOf(os: string): 'windows' | 'linux' {
  return isLinuxOsValue(os) ? 'linux' : 'windows'
}
