/*
 * Plays lost pages to watchProcesses through a fake electron, whose app and page are bare event
 * emitters. What happens to the page and its window lands in one list, in order. The losses share
 * one page and one clock, so each result depends on those before it.
 */
import { EventEmitter } from 'node:events'
import { app, BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { watchProcesses } from './processes'

vi.mock('electron', () => ({ app: new EventEmitter(), BrowserWindow: { getAllWindows: vi.fn() } }))

test('a lost page is loaded again once a minute; else its window goes, so that the next one works', async () => {
  // Only Date is faked, so the setImmediate that lose waits for still runs.
  vi.useFakeTimers({ toFake: ['Date'] })
  let isExiting = false
  watchProcesses(
    () => isExiting,
    () => {},
  )
  const done: string[] = []
  const page = Object.assign(new EventEmitter(), {
    isDestroyed: () => false,
    reload: () => done.push('reload'),
  })
  const window = {
    webContents: page,
    isDestroyed: () => false,
    hide: () => done.push('hide'),
    destroy: () => done.push('destroy'),
  }
  vi.mocked(BrowserWindow.getAllWindows).mockReturnValue([window] as never)
  app.emit('web-contents-created', {}, page)
  const lose = async (reason: string) => {
    page.emit('render-process-gone', {}, { reason, exitCode: 1 })
    await new Promise(setImmediate)
    // Empties the list as it returns it, so each loss shows only its own steps.
    return done.splice(0)
  }
  expect(await lose('crashed')).toEqual(['reload'])
  expect(await lose('crashed')).toEqual(['hide', 'destroy'])
  vi.advanceTimersByTime(60_000)
  expect(await lose('oom')).toEqual(['reload'])
  vi.advanceTimersByTime(60_000)
  // A minute has passed again, yet a killed page isn't reloaded: the reason counts as well as the
  // time.
  expect(await lose('killed')).toEqual(['hide', 'destroy'])
  isExiting = true
  expect(await lose('crashed')).toEqual([])
  vi.useRealTimers()
})
