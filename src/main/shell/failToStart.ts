import { app, dialog } from 'electron'
import { describeError, log } from '../log'

const words = {
  title: 'Tallyfin could not start',
  text: (reason: unknown, logFile: string) => `${reason}\n\nYou can read more in ${logFile}.`,
}

/** Ends a program that could not be built. It would only keep every later start from running. */
export function failToStart(error: unknown, logFile: string): void {
  log(`Tallyfin could not start: ${describeError(error)}`)
  dialog.showErrorBox(words.title, words.text(error, logFile))
  app.exit(1)
}
