import { EventEmitter } from 'node:events'
import { existsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { displaySwitch } from './displaySwitch'

const app = vi.hoisted(() => ({ current: undefined as never as EventEmitter }))
vi.mock('electron', () => ({
  app: {
    isPackaged: true,
    once: (name: string, listener: () => void) => app.current.once(name, listener),
    releaseSingleInstanceLock() {},
    quit() {},
  },
}))

it('starts the AppImage that an update has put in the place of the running one', async () => {
  app.current = new EventEmitter()
  const folder = temporaryFolder()
  let appImage = join(folder, 'Tallyfin-1.0.0.AppImage')
  displaySwitch(folder, () => appImage, console.log).relaunch()

  appImage = join(folder, 'Tallyfin-1.1.0.AppImage')
  writeFileSync(appImage, '#!/bin/sh\ntouch "$0.started"', { mode: 0o755 })
  app.current.emit('quit')
  await expect.poll(() => existsSync(`${appImage}.started`)).toBe(true)
})
