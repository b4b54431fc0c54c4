import { createRequire } from 'node:module'
import { homedir } from 'node:os'
import type { ElectronMainOptions, IPCMode } from '@sentry/electron/main'
import { crashReporter } from 'electron'
import { CrashReporting } from '../../core/app/CrashReporting'

interface Input {
  /** The address that the build carries. */
  address: string
  isPackaged: boolean
  version: string
  environment: Readonly<Record<string, string | undefined>>
  log: (message: string) => void
  platform?: string
}

interface CrashClient {
  init(options: ElectronMainOptions): void
}

/**
 * Called once, before the platform is ready. Where the build names a crash-reporting service, it hears of
 * every crash; elsewhere crash dumps stay on this computer.
 */
export function startCrashReporting(
  { address, isPackaged, version, environment, log, platform = 'win32' }: Input,
  loadClient = loadCrashClient,
): 'client' | 'dumps only' {
  const dsn =
    CrashReporting.dsnToStart(address, isPackaged) ??
    CrashReporting.testDsn(environment.TALLYFIN_TEST_CRASH_REPORT_ADDRESS, isPackaged)
  if (dsn !== undefined) {
    try {
      const release = CrashReporting.release(CrashReporting.appIdFor(platform), version)
      loadClient().init(clientOptions(dsn, release, homedir(), platform))
      log('Automatic crash reports: on')
      return 'client'
    } catch (error) {
      log(`Automatic crash reports could not start: ${error}`)
    }
  }
  try {
    crashReporter.start({ uploadToServer: false, ignoreSystemCrashHandler: true, compress: true })
    log('Automatic crash reports: off (crash dumps stay on this PC)')
  } catch (error) {
    log(`The crash reporter could not start: ${error}`)
  }
  return 'dumps only'
}

/** Every run pays for loading it, so only those that need it do. */
function loadCrashClient(): CrashClient {
  return createRequire(import.meta.url)('@sentry/electron/main')
}

/** Dumps, the runtime's facts, uncaught errors, the system's facts, tidy paths and the causes of an error. */
const collectors = new Set([
  'SentryMinidump',
  'ElectronContext',
  'OnUncaughtException',
  'Context',
  'NormalizePaths',
  'LinkedErrors',
])

/** The client reports crashes and does nothing else that it could. */
export function clientOptions(
  dsn: string,
  release: string,
  home: string,
  platform: string,
): ElectronMainOptions {
  return {
    dsn,
    release,
    environment: CrashReporting.environment,
    debug: false,
    dataCollection: {
      userInfo: false,
      cookies: false,
      httpHeaders: false,
      httpBodies: [],
      urlQueryParams: false,
      stackFrameVariables: false,
      frameContextLines: 0,
    },
    includeLocalVariables: false,
    tracesSampleRate: 0,
    traceLifecycle: 'static',
    tracePropagationTargets: [],
    enableRuntimeChannelInjection: false,
    enableRendererProfiling: false,
    attachScreenshot: false,
    maxBreadcrumbs: 0,
    sendClientReports: false,
    // No page talks to the client.
    ipcMode: 0 as IPCMode,
    // Without it, the client would show the error in a window of its own.
    onFatalError: () => {},
    integrations: (defaults) => defaults.filter(({ name }) => collectors.has(name)),
    beforeSend: (event) => CrashReporting.scrub(event, home, platform),
  }
}
