import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { Script } from 'node:vm'
import type { WebPreferences } from 'electron'
import bridgeScript from '../page/bridge.ts?script'
import ownWorldScript from '../page/ownWorld.ts?script'
import type { BridgeOptions } from '../pageMessages'
import type { Session } from './Chromium'

export const bindingName = '__tallyfinHost'
const preloadWorld = 'Preload'

/** What runs in each document of a page before the page's own code. */
export class DocumentScripts {
  private readonly ownWorld: string
  private readonly bridge: string

  constructor({ preload, nodeIntegrationInSubFrames: inFrames = false }: WebPreferences) {
    const options: BridgeOptions = { binding: bindingName, inFrames, secret: randomUUID() }
    this.ownWorld = `${ownWorldScript}.start(${JSON.stringify(options.secret)})`
    this.bridge = `${bridgeScript}.start(${JSON.stringify(options)}, ${preload && functionOf(preload)})`
  }

  /** Settles when the next document of the page or frame will have them. */
  async prepare(line: Session): Promise<void> {
    await Promise.all([
      line.send('Page.enable'),
      line.send('Page.setLifecycleEventsEnabled', { enabled: true }),
      line.send('Runtime.enable'),
      // Otherwise the browser reads the page's whole script again for each error the page makes.
      line.send('Runtime.setMaxCallStackSizeToCapture', { size: 0 }),
      line.send('Log.enable'),
      line.send('Runtime.addBinding', { name: bindingName, executionContextName: preloadWorld }),
      line.send('Page.addScriptToEvaluateOnNewDocument', { source: this.ownWorld }),
      line.send('Page.addScriptToEvaluateOnNewDocument', { source: this.bridge, worldName: preloadWorld }),
      line.send('Target.setAutoAttach', {
        autoAttach: true,
        waitForDebuggerOnStart: true,
        flatten: true,
        filter: [{ type: 'iframe' }],
      }),
    ])
  }
}

/** The preload script as a function; one that can't be read fails when the page calls it. */
function functionOf(file: string): string {
  try {
    const source = `function (require, module, exports, process) {${readFileSync(file, 'utf8')}\n}`
    new Script(`(${source})`, { filename: file })
    return source
  } catch (error) {
    return `() => { throw new Error(${JSON.stringify(String(error))}) }`
  }
}
