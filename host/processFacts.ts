import { dirname, join } from 'node:path'
import { version } from 'electron/package.json'
import { app } from './app'
import { packages } from './packages'

/** What the runtime adds to the process, where packages look for it. */
export function addProcessFacts(): void {
  Object.defineProperty(process.versions, 'electron', { value: version, enumerable: true })
  Object.assign(process, { type: 'browser', ...(app.isPackaged ? installedFacts() : sourceFacts()) })
  // Windows are X11's here, so an app that wants that in a Wayland session needn't start itself again for it.
  const { argv, env } = process
  const namesServer = argv.some((arg) => arg.startsWith('--ozone-platform='))
  const firstArgument = app.isPackaged ? 1 : 2
  if (env.XDG_SESSION_TYPE === 'wayland' && !namesServer)
    argv.splice(firstArgument, 0, '--ozone-platform=x11')
}

function sourceFacts() {
  return { defaultApp: true, resourcesPath: join(app.getAppPath(), 'resources') }
}

/** The program that people start lies beside the Node.js that it runs on, and finds its app by itself. */
function installedFacts() {
  const execPath = join(dirname(process.execPath), packages('./package.json').name)
  const argv = [execPath, ...process.argv.slice(2)]
  return { execPath, argv, resourcesPath: dirname(app.getAppPath()) }
}
