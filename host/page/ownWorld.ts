// Runs in every document before the page's own code, and among it: takes what the preload script offers.
import { joinWorlds } from './joinWorlds'

export function start(secret: string): void {
  joinWorlds(secret, 'page', (name, offered) => {
    Object.defineProperty(window, name as string, { value: frozen(offered), enumerable: true })
  })
}

function frozen(value: unknown): unknown {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value
  for (const held of Object.values(value)) frozen(held)
  return Object.freeze(value)
}
