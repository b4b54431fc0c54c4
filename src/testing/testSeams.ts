import { type SeamOverrides, seamsOver } from './seamsOver'
import { temporaryFolder } from './temporaryFolder'

/** Every seam of the environment, with the files in a folder of the test's own. */
export const testSeams = (overrides?: SeamOverrides) => seamsOver(temporaryFolder(), overrides)
