// Runs the built app with all that it needs around it: a display, the service of this computer, the runtime.
import { once } from 'node:events'
import { join } from 'node:path'
import { setTimeout as pass } from 'node:timers/promises'
import { Worker } from 'node:worker_threads'
import { startChild } from './children.mjs'
import { announce, askToEnd } from './runningApp.mjs'
import { switchesFor } from './runtime.mjs'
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
  const service = await serviceAddress()
  const servers = await displayServers()
  const around = {
    runtime,
    display,
    env: { ...env, ...service, ...(display && { DISPLAY: display.address }) },
  }
  const switches = runtime ? switchesFor(runtime, console.log) : []
  let given = appArguments
  for (;;) {
    // The stand-in draws by X11 alone, and says so itself.
    const line = runtime && servers ? servers.sourceArguments(given, around.env, process.cwd()) : given
    const code = await run(around, [root, ...switches, ...line])
    if (servers === undefined || code !== servers.startAgainCode) {
      await display?.stop()
      return code ?? 1
    }
    given = servers.nextArguments(given)
  }
}

async function run({ runtime, display, env }, args) {
  const command = [runtime ?? process.execPath, ...args]
  const options = {
    // The stand-in hears us, and ends when we do, however that comes about.
    stdio: ['inherit', 'inherit', 'inherit', ...(runtime ? [] : ['ipc'])],
    env,
    // Ctrl+C in the terminal reaches us alone, and the app once.
    detached: platform !== 'win32',
  }
  // No signal asks a program to end in order on Windows.
  const end = () => (platform === 'win32' ? askToEnd(command) : app.kill('SIGTERM'))
  const app = startChild(command[0], args, options, end)
  const ended = once(app, 'exit')
  // A second start only brings the first one forward and ends, well before this time.
  const stays = runtime ? pass(3000, true) : isReady(app)
  if (await Promise.race([stays, ended.then(() => false)])) {
    announce({ app: runtime ? undefined : app, display: env.DISPLAY, command })
    if (display) {
      console.log(`There is no display, so Tallyfin runs on the virtual display ${display.address}.`)
      console.log('`npm run look` saves pictures of its windows.')
    }
  }
  const [code] = await ended
  return code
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

/** Where there is a choice of them: what the program itself knows of it. */
async function displayServers() {
  if (platform !== 'linux' || env.XDG_SESSION_TYPE !== 'wayland') return undefined
  return import('../out/service/displayServers.js')
}

async function isReady(app) {
  app.send({ id: 0, code: '({ app }) => app.whenReady()', values: [] }, () => {})
  await once(app, 'message')
  return true
}
