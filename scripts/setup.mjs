// What a fresh clone needs before anything runs. Uses nothing but Node.js itself.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, utimesSync } from 'node:fs'
import { delimiter, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** Installs the packages when they are missing or not those of the lock file. */
export function ensurePackages() {
  const installed = join(root, 'node_modules/.package-lock.json')
  if (holdsAll(readJson(installed), readJson(join(root, 'package-lock.json')))) return
  console.log('Installing the packages of package-lock.json …')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
  utimesSync(installed, new Date(), new Date())
}

/** What the stand-in runtime and a virtual display are made of, and the Debian packages that hold it. */
const browser = {
  found: () => ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'].some(isProgram),
  packages: ['chromium', 'chromium-sandbox'],
}
const display = {
  found: () => isProgram('Xvfb') && isProgram('openbox'),
  packages: ['xvfb', 'openbox'],
}
const fonts = {
  found: () => existsSync('/usr/share/fonts/truetype/noto') || !isProgram('apt-get'),
  packages: ['fonts-noto-core', 'fonts-noto-color-emoji'],
}

/** Installs the programs that are missing, where this may be done without asking. */
export function ensureSystem({ needsDisplay = true, needsBrowser = true } = {}) {
  const needed = [...(needsBrowser ? [browser, fonts] : []), ...(needsDisplay ? [display] : [])]
  const missing = needed.filter(({ found }) => !found()).flatMap(({ packages }) => packages)
  if (missing.length === 0) return
  const isRoot = process.getuid?.() === 0
  const apt = isRoot ? ['apt-get'] : ['sudo', 'apt-get']
  const install = ['install', '-y', '--no-install-recommends', ...missing]
  if (!isProgram('apt-get') || !(isRoot || succeeds('sudo', ['-n', 'true']))) {
    console.error('Tallyfin needs programs that are not installed. On Debian or Ubuntu run:')
    console.error(`  ${[...apt, ...install].join(' ')}`)
    process.exit(1)
  }
  console.log(`Installing with apt: ${missing.join(', ')} …`)
  const quiet = {
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    stdio: ['ignore', 'ignore', 'inherit'],
  }
  for (const command of [['update', '-qq'], install]) run(apt[0], [...apt.slice(1), ...command], quiet)
}

/** The Electron runtime's program, where it is installed. */
export function electronProgram() {
  const folder = join(root, 'node_modules/electron')
  try {
    const program = join(folder, 'dist', readFileSync(join(folder, 'path.txt'), 'utf8'))
    return existsSync(program) ? program : undefined
  } catch {
    return undefined
  }
}

/** Runs a command of the project's own and ends here if it fails. */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit', ...options })
  if (status === 0) return
  console.error(`${command} ${args.join(' ')} failed${error ? `: ${error.message}` : ''}`)
  process.exit(1)
}

/** Packages for other platforms are in the lock file, and never installed. */
function holdsAll(installed, locked) {
  return Object.entries(locked?.packages ?? {}).every(
    ([path, { version, optional }]) =>
      path === '' || optional || installed?.packages[path]?.version === version,
  )
}

function readJson(path) {
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : undefined
}

function succeeds(command, args) {
  return spawnSync(command, args, { stdio: 'ignore' }).status === 0
}

function isProgram(name) {
  return (process.env.PATH ?? '').split(delimiter).some((folder) => existsSync(join(folder, name)))
}
