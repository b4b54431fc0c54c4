/*
 * Checks how the data, cache and XDG folders follow from the command line, the platform and the
 * environment. The tables call the pure functions with plain values. The last test runs
 * configurePaths with a fake app, where the order of its steps counts.
 */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { describe, expect, it, test } from 'vitest'
import { temporaryFolder } from '../testing/temporaryFolder'
import { cacheFolderFor, configurePaths, dataFolderOverride, userDataDirArgument, xdgFolder } from './paths'

// Both spellings count, and the first one wins. After a space, a value that begins with "--" is
// taken for the next switch, so it names no folder.
test.each([
  [['--user-data-dir=/d'], '/d'],
  [['--user-data-dir= /d '], '/d'],
  [['--user-data-dir='], undefined],
  [['--user-data-dir', '/d'], '/d'],
  [['--user-data-dir', '--hidden'], undefined],
  [['--user-data-dir'], undefined],
  [['--user-data-dir=/first', '--user-data-dir=/second'], '/first'],
  [['--hidden'], undefined],
])('%j names the data folder %s', (args, folder) => {
  expect(userDataDirArgument(args)).toBe(folder)
})

test.each([
  [['--user-data-dir=own'], true, '/work/own'],
  [['--user-data-dir=/own'], false, '/own'],
  [[], true, undefined],
  [[], false, '/config/Tallyfin Windows (development)'],
])('%j, packaged %s, keeps its data in %s', (args, isPackaged, folder) => {
  // Paths are joined by the rules of the running platform, so these expected values hold where
  // that isn't win32.
  expect(dataFolderOverride(args, isPackaged, '/config', '/work')).toBe(folder)
})

// The platform is an argument here, so the win32 rows hold on any system. An empty local folder
// counts as none, and a given data folder keeps the cache inside it.
test.each([
  ['win32', 'C:\\Local', false, 'C:\\Local\\Tallyfin\\Cache'],
  ['win32', '', false, 'D\\Artwork cache'],
  ['win32', 'C:\\Local', true, 'D\\Artwork cache'],
  ['linux', undefined, false, '/home/ann/.cache/Tallyfin'],
  ['linux', undefined, true, 'D/Artwork cache'],
])('the cache on %s, local folder %s, data given %s, is %s', (platform, local, given, folder) => {
  expect(cacheFolderFor(platform, local, 'D', given, {}, '/home/ann')).toBe(folder)
})

// '///' loses all its slashes and would be empty, so it becomes '/' again.
test.each([
  ['/var/cache//', '/var/cache'],
  ['///', '/'],
  ['relative', '/home/ann/.cache'],
  [undefined, '/home/ann/.cache'],
])('XDG_CACHE_HOME %s means %s', (value, folder) => {
  expect(xdgFolder('XDG_CACHE_HOME', { XDG_CACHE_HOME: value }, '/home/ann')).toBe(folder)
})

describe('the folders of a development run', () => {
  it('has its data folder made before the platform is told of it', () => {
    const appData = join(temporaryFolder(), 'not', 'there')
    const folders: Record<string, string> = { appData }
    const app = {
      isPackaged: false,
      getAppPath: () => '/app',
      getPath: (name: string) => folders[name]!,
      setPath(name: string, folder: string) {
        // Throws unless the folder was made first, which needs a recursive mkdir, as 'not' and
        // 'there' are both missing.
        if (!existsSync(folder)) throw new Error('Failed to set path')
        folders[name] = folder
      },
    }
    const paths = configurePaths(app, {})
    expect(paths.data).toBe(join(appData, 'Tallyfin Windows (development)'))
    // The development folder counts as a given one, so the cache goes inside it and not to the
    // platform's cache folder.
    expect(paths.cache).toBe(join(paths.data, 'Artwork cache'))
    expect(paths.resource('icons', 'app.png')).toBe('/app/resources/icons/app.png')
  })
})
