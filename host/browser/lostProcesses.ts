import type { Details, RenderProcessGoneDetails } from 'electron'
import { app } from '../app'
import { openContents } from '../openObjects'
import type { WebContents } from '../webContents'
import type { Chromium } from './Chromium'

type Reason = RenderProcessGoneDetails['reason']

/** Why a process is gone, in the browser's words and in those of the API. */
const reasons: Record<string, Reason> = {
  abnormal: 'abnormal-exit',
  'integrity-failure': 'integrity-failure',
  killed: 'killed',
  'launch failed': 'launch-failed',
  normal: 'clean-exit',
  oom: 'oom',
}

/** Tells the app of each page that is gone, and of each process behind the pages. */
export function watchProcesses(browser: Chromium): void {
  browser.root.on<{ targetId: string; status: string; errorCode: number }>(
    'Target.targetCrashed',
    ({ targetId, status, errorCode }) =>
      pageOf(targetId)?.crashed({ reason: reasons[status] ?? 'crashed', exitCode: errorCode }),
  )
  browser.root.on<{ targetId: string }>('Target.targetDestroyed', ({ targetId }) =>
    pageOf(targetId)?.destroy(),
  )
  browser.root.tell('Target.setDiscoverTargets', { discover: true })
  browser.onLogLine = (line) => {
    const details = lostChild(line)
    if (details) app.emit('child-process-gone', {}, details)
  }
}

/** Of these processes the browser tells in its log alone. */
function lostChild(line: string): Details | undefined {
  const gpu = /GPU process exited unexpectedly: exit_code=(\d+)/.exec(line)
  if (gpu) {
    const exitCode = Number(gpu[1])
    const isKilled = exitCode === 9 || exitCode === 15
    return { type: 'GPU', reason: isKilled ? 'killed' : 'crashed', exitCode, name: 'GPU' }
  }
  if (!/Network service crashed/.test(line)) return undefined
  const serviceName = 'network.mojom.NetworkService'
  return { type: 'Utility', reason: 'abnormal-exit', exitCode: 1, serviceName, name: 'Network Service' }
}

function pageOf(targetId: string): WebContents | undefined {
  return [...openContents].find(({ mainFrame }) => mainFrame.frameToken === targetId)
}
