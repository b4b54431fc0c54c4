import { SECOND } from '../time/iso'

/** In milliseconds. A virus scanner lets go of a file within a second. */
const patience = 2 * SECOND
const pause = 100

/** A file that others hold, or a folder that the person may not use. Nothing says that it is broken. */
export class HeldFileError extends Error {
  constructor(
    readonly path: string,
    cause: unknown,
  ) {
    super(`${path} can't be used now: ${codeOf(cause)}`, { cause })
  }
}

/** What `read` gives, once nobody holds the file any longer. Everything waits meanwhile: this is for the start. */
export function patiently<T>(path: string, read: () => T): T {
  for (let waited = 0; ; waited += pause) {
    try {
      return read()
    } catch (error) {
      if (!isHeld(error)) throw error
      if (waited >= patience) throw new HeldFileError(path, error)
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, pause)
    }
  }
}

/** There is no such file, nor a folder for it. */
export function isMissing(error: unknown): boolean {
  return ['ENOENT', 'ENOTDIR'].includes(codeOf(error))
}

/** As Windows says it. On Linux `EACCES` stands for a file that the person may not read: no waiting helps. */
function isHeld(error: unknown): boolean {
  return ['EBUSY', 'EPERM'].includes(codeOf(error))
}

function codeOf(error: unknown): string {
  return error instanceof Error && 'code' in error ? String(error.code) : ''
}
