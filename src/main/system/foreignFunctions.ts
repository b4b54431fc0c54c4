import { createRequire } from 'node:module'

/** The package through which native functions are called. */
export type ForeignFunctions = typeof import('koffi').default

export function loadForeignFunctions(): ForeignFunctions {
  return createRequire(import.meta.url)('koffi')
}
