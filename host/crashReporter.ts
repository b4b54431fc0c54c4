/*
 * Answers the calls of a crash reporter without reporting: `start` records its options, the
 * setters drop what they get, and the getters give fixed answers.
 */
import { record } from './records'

/** Sends nothing anywhere. */
export const crashReporter = {
  start: (options: object): void => record('crashReporter.start', options),
  getUploadToServer: (): boolean => false,
  setUploadToServer: (_on: boolean): void => {},
  addExtraParameter: (_key: string, _value: string): void => {},
  removeExtraParameter: (_key: string): void => {},
  getParameters: (): Record<string, string> => ({}),
}
