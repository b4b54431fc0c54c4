/*
 * Closes the main window twice, with a fake Electron and a test program, and looks at what the
 * person was told each time.
 */
import { expect, it, vi } from 'vitest'
import { systemInfo } from '../../testing/systemInfo'
import { TestProgram } from '../../testing/TestProgram'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { testSeams } from '../../testing/testSeams'
import { WindowStateStore } from '../windows/WindowStateStore'
import { makeMainWindow } from './makeMainWindow'

vi.mock('electron', async () => (await import('../../testing/FakeWindow')).fakeElectron)

it('says at the first close alone that the program goes on', () => {
  const program = new TestProgram(testSeams())
  const appWindow = makeMainWindow({
    windowState: new WindowStateStore(temporaryFolder(), console.log),
    system: { info: systemInfo },
    taskbar: { setTitle() {} },
    icon: 'app.png',
    isExiting: () => false,
    isWindowOpen: () => false,
    environment: () => program.environment,
    refreshTray() {},
  })
  // Each round creates a window, closes it and takes what has been told since the round before.
  const told = () => {
    appWindow.create(false).close()
    return program.takeTold()
  }
  // One notice, then none: both rounds share the window state store, which keeps the mark that the
  // first has left.
  expect([told(), told()]).toEqual([[expect.stringMatching(/^Tallyfin is still running/)], []])
})
