import { join } from 'node:path'
import { version } from 'electron/package.json'
import { app } from './app'

/** What the runtime adds to the process, where packages look for it. */
export function addProcessFacts(): void {
  Object.defineProperty(process.versions, 'electron', { value: version, enumerable: true })
  const resourcesPath = join(app.getAppPath(), 'resources')
  Object.assign(process, { type: 'browser', defaultApp: true, resourcesPath })
  // Windows are X11's here, so an app that wants that in a Wayland session needn't start itself again for it.
  const { argv, env } = process
  const namesServer = argv.some((arg) => arg.startsWith('--ozone-platform='))
  if (env.XDG_SESSION_TYPE === 'wayland' && !namesServer) argv.splice(2, 0, '--ozone-platform=x11')
}
