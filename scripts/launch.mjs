// Runs the built app with all that it needs around it: a display, the service of this computer, the runtime.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { setTimeout as pass } from 'node:timers/promises'
import { Worker } from 'node:worker_threads'
import { startChild } from './children.mjs'
import { announce } from './runningApp.mjs'
import { root } from './setup.mjs'

const { env, platform } = process
// Some editors set it in what they start, and the runtime would be a plain Node.js.
delete env.ELECTRON_RUN_AS_NODE

/**
 * Runs until the app has ended.
 * @param runtime the real runtime's program, or nothing for the stand-in
 * @returns the app's exit code
 */
export async function launch(runtime, appArguments) {
  const display = hasDisplay(runtime) ? undefined : await startVirtualDisplay()
  const args = [root, ...(runtime ? switchesHere() : []), ...appArguments]
  const options = {
    // The stand-in hears us, and ends when we do, however that comes about.
    stdio: ['inherit', 'inherit', 'inherit', ...(runtime ? [] : ['ipc'])],
    env: { ...env, ...(await serviceAddress()), ...(display && { DISPLAY: display.address }) },
    // Ctrl+C in the terminal reaches us alone, and the app once.
    detached: platform !== 'win32',
  }
  const end = () => {
    if (platform !== 'win32') app.kill('SIGTERM')
    // No signal asks a program there to end in order, and a link on the line would be opened instead.
    else spawn(runtime, [...args.filter((arg) => !/^tallyfin:/i.test(arg)), '--exit'], { stdio: 'ignore' })
  }
  const app = startChild(runtime ?? process.execPath, args, options, end)
  const ended = once(app, 'exit')
  // A second start only brings the first one forward and ends, well before this time.
  const stays = runtime ? pass(3000, true) : isReady(app)
  if (await Promise.race([stays, ended.then(() => false)])) {
    announce({ app: runtime ? undefined : app, display: display?.address ?? env.DISPLAY })
    if (display) {
      console.log(`There is no display, so Tallyfin runs on the virtual display ${display.address}.`)
      console.log('`npm run look` saves pictures of its windows.')
    }
  }
  const [code] = await ended
  await display?.stop()
  return code ?? 1
}

export function hasDisplay(runtime) {
  return platform !== 'linux' || Boolean(env.DISPLAY || (runtime && env.WAYLAND_DISPLAY))
}

async function startVirtualDisplay() {
  // Its packages may only just have been installed.
  const { startDisplay } = await import('./display.mjs')
  return startDisplay()
}

/** Without an address of its own the app asks the service of this computer. */
async function serviceAddress() {
  if (env.TALLYFIN_SERVER_BASE_URL?.trim() || env.MAIN_VITE_SERVER_BASE_URL) return {}
  const service = new Worker(join(root, 'out/service/start.js'), { argv: [] })
  const [address] = await once(service, 'message')
  return { TALLYFIN_SERVER_BASE_URL: address }
}

/** What the real runtime has to be told on this system. */
function switchesHere() {
  if (platform !== 'linux') return []
  return [
    // It refuses to run as root otherwise.
    ...(process.getuid() === 0 ? ['--no-sandbox'] : []),
    // Otherwise the app would start itself again, out of our hands.
    ...(env.XDG_SESSION_TYPE === 'wayland' && env.DISPLAY ? ['--ozone-platform=x11'] : []),
  ]
}

async function isReady(app) {
  app.send({ id: 0, code: '({ app }) => app.whenReady()', values: [] }, () => {})
  await once(app, 'message')
  return true
}
