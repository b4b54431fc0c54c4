import { parseArgs } from 'node:util'
import { isMainThread, parentPort } from 'node:worker_threads'
import { FetchAPIClient } from '../src/core/networking/FetchAPIClient'
import { LocalService } from './LocalService'

const usage = 'Usage: npm run service -- [--port 8787] [--seed WORD] [--speed 1]'

const { port, speed, seed } = readOptions()
const address = `http://127.0.0.1:${port}`

if (isMainThread) {
  await start(port).catch(async (failure: NodeJS.ErrnoException) => {
    // Windows sets ports aside for its virtual machines, and refuses them.
    if (!['EADDRINUSE', 'EACCES'].includes(failure.code ?? '')) throw failure
    if (await isRunning()) return
    console.error(`Port ${port} can't be had: name another with --port.`)
    process.exit(1)
  })
} else {
  // `npm start` runs us beside the app, which has to know the address. Ours ends with that app, so no other one
  // may come to rely on it.
  parentPort?.postMessage((await isRunning()) ? address : await start(0))
}

async function start(port: number): Promise<string> {
  const { url } = await LocalService.start({ port, speed, ...(seed !== undefined && { seed }) })
  console.log(`The local service answers at ${url}`)
  return url
}

/** Whether a service that was started by itself has the port. */
async function isRunning(): Promise<boolean> {
  const isOurs = await isLocalService(address)
  if (isOurs) console.log(`A local service answers at ${address} already`)
  return isOurs
}

function readOptions() {
  try {
    const { values } = parseArgs({
      options: {
        port: { type: 'string', default: '8787' },
        seed: { type: 'string' },
        speed: { type: 'string', default: '1' },
      },
    })
    const [port, speed] = [Number(values.port), Number(values.speed)]
    if (Number.isInteger(port) && port >= 0 && port < 65_536 && speed > 0) return { ...values, port, speed }
  } catch {
    // An option that there isn't.
  }
  console.error(usage)
  process.exit(1)
}

async function isLocalService(url: string): Promise<boolean> {
  try {
    await new FetchAPIClient(url, (path, init) =>
      fetch(path, { ...init, signal: AbortSignal.timeout(2000) }),
    ).health()
    return true
  } catch {
    return false
  }
}
