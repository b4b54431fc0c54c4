import { DecodingError } from './DecodingError'

let noted: string[] | undefined

/** What was left out of a value because it can't be read, for whoever is about to replace the file that holds it. */
export const LostEntries = {
  /** The value of a reading, and what was lost in it. */
  during<T>(read: () => T): { value: T; lost: readonly string[] } {
    const lost: string[] = []
    noted = lost
    try {
      return { value: read(), lost }
    } finally {
      noted = undefined
    }
  },

  /** The entry, or nothing where it can't be read, which is noted under its name. */
  read<T>(name: string, read: () => T): T | undefined {
    try {
      return read()
    } catch (error) {
      if (!(error instanceof DecodingError)) throw error
      noted?.push(`${name}: ${error.message}`)
      return undefined
    }
  },
}
