import { app } from 'electron'
import { createFullScreenProbe, type FullScreenProbe, statusLine } from '../fullScreen/FullScreenProbe'

declare global {
  /** For whoever looks into a running program. */
  var tallyfinFullScreenProbe: FullScreenProbe | undefined
}

/** The probe of this run, which says in the log whether it works. */
export function openFullScreenProbe(dataFolder: string, log: (line: string) => void): FullScreenProbe {
  const { platform } = process
  const probe = createFullScreenProbe({ platform, dataFolder, version: app.getVersion(), log })
  // Only the first question tells.
  probe.fullScreenWindow()
  log(statusLine(probe.status))
  globalThis.tallyfinFullScreenProbe = probe
  return probe
}
