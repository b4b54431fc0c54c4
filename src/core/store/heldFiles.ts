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
      const code = codeOf(error)
      // Windows says `EPERM` of a file that is just being deleted, but also of one that the person may not read.
      if (code !== 'EBUSY' && code !== 'EPERM') throw error
      if (waited >= patience) throw code === 'EBUSY' ? new HeldFileError(path, error) : error
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, pause)
    }
  }
}

/** There is no such file, nor a folder for it. */
export function isMissing(error: unknown): boolean {
  return ['ENOENT', 'ENOTDIR'].includes(codeOf(error))
}

function codeOf(error: unknown): string {
  return error instanceof Error && 'code' in error ? String(error.code) : ''
}
