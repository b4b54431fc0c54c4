/*
 * Checks that `withTestHooks` swaps the seams and sets the global `tallyfinTest` in a test run,
 * and changes nothing otherwise. What is set through the global has to come out of the returned
 * seams.
 */
import { app } from 'electron'
import { afterEach, expect, it, vi } from 'vitest'
import { testSeams } from '../../testing/testSeams'
import { withTestHooks } from './testHooks'

const readers = { trayMenu: () => [], barMenu: () => [], sceneFacts: () => undefined }
const window = { x: 0, y: 0, width: 1920, height: 1080 }

// The global outlives a test, and the last test expects it to be undefined.
afterEach(() => {
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
  globalThis.tallyfinTest = undefined
})

it('lets a test say what rings and what is full screen', () => {
  vi.stubEnv('TALLYFIN_TEST_HOOKS', '1')
  const seams = testSeams()
  const { alarmSound, fullScreenProbe, scoreBarQuickAccess } = withTestHooks(seams, readers)
  const hooks = globalThis.tallyfinTest!
  alarmSound?.startLoop('horn', 60)
  expect([hooks.alarmSound.isLooping, hooks.alarmSound.loops]).toEqual([
    true,
    [{ name: 'horn', capSeconds: 60 }],
  ])
  // The sound of the given seams never rang, as the recorder took its place.
  alarmSound?.stop()
  expect([hooks.alarmSound.isLooping, seams.desk.sound.isLooping]).toEqual([false, false])

  seams.fullScreenProbe.window = window
  // Undefined means that nothing is full screen, and only "real" gives the question back to the
  // probe. The hook still reads the probe itself.
  hooks.setFullScreenWindow(undefined)
  expect([fullScreenProbe?.fullScreenWindow(), hooks.fullScreenWindow()]).toEqual([undefined, window])
  hooks.setFullScreenWindow('real')
  expect(fullScreenProbe?.fullScreenWindow()).toEqual(window)

  expect(scoreBarQuickAccess?.spellGraceSeconds?.()).toBe(120)
  hooks.setSpellGrace(1)
  expect(scoreBarQuickAccess?.spellGraceSeconds?.()).toBe(1)
})

// Each row breaks one of the two conditions.
it.each([
  ['0', false],
  ['1', true],
])('leaves every other run alone: the variable "%s", packaged %s', (variable, isPackaged) => {
  vi.stubEnv('TALLYFIN_TEST_HOOKS', variable)
  vi.spyOn(app, 'isPackaged', 'get').mockReturnValue(isPackaged)
  const seams = testSeams()
  // `toBe` demands the same object, not an equal copy.
  expect(withTestHooks(seams, readers)).toBe(seams)
  expect(globalThis.tallyfinTest).toBeUndefined()
})
