// A display of its own for each app that is started where no real one is, and for each test.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import x11 from 'x11'
import { ask, connect } from './Screen.mjs'

/**
 * Starts a virtual display with a window manager on it.
 * @returns its address for `DISPLAY`, and how to end it
 */
export async function startDisplay({ width = 1440, height = 900 } = {}) {
  // The server picks a free number and writes it to the fourth descriptor. It ends with this process,
  // however that ends.
  const size = `${width}x${height}x24`
  const server = spawn(
    'setpriv',
    ['--pdeathsig', 'KILL', 'Xvfb', '-displayfd', '3', '-screen', '0', size, '-nolisten', 'tcp'],
    { stdio: ['ignore', 'ignore', 'ignore', 'pipe'], detached: true },
  )
  const [number] = await Promise.race([
    once(server.stdio[3], 'data'),
    once(server, 'exit').then(() => Promise.reject(new Error('Xvfb did not start.'))),
  ])
  const address = `:${String(number).trim()}`
  const manager = await startManager(address)
  const stop = async () => {
    if (server.exitCode !== null || server.signalCode !== null) return
    const ended = once(server, 'exit')
    manager.kill()
    server.kill()
    const late = setTimeout(() => server.kill('SIGKILL'), 5000)
    await ended
    clearTimeout(late)
  }
  return { address, stop }
}

/** A window manager says on the root window that it is there. */
async function startManager(address) {
  const { client: X, screen } = await connect(address)
  const mark = await ask((reply) => X.InternAtom(false, '_NET_SUPPORTING_WM_CHECK', reply))
  const managed = new Promise((resolve) => {
    X.on('event', (event) => event.name === 'PropertyNotify' && event.atom === mark && resolve())
  })
  X.ChangeWindowAttributes(screen[0].root, { eventMask: x11.eventMask.PropertyChange })
  const manager = spawn('openbox', ['--sm-disable'], {
    env: { ...process.env, DISPLAY: address },
    stdio: 'ignore',
    detached: true,
  })
  await Promise.race([
    managed,
    once(manager, 'exit').then(() => Promise.reject(new Error('openbox did not start.'))),
  ])
  X.terminate()
  return manager
}
