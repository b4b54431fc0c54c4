/*
 * Gathers the build's settings and what Node and Electron report of the computer into one object
 * for the core, read at the moment of the call.
 */
import { release } from 'node:os'
import { app } from 'electron'
import { withoutUndefined } from '../../core/base/values'
import { AppFacts } from '../../core/metrics/AppFacts'
import type { BuildSettings } from '../buildSettings'
import type { BuildFacts } from '../environment/EnvironmentSeams'
import { runningFlavour } from '../launch/flavour'
import { linuxFeedbackFor, metricsOsFor, readOsRelease } from '../system/osRelease'

/** What the core knows of the build, and of the computer that this one runs on. */
export function buildFacts(build: BuildSettings): BuildFacts {
  const { platform, arch } = process
  // Elsewhere than on Linux, both of its uses below get undefined.
  const osRelease = platform === 'linux' ? readOsRelease() : undefined
  const { serverBaseURL, supportEmail, discordApplicationID } = build
  // `process.arch` names the program's architecture, not the computer's, so whether it runs
  // translated goes along. That property is undefined on some platforms, which `=== true` makes
  // false. An empty list of preferred languages falls back to the system's locale.
  return withoutUndefined({
    serverBaseURL,
    supportEmail,
    discordApplicationID,
    appVersion: app.getVersion(),
    isPackaged: app.isPackaged,
    os: metricsOsFor(platform, release(), osRelease),
    arch: AppFacts.archOf(arch, app.runningUnderARM64Translation === true),
    lang: AppFacts.langOf(app.getPreferredSystemLanguages()[0] ?? app.getSystemLocale()),
    channel: runningFlavour,
    linuxFeedback: linuxFeedbackFor(platform, arch, osRelease),
  })
}
