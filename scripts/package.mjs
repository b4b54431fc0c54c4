// Makes what people install: npm run package -- installer | store | deb | appimage
//
// What the program carries is set when it is built, as MAIN_VITE_SERVER_BASE_URL, MAIN_VITE_UPDATE_FEED_URL,
// MAIN_VITE_SUPPORT_EMAIL, MAIN_VITE_DISCORD_APPLICATION_ID and MAIN_VITE_CRASH_REPORT_ADDRESS.
//
// Every release needs a new `version` in package.json. What came as the installer or the AppImage updates itself once
// the new package and the `latest….yml` beside it in out/release lie at MAIN_VITE_UPDATE_FEED_URL.
// The installer is signed where CSC_LINK and CSC_KEY_PASSWORD name a certificate and its password.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'
import { configuration } from '../packaging/configuration.mjs'
import { ensureBuilt } from './build.mjs'
import { run } from './children.mjs'
import { ensurePackages } from './packages.mjs'
import { findRuntime } from './runtime.mjs'
import { ensureSystem, root } from './setup.mjs'
import { npmScript } from './tools.mjs'

/** Each with the platform and the name that electron-builder has for it. */
const kinds = {
  installer: ['WINDOWS', 'nsis'],
  store: ['WINDOWS', 'appx'],
  deb: ['LINUX', 'deb'],
  appimage: ['LINUX', 'AppImage'],
}

const kind = process.argv[2] ?? ''
if (!Object.hasOwn(kinds, kind)) fail(`Usage: npm run package -- ${Object.keys(kinds).join(' | ')}`)
if (kind === 'store' && process.platform !== 'win32') fail('The Store package can only be made on Windows.')
const [platform, target] = kinds[kind]
/** What goes into this package alone. */
const inputs = join(root, 'out/packaging')

await ensurePackages()
rmSync(inputs, { recursive: true, force: true })
const parts = platform === 'WINDOWS' ? await windowsParts() : await linuxParts()
await buildApp()

const { loadEnv, runnerImport } = await import('vite')
const { Arch, build, Platform } = await import('electron-builder')
const carried = loadEnv('production', root, 'MAIN_VITE_')
const files = await build({
  targets: Platform[platform].createTarget(target, Arch.x64),
  publish: 'never',
  config: configuration({ feed: carried.MAIN_VITE_UPDATE_FEED_URL, ...parts }),
}).catch(({ message }) => fail(`The package could not be made: ${message}`))
for (const file of files) console.log(relative(root, file))
console.log(await serviceAddress())

/** The icons, and what `npm` installs on Windows alone. */
async function windowsParts() {
  const { windowsIconFiles } = await import('./icons.mjs')
  for (const [name, content] of windowsIconFiles()) {
    mkdirSync(dirname(join(inputs, name)), { recursive: true })
    writeFileSync(join(inputs, name), content)
  }
  if (process.platform === 'win32') return {}
  const { koffi } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8')).dependencies
  const install = ['install', '--prefix', inputs, '--os=win32', '--cpu=x64', '--no-save', '--ignore-scripts']
  await run(process.execPath, [npmScript(process), ...install, `koffi@${koffi}`], { cwd: root })
  return { windowsParts: join(inputs, 'node_modules/@koromix') }
}

async function linuxParts() {
  if (await findRuntime({ isStarted: false })) return {}
  console.log('This package carries the stand-in, too: it is for trying out on this machine.')
  ensureSystem({ needsDisplay: false, needsPackaging: true })
  await ensureBuilt('host')
  const { layStandIn } = await import('../packaging/standIn/layStandIn.mjs')
  return { standIn: layStandIn(inputs) }
}

/** Always: what was built before may carry other settings, and so does this for the next start. */
async function buildApp() {
  const stamp = join(root, 'out/app.built')
  rmSync(stamp, { force: true })
  await ensureBuilt('app')
  rmSync(stamp, { force: true })
}

/** Where the program will look for its matches, as it reads that itself. */
async function serviceAddress() {
  const { module } = await runnerImport(join(root, 'src/core/networking/ServerConfig.ts'))
  const { ServerConfig } = module
  const { baseURL } = ServerConfig.make(carried.MAIN_VITE_SERVER_BASE_URL, false)
  if (baseURL !== ServerConfig.fallbackFor(false)) return `It asks the service at ${baseURL}.`
  return `It asks ${baseURL}, which is only a placeholder, and will show nothing but "Network error": set MAIN_VITE_SERVER_BASE_URL to the service's address.`
}

function fail(message) {
  console.error(message)
  process.exit(1)
}
