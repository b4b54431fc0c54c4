// Builds what has changed since it was built last.
import {
  existsSync,
  mkdirSync,
  readdirSync,
  realpathSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { run } from './children.mjs'
import { ensurePackages } from './packages.mjs'
import { makeWay } from './runningApp.mjs'
import { root } from './setup.mjs'
import { toolScript } from './tools.mjs'

const shared = ['package-lock.json', 'package.json']
const parts = [
  {
    name: 'app',
    sources: ['src', 'resources/drawings', 'scripts', 'electron.vite.config.ts', ...shared],
    command: ['electron-vite', 'build', '--logLevel', 'warn'],
  },
  {
    name: 'host',
    sources: ['host', 'vite.host.config.ts', ...shared],
    command: ['vite', 'build', '--config', 'vite.host.config.ts', '--logLevel', 'warn'],
  },
  {
    name: 'service',
    sources: [
      ...['service', 'src/core', 'src/main/linux', 'src/main/launch', 'src/main/paths.ts'],
      ...['resources/aliases.json', 'vite.service.config.ts', ...shared],
    ],
    command: ['vite', 'build', '--config', 'vite.service.config.ts', '--logLevel', 'warn'],
  },
]

/** Everything, or the one part that is named. */
export async function ensureBuilt(only) {
  for (const { name, sources, command } of parts) {
    if (only !== undefined && name !== only) continue
    const stamp = join(root, 'out', `${name}.built`)
    const changed = Math.max(...sources.map((source) => lastChange(join(root, source))))
    if (changed < (statSync(stamp, { throwIfNoEntry: false })?.mtimeMs ?? 0)) continue
    // A running one loads its pages when they are opened, and would no longer find them.
    if (name === 'app' && existsSync(join(root, 'out/main'))) await makeWay('it is built anew')
    console.log(`Building the ${name} …`)
    // What changes while it is built is built the next time.
    const begun = new Date()
    const [tool, ...args] = command
    await run(process.execPath, [toolScript(root, tool), ...args], { cwd: root })
    mkdirSync(join(root, 'out'), { recursive: true })
    writeFileSync(stamp, '')
    utimesSync(stamp, begun, begun)
  }
}

/** A folder's own time tells of files that came or went. */
function lastChange(path) {
  const stats = statSync(path, { throwIfNoEntry: false })
  if (!stats?.isDirectory()) return stats?.mtimeMs ?? 0
  const inside = readdirSync(path).filter((name) => !name.includes('.test.'))
  return Math.max(stats.mtimeMs, ...inside.map((name) => lastChange(join(path, name))))
}

// Windows keeps a linked folder's own name in the arguments.
if (fileURLToPath(import.meta.url) === realpathSync(process.argv[1])) {
  await ensurePackages()
  await ensureBuilt()
}
