// What the app runs on: the Electron runtime, or its stand-in in `host/` where that can't be had.
import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { startChild } from './children.mjs'
import { root, sizeOf } from './setup.mjs'

const day = 86_400_000
/** It comes without its program. */
const runtimePackage = join(root, 'node_modules/electron')

/**
 * The runtime's program, fetched once where it is missing. `undefined` means the stand-in: a line says why,
 * unless `TALLYFIN_RUNTIME=host` asked for it.
 */
export async function findRuntime({
  folder = runtimePackage,
  /** Tells by its age when the next try is due, and what went wrong with the last. */
  failure = join(root, 'out/runtime.failed'),
  /** How long a connection may bring nothing. */
  patienceMs = 15_000,
  /** Whether it has to run on this machine, too. */
  isStarted = true,
  /** Installs the libraries that the program lacks here, where that can be done. */
  ensureLibraries = () => {},
  say = console.log,
} = {}) {
  if (process.env.TALLYFIN_RUNTIME === 'host') return undefined
  let obstacle = programIn(folder) ? undefined : earlierFailure(failure)
  if (!obstacle && !programIn(folder)) {
    const failed = await fetchRuntime(folder, patienceMs, say)
    obstacle = failed?.obstacle
    // What broke off may well come to its end the next time.
    if (failed?.hasCome) obstacle += ' (the next start tries it again)'
    else if (failed) {
      mkdirSync(dirname(failure), { recursive: true })
      writeFileSync(failure, obstacle)
    }
  }
  const program = programIn(folder)
  if (isStarted && !obstacle) {
    obstacle = obstacleToRunning(program)
    if (obstacle?.includes('error while loading shared libraries')) {
      ensureLibraries(program)
      obstacle = obstacleToRunning(program)
    }
  }
  if (!obstacle) return program
  if (hasStandIn) {
    say(`The Electron runtime ${obstacle}, so Tallyfin runs on its stand-in in host/.`)
    return undefined
  }
  console.error(`Tallyfin needs the Electron runtime, which ${obstacle}.`)
  process.exit(1)
}

/** What the runtime has to be told where it can't shut its pages in: it refuses to start otherwise. */
export function switchesFor(program, say = () => {}) {
  if (process.platform !== 'linux') return []
  if (process.getuid() === 0) return ['--no-sandbox']
  const helper = join(dirname(program), 'chrome-sandbox')
  const { uid, mode } = statSync(helper, { throwIfNoEntry: false }) ?? { uid: 0, mode: 0o4755 }
  const isReady = uid === 0 && (mode & 0o4000) !== 0
  const mayDoWithout = spawnSync('unshare', ['--user', '--map-root-user', 'true']).status === 0
  if (isReady || mayDoWithout) return []
  const path = quoted(helper)
  say(
    `This system keeps Tallyfin from shutting its pages in, so streams open in the browser. This lets it: sudo chown root ${path} && sudo chmod 4755 ${path}`,
  )
  return ['--no-sandbox']
}

/** It is made of X11 and the system's Chromium. Elsewhere every start tries the real runtime. */
const hasStandIn = process.platform === 'linux'

/** The runtime's program, where it has been fetched. */
export function programIn(folder = runtimePackage) {
  try {
    const program = join(folder, 'dist', readFileSync(join(folder, 'path.txt'), 'utf8'))
    return existsSync(program) ? program : undefined
  } catch {
    return undefined
  }
}

function earlierFailure(failure) {
  const failedAt = statSync(failure, { throwIfNoEntry: false })?.mtimeMs ?? 0
  if (!hasStandIn || Date.now() - failedAt > day) return undefined
  return `${readFileSync(failure, 'utf8')} (the next try is due a day later, or without ${failure})`
}

/**
 * Runs the package's own installer. A slow download goes on; one that has stopped is given up.
 * @returns nothing, or what went wrong and whether any of it had come
 */
async function fetchRuntime(folder, patienceMs, say) {
  say('Fetching the Electron runtime, which is done once …')
  // The installer tells nothing as it goes, but what it fetches grows here.
  const download = join(folder, 'download')
  mkdirSync(download, { recursive: true })
  const installer = startChild(process.execPath, [join(folder, 'install.js')], {
    env: {
      ...process.env,
      ...proxyOfNpm(process.env),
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
  // An earlier start may have left some of it.
  const sizeNow = () => sizeOf(download) + sizeOf(join(folder, 'dist'))
  let size = sizeNow()
  let hasGrown = false
  let grownAt = Date.now()
  let saidAt = Date.now()
  let isGivenUp = false
  const watch = setInterval(() => {
    const now = Date.now()
    const before = size
    size = sizeNow()
    if (size !== before) grownAt = now
    hasGrown ||= size > before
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
  // As Node.js says it, and as the unpacker does on Linux and Windows.
  if (/ENOSPC|os error (28|112)\b/.test(complaint)) {
    // Half a runtime is of no use, and a full disk troubles every program.
    rmSync(join(folder, 'dist'), { recursive: true, force: true, maxRetries: 10 })
    console.error("The disk is full, so the Electron runtime couldn't be fetched.")
    process.exit(1)
  }
  const reason = isGivenUp ? `nothing came for ${patienceMs / 1000} seconds` : complaint.trim().split('\n')[0]
  // What breaks off at once, or is something else, isn't seen growing.
  const hasCome = hasGrown || /\bterminated\b|checksum/.test(complaint)
  return { obstacle: `couldn't be fetched${reason && `: ${reason}`}`, hasCome }
}

/** `npm` tells its scripts of the proxy that only its own settings name. */
function proxyOfNpm({ npm_config_https_proxy, npm_config_proxy, npm_config_noproxy, ...env }) {
  const given = { HTTPS_PROXY: npm_config_https_proxy || npm_config_proxy, NO_PROXY: npm_config_noproxy }
  const isSet = (name) => env[name] !== undefined || env[name.toLowerCase()] !== undefined
  return Object.fromEntries(Object.entries(given).filter(([name, value]) => value && !isSet(name)))
}

/** Libraries that it needs may be missing. */
function obstacleToRunning(program) {
  const env = { ...process.env, ELECTRON_RUN_AS_NODE: '1' }
  const { status, stderr } = spawnSync(program, ['-e', '0'], { env, encoding: 'utf8' })
  if (status === 0) return undefined
  return `doesn't run here${stderr ? `: ${stderr.trim().split('\n')[0]}` : ''}`
}

/** As a shell takes it, whatever is in it. */
function quoted(path) {
  return `'${path.replaceAll("'", "'\\''")}'`
}
