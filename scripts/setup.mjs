// What a fresh clone needs of the system before anything runs.
import { spawnSync } from 'node:child_process'
import { existsSync, readdirSync, statfsSync, statSync } from 'node:fs'
import { delimiter, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** What the stand-in runtime and a virtual display are made of, and the Debian packages that hold it. */
const browser = {
  found: () => ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'].some(isProgram),
  packages: ['chromium', 'chromium-sandbox'],
}
const display = {
  found: () => isProgram('Xvfb') && isProgram('openbox'),
  packages: ['xvfb', 'openbox'],
}
const packaging = {
  found: () => isProgram('mksquashfs') && isProgram('desktop-file-validate'),
  packages: ['squashfs-tools', 'desktop-file-utils'],
}
const fonts = {
  found: () => ['NotoSans-Regular', 'NotoColorEmoji'].every(isNotoFont) || !isProgram('apt-get'),
  packages: ['fonts-noto-core', 'fonts-noto-color-emoji'],
}
/** What a machine without a desktop lacks for the real runtime. */
const libraries = {
  found: () => {
    // Only the administrator's path leads to it everywhere.
    const env = { PATH: `${process.env.PATH}:/sbin` }
    const { stdout } = spawnSync('ldconfig', ['-p'], { env, encoding: 'utf8' })
    const names = ['libgtk-3.so.0', 'libnss3.so', 'libgbm.so.1', 'libX11-xcb.so.1', 'libasound.so.2']
    return names.every((name) => stdout?.includes(name))
  },
  // `alsa-utils` brings the sound library, whose own package has several names. Notifications need `libnotify4`.
  packages: ['libgtk-3-0', 'libnss3', 'libgbm1', 'libx11-xcb1', 'alsa-utils', 'libnotify4'],
}

/** Installs the programs that are missing, where this may be done without asking. There are none but for Linux. */
export function ensureSystem({
  needsDisplay = true,
  needsBrowser = true,
  needsLibraries = false,
  needsPackaging = false,
} = {}) {
  const needed = [
    ...(needsLibraries ? [libraries] : []),
    ...(needsBrowser ? [browser] : []),
    ...(needsLibraries || needsBrowser ? [fonts] : []),
    ...(needsDisplay ? [display] : []),
    ...(needsPackaging ? [packaging] : []),
  ]
  if (process.platform !== 'linux') {
    if (needed.length === 0) return
    console.error('This command only works on Linux. On Windows run it in the Windows Subsystem for Linux.')
    process.exit(1)
  }
  const missing = needed.filter(({ found }) => !found()).flatMap(({ packages }) => packages)
  if (missing.length === 0) return
  // Where the libraries can't be had, it takes over.
  const isStandInReady = needsLibraries && browser.found()
  const isRoot = process.getuid?.() === 0
  const apt = isRoot ? ['apt-get'] : ['sudo', 'apt-get']
  // The system may be installing something of its own just now.
  const install = ['-o', 'DPkg::Lock::Timeout=300', 'install', '-y', '--no-install-recommends', ...missing]
  const commands = [['update', '-qq'], install]
  const typed = (command) => [...apt, ...command].join(' ')
  if (!isProgram('apt-get') || !(isRoot || succeeds('sudo', ['-n', 'true']))) {
    if (isStandInReady) return
    endWithoutChromium(missing)
    console.error('Tallyfin needs programs that are not installed. On Debian or Ubuntu run:')
    console.error(`  ${commands.map(typed).join(' && ')}`)
    process.exit(1)
  }
  console.log(`Installing with apt: ${missing.join(', ')} …`)
  const quiet = {
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    stdio: ['ignore', 'ignore', 'inherit'],
  }
  // To the end: half a package is worse than a late answer to Ctrl+C.
  for (const command of commands) {
    if (command === install) endWithoutChromium(missing)
    const { status } = spawnSync(apt[0], [...apt.slice(1), ...command], quiet)
    if (status === 0) continue
    console.error(`${typed(command)} failed.`)
    if (isStandInReady) return
    process.exit(1)
  }
}

/** Ubuntu has Chromium only as a snap, which may not use the folders that it is given here. */
function endWithoutChromium(missing) {
  const isKnown = (name) => succeeds('apt-cache', ['show', name])
  // Where the package lists have yet to be fetched, no name is known.
  if (!missing.includes('chromium') || !isKnown('xvfb') || isKnown('chromium')) return
  console.error("Tallyfin needs Google Chrome, as this system's packages have no Chromium: google.com/chrome")
  process.exit(1)
}

/** Whether the clone's disk is full. Some file systems don't say how large they are. */
export function isDiskFull() {
  const { blocks, bavail, bsize } = statfsSync(root)
  return blocks > 0 && bavail * bsize < 1e6
}

/** In bytes, with all that is in it. What goes away meanwhile counts for nothing. */
export function sizeOf(path) {
  const stats = statSync(path, { throwIfNoEntry: false })
  if (!stats?.isDirectory()) return stats?.size ?? 0
  try {
    return readdirSync(path).reduce((sum, name) => sum + sizeOf(join(path, name)), 0)
  } catch {
    return 0
  }
}

function succeeds(command, args) {
  return spawnSync(command, args, { stdio: 'ignore' }).status === 0
}

function isNotoFont(name) {
  return existsSync(`/usr/share/fonts/truetype/noto/${name}.ttf`)
}

function isProgram(name) {
  return (process.env.PATH ?? '').split(delimiter).some((folder) => existsSync(join(folder, name)))
}
