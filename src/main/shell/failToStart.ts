import { app, dialog } from 'electron'
import { HeldFileError } from '../../core/store/heldFiles'
import { describeError, log } from '../log'

const words = {
  title: 'Tallyfin could not start',
  text: (reason: unknown, logFile: string) => `${reason}\n\nYou can read more in ${logFile}.`,
  held: (path: string) =>
    `${path} can't be used. Another program may be holding it, or you may not have permission.\n\nNothing in it was changed.`,
}

/** Ends a program that could not be built. It would only keep every later start from running. */
export async function failToStart(error: unknown, logFile: string): Promise<void> {
  log(`Tallyfin could not start: ${describeError(error)}`)
  // A box that comes earlier is only printed on Linux.
  await app.whenReady()
  const text = error instanceof HeldFileError ? words.held(error.path) : words.text(error, logFile)
  dialog.showErrorBox(words.title, text)
  app.exit(1)
}
