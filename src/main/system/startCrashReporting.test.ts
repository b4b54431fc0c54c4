/*
 * Checks which way startCrashReporting takes: the client, or dumps that stay on the computer. The
 * start helper passes a fake client and gathers the returned path, the logged lines and the
 * options that init received, while Electron's own reporter is replaced by a mock.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { startCrashReporting } from './startCrashReporting'

/**
 * vi.mock is moved above the imports, so the object its factory uses has to be hoisted as well.
 */
const crashReporter = vi.hoisted(() => ({ start: vi.fn() }))
vi.mock('electron', () => ({ crashReporter }))

beforeEach(() => {
  crashReporter.start.mockReset()
})

const address = 'https://key@reports.example.com/42'
const off = 'Automatic crash reports: off (crash dumps stay on this PC)'

function start(overrides: Partial<Parameters<typeof startCrashReporting>[0]> = {}, init = vi.fn()) {
  const lines: string[] = []
  const path = startCrashReporting(
    {
      address,
      isPackaged: true,
      version: '1.0.1',
      environment: {},
      log: (line) => lines.push(line),
      ...overrides,
    },
    () => ({ init }),
  )
  return { path, lines, options: init.mock.lastCall?.[0] }
}

it('starts the client for the address of a packaged build', () => {
  const { path, lines, options } = start()
  expect([path, lines]).toEqual(['client', ['Automatic crash reports: on']])
  expect(options).toMatchObject({
    dsn: address,
    release: 'com.tallyfin.windows@1.0.1',
    environment: 'production',
  })
  // The user is dropped, and the home folder is shortened even for an account other than the one
  // running the test.
  expect(options.beforeSend({ user: {}, message: 'C:\\Users\\someone\\x' })).toEqual({ message: '~\\x' })
  expect(crashReporter.start).not.toHaveBeenCalled()
})

it('keeps the dumps on the computer where no service is named, or where the client fails', () => {
  const unpackaged = start({ isPackaged: false })
  expect([unpackaged.path, unpackaged.lines]).toEqual(['dumps only', [off]])
  expect(crashReporter.start).toHaveBeenCalledWith(expect.objectContaining({ uploadToServer: false }))

  const environment = { TALLYFIN_TEST_CRASH_REPORT_ADDRESS: 'http://key@localhost:9000/1' }
  expect(start({ isPackaged: false, environment }).path).toBe('client')

  const failing = vi.fn(() => {
    throw new Error('no runtime')
  })
  expect(start({}, failing).lines).toEqual([
    'Automatic crash reports could not start: Error: no runtime',
    off,
  ])
  crashReporter.start.mockImplementation(() => {
    throw new Error('no folder')
  })
  // The "off" line is logged only after a successful start, so the failure stands alone.
  expect(start({ address: '' }).lines).toEqual(['The crash reporter could not start: Error: no folder'])
})
