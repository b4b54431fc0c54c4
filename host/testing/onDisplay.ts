import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll } from 'vitest'
import { startDisplay } from '../../scripts/display.mjs'
import { Screen } from '../../scripts/Screen.mjs'
import { app } from '../app'
import { start } from '../start'

/** Makes the app of a test file ready on a display and with a data folder of its own. */
export function onDisplay(): { screen: Screen; folder: string } {
  const world = {} as { screen: Screen; folder: string }
  let display: Awaited<ReturnType<typeof startDisplay>>
  beforeAll(async () => {
    display = await startDisplay()
    process.env.DISPLAY = display.address
    world.folder = mkdtempSync(join(tmpdir(), 'host-'))
    app.setName('Tallyfin')
    // Otherwise the app ends with its last window, and the test with it.
    app.on('window-all-closed', () => {})
    app.setPath('userData', world.folder)
    await start()
    world.screen = await Screen.connect(display.address)
  })
  afterAll(async () => {
    await app.onExit()
    world.screen.close()
    await display.stop()
    rmSync(world.folder, { recursive: true, force: true })
  })
  return world
}
