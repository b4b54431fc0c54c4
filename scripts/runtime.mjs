// What the app runs on: the Electron runtime, or its stand-in in `host/` where that can't be had.
import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { startChild } from './children.mjs'
import { root, sizeOf } from './setup.mjs'

const day = 86_400_000

/**
 * The runtime's program, fetched once where it is missing. `undefined` means the stand-in: a line says why,
 * unless `TALLYFIN_RUNTIME=host` asked for it.
 */
export async function findRuntime({
  /** The runtime's package, which comes without its program. */
  folder = join(root, 'node_modules/electron'),
  /** Tells by its age when the next try is due, and what went wrong with the last. */
  failure = join(root, 'out/runtime.failed'),
  /** How long a connection may bring nothing. */
  patienceMs = 15_000,
  /** Whether it has to run on this machine, too. */
  isStarted = true,
  say = console.log,
} = {}) {
  if (process.env.TALLYFIN_RUNTIME === 'host') return undefined
  let obstacle = programIn(folder) ? undefined : obstacleToFetching(folder, failure)
  if (!obstacle && !programIn(folder)) {
    obstacle = await fetchRuntime(folder, patienceMs, say)
    if (obstacle) {
      mkdirSync(dirname(failure), { recursive: true })
      writeFileSync(failure, obstacle)
    }
  }
  const program = programIn(folder)
  if (isStarted) obstacle ??= obstacleToRunning(program)
  if (!obstacle) return program
  if (hasStandIn) {
    say(`The Electron runtime ${obstacle}, so Tallyfin runs on its stand-in in host/.`)
    return undefined
  }
  console.error(`Tallyfin needs the Electron runtime, which ${obstacle}.`)
  process.exit(1)
}

/** It is made of X11 and the system's Chromium. Elsewhere every start tries the real runtime. */
const hasStandIn = process.platform === 'linux'

function programIn(folder) {
  try {
    const program = join(folder, 'dist', readFileSync(join(folder, 'path.txt'), 'utf8'))
    return existsSync(program) ? program : undefined
  } catch {
    return undefined
  }
}

function obstacleToFetching(folder, failure) {
  const { engines } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  const needed = /\d+(\.\d+)*/.exec(engines?.node ?? '')?.[0] ?? '0'
  const { node } = process.versions
  if (node.localeCompare(needed, 'en', { numeric: true }) < 0) {
    return `can only be fetched by Node.js ${needed} or newer, and this is ${node}`
  }
  const failedAt = statSync(failure, { throwIfNoEntry: false })?.mtimeMs ?? 0
  if (!hasStandIn || Date.now() - failedAt > day) return undefined
  return `${readFileSync(failure, 'utf8')} (the next try is due a day later, or without ${failure})`
}

/** Runs the package's own installer. A slow download goes on; one that has stopped is given up. */
async function fetchRuntime(folder, patienceMs, say) {
  say('Fetching the Electron runtime, which is done once …')
  // The installer tells nothing as it goes, but what it fetches grows here.
  const download = join(folder, 'download')
  mkdirSync(download, { recursive: true })
  const installer = startChild(process.execPath, [join(folder, 'install.js')], {
    env: {
      ...process.env,
      ...{ TMPDIR: download, TEMP: download, TMP: download },
      ELECTRON_GET_NO_PROGRESS: '1',
      ELECTRON_GET_USE_PROXY: '1',
    },
    stdio: ['ignore', 'ignore', 'pipe'],
  })
  let complaint = ''
  installer.stderr.setEncoding('utf8').on('data', (text) => {
    complaint += text
  })
  let size = 0
  let grownAt = Date.now()
  let saidAt = Date.now()
  let isGivenUp = false
  const watch = setInterval(() => {
    const now = Date.now()
    const before = size
    size = sizeOf(download) + sizeOf(join(folder, 'dist'))
    if (size !== before) grownAt = now
    if (now - grownAt >= patienceMs) {
      isGivenUp = true
      installer.kill('SIGKILL')
    } else if (now - saidAt >= patienceMs) {
      saidAt = now
      say(`Still fetching: ${Math.round(size / 1e6)} MB so far …`)
    }
  }, patienceMs / 15)
  const code = await new Promise((resolve) => installer.once('close', resolve).once('error', resolve))
  clearInterval(watch)
  // On Windows a virus scanner may still be reading what has just come.
  rmSync(download, { recursive: true, force: true, maxRetries: 10 })
  if (code === 0 && programIn(folder)) return undefined
  const reason = isGivenUp ? `nothing came for ${patienceMs / 1000} seconds` : complaint.trim().split('\n')[0]
  return `couldn't be fetched${reason && `: ${reason}`}`
}

/** Libraries that the runtime needs may be missing, or the system may keep it from shutting its pages in. */
function obstacleToRunning(program) {
  const env = { ...process.env, ELECTRON_RUN_AS_NODE: '1' }
  const { status, stderr } = spawnSync(program, ['-e', '0'], { env, encoding: 'utf8' })
  if (status !== 0) return `doesn't run here${stderr ? `: ${stderr.trim().split('\n')[0]}` : ''}`
  if (process.platform !== 'linux' || process.getuid() === 0) return undefined
  const helper = join(dirname(program), 'chrome-sandbox')
  const { uid, mode } = statSync(helper, { throwIfNoEntry: false }) ?? { uid: 0, mode: 0o4755 }
  const isReady = uid === 0 && (mode & 0o4000) !== 0
  const mayDoWithout = spawnSync('unshare', ['--user', '--map-root-user', 'true']).status === 0
  if (isReady || mayDoWithout) return undefined
  return `may not shut its pages in here (sudo chown root ${helper} && sudo chmod 4755 ${helper} lets it)`
}
