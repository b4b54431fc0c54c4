// Programs that this one starts, and that never outlive it.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { isDiskFull } from './setup.mjs'

/** Each with how it is asked to end, unless it may simply be killed. */
const children = new Map()
let toldAt

/**
 * Starts a program that ends when this one is told to end.
 * @param askToEnd for a program that has something to put in order: this one then goes on until it is done
 */
export function startChild(command, args, options = {}, askToEnd = undefined) {
  listen()
  // What one program's end leads to isn't begun any more.
  if (toldAt) process.exit(130)
  const child = spawn(command, args, { stdio: 'inherit', ...options })
  children.set(child, askToEnd)
  for (const event of ['exit', 'error']) child.once(event, () => children.delete(child))
  return child
}

/** Runs a program, and ends here if it fails. */
export async function run(command, args, options) {
  const [code] = await once(startChild(command, args, options), 'exit').catch((error) => [error.message])
  if (code === 0) return
  if (isDiskFull()) console.error('The disk is full.')
  else console.error(`${[command, ...args].join(' ')} failed${typeof code === 'string' ? `: ${code}` : ''}.`)
  process.exit(1)
}

let isListening = false

function listen() {
  if (isListening) return
  isListening = true
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, end)
  process.on('SIGINT', endAtOnce)
  // `npm` hands a signal on to its shell alone, which then leaves us behind.
  const starter = process.ppid
  const watch = () => process.ppid === starter || end()
  if (process.env.npm_lifecycle_event) setInterval(watch, 500).unref()
}

function end() {
  if (toldAt) return
  toldAt = Date.now()
  for (const [child, askToEnd] of children) (askToEnd ?? (() => child.kill('SIGKILL')))()
  if (![...children.values()].some(Boolean)) process.exit(130)
}

/** The second Ctrl+C ends a program that hangs. */
function endAtOnce() {
  // This may be the first one still: `npm` hands on what the terminal has told us, too.
  if (Date.now() - toldAt < 1000) return
  for (const child of children.keys()) child.kill('SIGKILL')
  process.exit(130)
}
