import { CrashOffer, CrashPromptState, CrashReportCheck } from '../../core/app/CrashOffer'
import { JSONFileStore } from '../../core/store/JSONFileStore'
import { CrashDumpFolder } from './CrashDumpFolder'

interface Input {
  /** Empty where there is nobody to write to, and then nothing is offered. */
  supportEmail: string
  crashDumps: string
  dataFolder: string
  platform: string
  now: () => number
  log: (message: string) => void
}

/** Called once as the program loads, before crash reporting starts: the crash client takes dumps away. */
export function makeCrashOffer({
  supportEmail,
  crashDumps,
  dataFolder,
  platform,
  now,
  log,
}: Input): CrashOffer {
  if (supportEmail === '') return new CrashOffer(undefined, now)
  try {
    const folder = new CrashDumpFolder(crashDumps, 'Tallyfin', log, platform)
    const store = new JSONFileStore({
      directory: dataFolder,
      fileName: 'crash-prompt.json',
      codec: CrashPromptState,
      log,
      isDispensable: true,
    })
    return new CrashOffer(new CrashReportCheck(folder, 'Tallyfin', store, now), now)
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error)
    log(`The crash offer could not be built, so none will be made: ${message}`)
    return new CrashOffer(undefined, now)
  }
}
