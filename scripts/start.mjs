// Starts Tallyfin from the source. What stands after "--" goes to the app: npm start -- --hidden
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { Worker } from 'node:worker_threads'
import { ensureBuilt } from './build.mjs'
import { electronProgram, ensurePackages, ensureSystem, root } from './setup.mjs'

ensurePackages()
const electron = electronProgram()
ensureSystem({ needsBrowser: !electron, needsDisplay: !process.env.DISPLAY })
ensureBuilt()

// Without an address of its own the app asks the service of this computer.
const { TALLYFIN_SERVER_BASE_URL, MAIN_VITE_SERVER_BASE_URL } = process.env
const hasAddress = Boolean(TALLYFIN_SERVER_BASE_URL?.trim() || MAIN_VITE_SERVER_BASE_URL)
if (!hasAddress) {
  const service = new Worker(join(root, 'out/service/start.js'), { argv: [] })
  service.on('error', console.error)
}

const display = process.env.DISPLAY ? undefined : await virtualDisplay()
const app = spawn(electron ?? process.execPath, [root, ...process.argv.slice(2)], {
  stdio: 'inherit',
  env: display ? { ...process.env, DISPLAY: display.address } : process.env,
})
// What the terminal sends reaches the app as well, which then ends in order.
for (const signal of ['SIGINT', 'SIGHUP']) process.on(signal, () => {})
process.on('SIGTERM', () => app.kill('SIGTERM'))

const [code] = await once(app, 'exit')
await display?.stop()
process.exit(code ?? 1)

/** Where nobody sees the app, pictures of it can be taken. */
async function virtualDisplay() {
  const { startSeenDisplay } = await import('./display.mjs')
  const display = await startSeenDisplay()
  console.log(`There is no display, so Tallyfin runs on the virtual display ${display.address}.`)
  console.log('`npm run look` saves pictures of its windows.')
  return display
}
