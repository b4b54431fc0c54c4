// How other commands of this clone find the app that `npm start` runs, speak to it and end it.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import {
  closeSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  openSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { createConnection, createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as pass } from 'node:timers/promises'
import { programIn, switchesFor } from './runtime.mjs'
import { root } from './setup.mjs'

/** A file for every running `npm start`, named by its time and process. */
const announcements = join(root, 'out/running')

/**
 * Lets `runningApp` find the app for as long as this process runs; only the stand-in can be spoken to.
 * @param command the program and its arguments
 */
export function announce({ app, display, command }) {
  const place = mkdtempSync(join(tmpdir(), 'tallyfin-line-'))
  const line = app && join(place, 'line')
  if (app)
    createServer((socket) => relay(socket, app))
      .listen(line)
      .unref()
  const file = join(announcements, `${Date.now()}-${process.pid}`)
  const found = { display, line, command, born: birthOf(process.pid) }
  try {
    mkdirSync(announcements, { recursive: true })
    writeFileSync(file, JSON.stringify(found))
  } catch {
    // On a full disk the app runs all the same, and `npm stop` asks for it in another way.
  }
  process.once('exit', () => {
    for (const path of [file, place]) rmSync(path, { recursive: true, force: true })
  })
}

/** The display and the line of the latest app that still runs. */
export function runningApp() {
  return announced(announcements).findLast(({ isRunning }) => isRunning)
}

/**
 * Ends every app that runs from this clone.
 * @returns "ended" once all of it has gone, "stays" if it hasn't in time, and nothing where none ran
 */
export async function endRunningApp({
  runtime = programIn(),
  folder = announcements,
  patienceMs = 30_000,
} = {}) {
  // Windows leaves the app without its starter when the terminal is closed, and soon gives that one's id to another.
  const isStarted = () => process.platform !== 'win32' && announced(folder).some((app) => app.isRunning)
  const isRunning = () => isInUse(runtime) || isStarted()
  if (!isRunning()) return undefined
  const usual = usualCommand(runtime)
  const apps = announced(folder)
  for (const { command = usual, display } of apps.length > 0 ? apps : [{}]) askToEnd(command, display)
  const end = Date.now() + patienceMs
  while (isRunning()) {
    if (Date.now() > end) return 'stays'
    await pass(100)
  }
  rmSync(folder, { recursive: true, force: true })
  return 'ended'
}

/** Ends the running app before what it runs on is changed, and says so. If it stays, this command ends instead. */
export async function makeWay(reason) {
  const end = await endRunningApp()
  if (end === 'ended') console.log(`The running Tallyfin has ended, as ${reason}.`)
  if (end !== 'stays') return
  console.error(`The running Tallyfin has to end, as ${reason}, and doesn't.`)
  process.exit(1)
}

/** The same for an app that another clone runs on the data of this one's, which only the program itself can find. */
export async function endAppElsewhere(runtime = programIn(), tries = 30) {
  if (!existsSync(join(root, runtime ? 'out/main' : 'out/host'))) return undefined
  for (let asked = 0; asked < tries; asked += 1) {
    const [code] = await once(askToEnd(usualCommand(runtime)), 'exit').catch(() => [])
    // Any other end says that there was nobody to ask.
    if (code !== 0) return asked > 0 ? 'ended' : undefined
    await pass(200)
  }
  return 'stays'
}

function usualCommand(runtime) {
  return runtime ? [runtime, root, ...switchesFor(runtime)] : [process.execPath, root]
}

/** Starts the app once more, which hands the wish to the running one. */
export function askToEnd([program, ...args], display = process.env.DISPLAY) {
  // A link on the line would be opened instead.
  const line = [...args.filter((arg) => !/^"?tallyfin:/i.test(arg)), '--exit']
  const env = { ...process.env, ...(display && { DISPLAY: display }) }
  return spawn(program, line, { env, stdio: 'ignore' }).on('error', () => {})
}

function announced(folder) {
  const names = existsSync(folder) ? readdirSync(folder).sort() : []
  return names.map((name) => {
    const app = announcement(join(folder, name))
    return { ...app, isRunning: app.born !== undefined && app.born === birthOf(name.split('-')[1]) }
  })
}

/** Its file goes with the app, and stays empty where the disk was full. */
function announcement(path) {
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch {
    return {}
  }
}

/** When a process began, as Linux counts. After a power cut another one may have its id. */
export function birthOf(pid) {
  try {
    return readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ').at(-1).split(' ')[19]
  } catch {
    return undefined
  }
}

/** No system lets a program be written to while it runs. */
function isInUse(program) {
  try {
    if (program) closeSync(openSync(program, 'r+'))
    return false
  } catch ({ code }) {
    return code === 'EBUSY' || code === 'ETXTBSY'
  }
}

/** Runs a function in the app's main process, given the runtime's API. It sees nothing but what it is given. */
export async function runInApp(line, run, ...values) {
  const socket = createConnection(line)
  socket.write(`${JSON.stringify({ code: String(run), values })}\n`)
  for await (const text of createInterface({ input: socket })) {
    socket.destroy()
    const { value, error } = JSON.parse(text)
    if (error) throw new Error(error)
    return value
  }
  throw new Error('The app has ended.')
}

let lastId = 0

/** Hands each request to the app, and its answer back. */
function relay(socket, app) {
  socket.on('error', () => {})
  createInterface({ input: socket }).on('line', (request) => {
    lastId += 1
    const id = lastId
    const take = (answer) => {
      if (answer.id !== id) return
      app.off('message', take)
      socket.write(`${JSON.stringify(answer)}\n`)
    }
    app.on('message', take)
    app.send({ ...JSON.parse(request), id })
  })
}
