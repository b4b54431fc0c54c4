/*
 * Builds the program's sounds into a temporary folder and plays each through a SoundPlayer whose
 * page is a window made by the test. The page starts empty and gets the player script by
 * evaluation, so files, player and page code are tried together.
 */
import { execFileSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { BrowserWindow } from 'electron'
import { expect, it } from 'vitest'
import { eventually } from '../../../host/testing/eventually'
import { onDisplay } from '../../../host/testing/onDisplay'
import page from '../../renderer/src/audio/installSoundPlayer.ts?script'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { SoundPlayer } from './SoundPlayer'

onDisplay()

it('plays every sound that is installed with the program, in a browser', async () => {
  const resources = temporaryFolder()
  execFileSync(process.execPath, ['scripts/resources.mjs', resources])
  const folder = join(resources, 'sounds')
  const log: string[] = []
  const window = new BrowserWindow({
    show: false,
    webPreferences: { autoplayPolicy: 'no-user-gesture-required' },
  })
  const run = (code: string) => window.webContents.executeJavaScript(code, true)
  const player = new SoundPlayer(
    folder,
    (line) => log.push(line),
    () => ({
      loaded: window.loadURL('data:text/html,').then(() => run(`${page}.installSoundPlayer()`)),
      run,
      close: () => window.destroy(),
    }),
  )
  const files = readdirSync(folder)
  // With an empty folder both loops below would pass without playing anything.
  expect(files.length).toBeGreaterThan(12)
  for (const file of files) player.play(file)
  for (const file of files) {
    // The page loads asynchronously, so each file is asked for repeatedly until the page answers
    // true.
    await eventually(async () =>
      expect(await run(`tallyfinAudio.play('${file}', null, false, 0)`)).toBe(true),
    )
  }
  expect(log).toEqual([])
  player.dispose()
})
