import type { Bridge } from '../../../shared/Bridge'
import type { RemoteApi } from '../../../shared/RemoteApi'
import { warn } from './warn'

/** The page's road to the main process, which exists only in the program's own windows. */
export function bridge(): Bridge | undefined {
  return (globalThis as { tallyfin?: Bridge }).tallyfin
}

/** The remote API: each function is one request to the main process, answered with its result. */
export const api = byName(area) as RemoteApi

const areas = new Map<string, unknown>()

export function area(name: string): unknown {
  if (!areas.has(name)) {
    areas.set(
      name,
      byName(
        (fn) =>
          (...args: unknown[]) =>
            call(`${name}.${fn}`, args),
      ),
    )
  }
  return areas.get(name)
}

/** Makes a call whose answer nobody waits for. */
export function send(call: Promise<unknown>): void {
  call.catch(warn)
}

async function call(path: string, args: unknown[]): Promise<unknown> {
  const road = bridge()
  if (!road) throw new Error("Tallyfin's bridge is not here.")
  return road.call(path, args)
}

function byName(member: (name: string) => unknown): object {
  return new Proxy({}, { get: (_, name) => (typeof name === 'string' ? member(name) : undefined) })
}
