/*
 * Takes a packaged program's relaunch as far as a real start: a shell script stands for the new
 * AppImage and writes down the library path it was given. Electron is a small mock, whose quit
 * event the test sends itself.
 */
import { EventEmitter } from 'node:events'
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, it, vi } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { displaySwitch } from './displaySwitch'

/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory needs this object.
 */
const app = vi.hoisted(() => ({ current: undefined as never as EventEmitter }))
vi.mock('electron', () => ({
  app: {
    isPackaged: true,
    once: (name: string, listener: () => void) => app.current.once(name, listener),
    releaseSingleInstanceLock() {},
    quit() {},
  },
}))

afterEach(() => {
  vi.unstubAllEnvs()
})

it('starts the AppImage that an update has put in the place of the running one, outside of that', async () => {
  vi.stubEnv('APPDIR', '/tmp/.mount_a')
  vi.stubEnv('LD_LIBRARY_PATH', '/tmp/.mount_a/usr/lib:/opt/lib')
  app.current = new EventEmitter()
  const folder = temporaryFolder()
  let appImage = join(folder, 'Tallyfin-1.0.0.AppImage')
  displaySwitch(folder, () => appImage, console.log).relaunch()

  // The name changes between the relaunch and the quit: a name read too early would point to a
  // file that was never written.
  appImage = join(folder, 'Tallyfin-1.1.0.AppImage')
  writeFileSync(appImage, '#!/bin/sh\necho "$LD_LIBRARY_PATH" >"$0.started"', { mode: 0o755 })
  app.current.emit('quit')
  // The script is a process of its own, so its file may take a while. The entry under APPDIR is
  // gone, and `/opt/lib` has stayed.
  await expect.poll(() => readFileSync(`${appImage}.started`, 'utf8')).toBe('/opt/lib\n')
})
