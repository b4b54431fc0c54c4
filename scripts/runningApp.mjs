// How other commands of this clone find the app that `npm start` runs, and speak to it.
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createConnection, createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { root } from './setup.mjs'

/** A file for every running `npm start`, named by its time and process. */
const folder = join(root, 'out/running')

/** Lets `runningApp` find the app for as long as this process runs; only the stand-in can be spoken to. */
export function announce({ app, display }) {
  const place = mkdtempSync(join(tmpdir(), 'tallyfin-line-'))
  const line = app && join(place, 'line')
  if (app)
    createServer((socket) => relay(socket, app))
      .listen(line)
      .unref()
  const file = join(folder, `${Date.now()}-${process.pid}`)
  mkdirSync(folder, { recursive: true })
  writeFileSync(file, JSON.stringify({ display, line }))
  process.once('exit', () => {
    for (const path of [file, place]) rmSync(path, { recursive: true, force: true })
  })
}

/** The display and the line of the latest app that still runs. */
export function runningApp() {
  const files = existsSync(folder) ? readdirSync(folder).sort() : []
  const latest = files.findLast((name) => isRunning(Number(name.split('-')[1])))
  return latest && JSON.parse(readFileSync(join(folder, latest), 'utf8'))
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

function isRunning(pid) {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}
