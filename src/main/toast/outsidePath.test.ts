/*
 * Checks that a file in the local data folder maps into the package's folder when the executable
 * runs from WindowsApps, and stays unchanged for an ordinary install or a file on another drive.
 */
import { expect, it } from 'vitest'
import { outsidePath } from './outsidePath'

const local = 'C:\\Users\\A B\\AppData\\Local'
const crest = `${local}\\Tallyfin\\Cache\\toast-crests\\1.png`
const store = 'C:\\Program Files\\WindowsApps\\Tallyfin_0.1.0.0_x64__8wekyb3d8bbwe\\app\\Tallyfin.exe'

it.each([
  [
    crest,
    store,
    `${local}\\Packages\\Tallyfin_8wekyb3d8bbwe\\LocalCache\\Local\\Tallyfin\\Cache\\toast-crests\\1.png`,
  ],
  [crest, `${local}\\Programs\\Tallyfin\\Tallyfin.exe`, crest],
  ['D:\\data\\1.png', store, 'D:\\data\\1.png'],
])('%s, written by %s, lies for others at %s', (file, executable, path) => {
  expect(outsidePath(file, executable, local)).toBe(path)
})
