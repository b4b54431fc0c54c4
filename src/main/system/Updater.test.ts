/*
 * Drives Updater through a fake client, from the decision whether updates are on to the flag that
 * decides about installing at quit. The client is an event emitter, so a test can fail a check,
 * report a download or move the AppImage by emitting what the updater listens for. Log lines are
 * collected in arrays and show which failures are told and how often. Each updater is started,
 * which attaches the listeners, before its events are emitted, and stop() comes last because it is
 * final.
 */
import { EventEmitter } from 'node:events'
import { mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, onTestFinished, test, vi } from 'vitest'
import { settled } from '../../testing/HandClock'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { type UpdateClient, Updater } from './Updater'

beforeEach(() => {
  // Only the interval is faked. Promises and the other timers run for real, so awaiting still
  // works while six hours pass at once.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
})

afterEach(() => {
  vi.useRealTimers()
})

class FakeClient extends EventEmitter implements UpdateClient {
  autoDownload = false
  autoInstallOnAppQuit = false
  readonly setFeedURL = vi.fn()
  readonly checkForUpdates = vi.fn<UpdateClient['checkForUpdates']>(async () => null)
}

/**
 * The spaces are there on purpose: the constructor trims them, and without that the https check
 * would fail on the leading one.
 */
const feedURL = ' https://updates.example/tallyfin '
const appImage = { feedURL, isPackaged: true, flavour: 'appimage' } as const

// The order of the checks in offReason shows here: an unpackaged deb build is told that it isn't
// packaged, as that is asked before the flavour.
test.each([
  [{ ...appImage }, 'on, from https://updates.example/tallyfin'],
  [{ ...appImage, flavour: 'store' }, 'off, because the Microsoft Store updates this package'],
  [{ ...appImage, flavour: 'deb' }, 'off, because the deb package does not update itself'],
  [{ ...appImage, isPackaged: false, flavour: 'deb' }, 'off, because the app is not packaged'],
  [{ ...appImage, flavour: 'installer' }, 'off, because the build is not code-signed'],
  [{ ...appImage, flavour: 'installer', signed: true }, 'on, from https://updates.example/tallyfin'],
  [{ ...appImage, feedURL: 'http://a.example' }, 'off, because no https update feed was set at build time'],
] as const)('%o: %s', (options, status) => {
  expect(new Updater(options).statusLine()).toBe(`Updates: ${status}`)
})

it('looks for a newer version at the start and every six hours, whatever fails', async () => {
  const client = new FakeClient()
  const lines: string[] = []
  const moved = vi.fn()
  const loadClient = vi.fn(async () => client)
  const updater = new Updater({
    ...appImage,
    log: (line) => lines.push(line),
    onAppImageMoved: moved,
    loadClient,
  })
  // One error object arrives twice, by the event and by the rejection. The updater compares it by
  // identity with the last failure, so a single line is logged.
  client.checkForUpdates.mockImplementationOnce(async () => {
    const error = new Error('offline')
    client.emit('error', error)
    throw error
  })
  await updater.start()
  // A second start returns at once because hasStarted is set, so the client is loaded once and
  // there is one interval.
  await updater.start()
  await settled()
  expect(loadClient).toHaveBeenCalledOnce()
  expect(client.setFeedURL).toHaveBeenCalledWith({
    provider: 'generic',
    url: 'https://updates.example/tallyfin',
  })
  expect([client.autoDownload, client.autoInstallOnAppQuit]).toEqual([true, true])
  expect(lines).toEqual(['Update check failed: Error: offline'])

  // The check itself succeeds here and the download fails later, which is noticed only because
  // check() awaits downloadPromise as well.
  client.checkForUpdates.mockResolvedValueOnce({ downloadPromise: Promise.reject(new Error('disk full')) })
  vi.advanceTimersByTime(6 * 3_600_000)
  await settled()
  expect(lines[1]).toBe('Update check failed: Error: disk full')
  client.emit('appimage-filename-updated', '/Tallyfin-2.AppImage')
  expect(moved).toHaveBeenCalledWith('/Tallyfin-2.AppImage')
  // A listener that throws must not throw out of the client's emit, so the updater catches it and
  // logs a line.
  moved.mockImplementation(() => {
    throw new Error('read-only')
  })
  client.emit('appimage-filename-updated', '/Tallyfin-3.AppImage')
  expect(lines[2]).toBe("Rewriting Tallyfin's files for the moved AppImage failed: Error: read-only")
  updater.stop()
  // Four more intervals would fit in this day. The count stays at two: the check at the start and
  // the one after six hours.
  vi.advanceTimersByTime(24 * 3_600_000)
  expect(client.checkForUpdates).toHaveBeenCalledTimes(2)
})

it('replaces an AppImage at quit only where the newer one has room', async () => {
  const disk = temporaryFolder()
  // A file system in memory, so its device number differs from that of the temporary folder. This
  // path makes the test depend on Linux.
  const otherDisk = mkdtempSync('/dev/shm/tallyfin-')
  onTestFinished(() => rmSync(otherDisk, { recursive: true }))
  const downloadedFile = join(disk, 'Tallyfin-2.AppImage')
  writeFileSync(downloadedFile, 'newer')
  const lines: string[] = []
  // start() turns autoInstallOnAppQuit on and stop() replaces it with the answer about room, so
  // the value returned is the one that holds at quit.
  const installsTo = async (folder: string, event?: object) => {
    const client = new FakeClient()
    const options = {
      ...appImage,
      appImage: join(folder, 'Tallyfin-1.AppImage'),
      loadClient: async () => client,
    }
    const updater = new Updater({ ...options, log: (line) => lines.push(line) })
    await updater.start()
    if (event) client.emit('update-downloaded', event)
    updater.stop()
    return client.autoInstallOnAppQuit
  }
  expect(await installsTo(otherDisk, { downloadedFile })).toBe(true)
  // It takes no room itself.
  truncateSync(downloadedFile, 2 ** 42)
  // The file now claims 2 ** 42 bytes, or 4 TiB, yet the answer is yes: the device is the same,
  // and that is decided before sizes are compared.
  expect(await installsTo(disk, { downloadedFile })).toBe(true)
  expect(lines).toEqual([])
  // Across devices the free blocks must exceed the size plus one percent, which 4 TiB rules out
  // here.
  expect(await installsTo(otherDisk, { downloadedFile })).toBe(false)
  expect(lines).toEqual([`The update was not installed: there is no room for it in ${otherDisk}`])
  // One that is there only after this was asked.
  expect(await installsTo(disk)).toBe(false)
})

it('sets nothing up once it is stopped, and says when it can not start', async () => {
  const client = new FakeClient()
  const stopped = new Updater({ ...appImage, loadClient: async () => client })
  // start() runs up to its await of loadClient and pauses there. stop() then sets the flag that
  // start() looks at again before it prepares the client.
  const starting = stopped.start()
  stopped.stop()
  await starting
  expect(client.setFeedURL).not.toHaveBeenCalled()

  const lines: string[] = []
  const loadClient = () => Promise.reject(new Error('missing'))
  await new Updater({ ...appImage, log: (line) => lines.push(line), loadClient }).start()
  expect(lines).toEqual(['The updater did not start: Error: missing'])
})
