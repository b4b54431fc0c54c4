// The packages of this clone. Uses nothing but Node.js itself.
import './suitable.cjs'
import { once } from 'node:events'
import { existsSync, readFileSync, rmSync, utimesSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { startChild } from './children.mjs'
import { makeWay } from './runningApp.mjs'
import { isDiskFull, root, sizeOf } from './setup.mjs'
import { npmScript } from './tools.mjs'

/** Installs the packages when they are missing or not those of the lock file. */
export async function ensurePackages() {
  const installed = join(root, 'node_modules/.package-lock.json')
  if (holdsAll(readJson(installed), readJson(join(root, 'package-lock.json')), thisMachine())) return
  const obstacle = await obstacleToFetching()
  if (obstacle) fail(`The packages can't be fetched, as their registry doesn't answer: ${obstacle}.`)
  // Windows deletes no program that runs, and would keep half of the packages.
  await makeWay('its packages have changed')
  console.log('Installing the packages of package-lock.json, which takes some minutes the first time …')
  // An install that is broken off leaves no list, so the next start begins it anew.
  rmSync(installed, { force: true })
  await install(dirname(installed))
  utimesSync(installed, new Date(), new Date())
}

/**
 * Whether everything is there that this machine needs. `npm` leaves out what is made for others, and that is all it may
 * lack: the clone may have been filled by another system or by an unsuitable Node.js.
 */
export function holdsAll(installed, locked, machine) {
  return Object.entries(locked?.packages ?? {}).every(([path, { version, optional, ...made }]) => {
    if (path === '' || installed?.packages[path]?.version === version) return true
    // Those that name no machine belong to others that do.
    const isForAll = !made.os && !made.cpu && !made.libc
    // Before 11.12, `npm install` strikes the library from the lock file. The name still tells it.
    const libc = made.libc ?? { musl: ['musl'], gnu: ['glibc'] }[path.split('-').at(-1)]
    return optional && (isForAll || !isMadeFor({ ...made, libc }, machine))
  })
}

function isMadeFor(made, machine) {
  return Object.entries(machine).every(([what, here]) => !made[what] || made[what].includes(here))
}

function thisMachine() {
  const { platform: os, arch: cpu } = process
  if (os !== 'linux') return { os, cpu }
  // Without it the report would ask for the name of every connection's other end.
  process.report.excludeNetwork = true
  return { os, cpu, libc: process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl' }
}

/** One question with one answer: an install would go on asking for minutes. */
async function obstacleToFetching() {
  const { code, said, isLate } = await npm(['ping', '--fetch-retries=0'], { patienceMs: 15_000 })
  if (isLate) return 'nothing came for 15 seconds'
  // A registry that doesn't know the question has answered, too, and where the cache has to do none is asked.
  return code === 0 || /\bcode E(\d{3}|NOTCACHED)\b/.test(said) ? undefined : reasonIn(said)
}

async function install(folder) {
  // It says nothing as it goes, but what it lays down grows here.
  const progress = setInterval(() => {
    console.log(`Still installing: ${Math.round(sizeOf(folder) / 1e6)} MB so far …`)
  }, 15_000)
  const { code, said, isFull } = await npm(['ci', '--no-audit', '--no-fund'])
  clearInterval(progress)
  if (code === 0) return
  if (isFull || said.includes('ENOSPC')) {
    // Half of the packages are of no use, and a full disk troubles every program.
    rmSync(folder, { recursive: true, force: true, maxRetries: 10 })
    fail(`The disk is full: the packages take 1 GB in ${root}.`)
  }
  fail(`The packages couldn't be installed: ${reasonIn(said) ?? `npm ended with code ${code}`}.`)
}

/** Runs `npm`, which goes on trying for long when it gets no answer or finds no room. */
async function npm(args, { patienceMs = Number.POSITIVE_INFINITY } = {}) {
  const options = { cwd: root, stdio: ['ignore', 'ignore', 'pipe'] }
  const child = startChild(process.execPath, [npmScript(process), ...args, '--loglevel=error'], options)
  const begun = Date.now()
  const end = { said: '', isLate: false, isFull: false }
  child.stderr.setEncoding('utf8').on('data', (text) => {
    end.said += text
  })
  const watch = setInterval(() => {
    end.isFull = isDiskFull()
    end.isLate = Date.now() - begun > patienceMs
    if (end.isFull || end.isLate) child.kill('SIGKILL')
  }, 500)
  const [code] = await once(child, 'close')
  clearInterval(watch)
  return { ...end, code }
}

/** Of all that `npm` says of a failure, what a person can do something with. */
function reasonIn(said) {
  const lines = said.split('\n').map((line) => line.replace(/^npm (error|ERR!)\s*/, '').trim())
  const reason = lines.find((line) => line && !/^(code|syscall|errno|path|dest|A complete log)\b/.test(line))
  return reason?.replace(/^.*\breason: /, '').replace(/\.$/, '')
}

function readJson(path) {
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : undefined
}

function fail(message) {
  console.error(message)
  process.exit(1)
}
