/*
 * Writes real files in temporary folders, with a fixed clock and tiny limits so that a line or two
 * is enough to start a new file. Only renameSync is wrapped, so that one test can make it fail.
 */
import * as fs from 'node:fs'
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
import { temporaryFolder } from '../testing/temporaryFolder'
import { LogFile } from './LogFile'

vi.mock('node:fs', async (actual) => {
  const real = await actual<typeof fs>()
  return { ...real, renameSync: vi.fn(real.renameSync) }
})

/**
 * Months count from 0, so 9 is October.
 */
const clock = () => Date.UTC(2026, 9, 15, 12, 30, 45, 987)

it('writes a stamped line and starts a new file once the limit is passed', () => {
  const folder = join(temporaryFolder(), 'data', 'logs')
  // The first line has 32 bytes, as "ö" takes two, and the second 49. Together they pass 60, so
  // the file is moved after the second write and "third" begins a new one.
  const log = new LogFile(folder, clock, 60)
  log.write('först')
  expect(readFileSync(log.path, 'utf8')).toBe('2026-10-15T12:30:45.987Z först\n')
  log.write('second, and long enough')
  log.write('third')
  expect(readFileSync(log.path, 'utf8')).toBe('2026-10-15T12:30:45.987Z third\n')
  expect(readFileSync(log.rotatedPath, 'utf8').split('\n')).toHaveLength(3)
})

it('counts what an earlier run has written', () => {
  const folder = temporaryFolder()
  writeFileSync(join(folder, 'tallyfin.log'), 'x'.repeat(100))
  writeFileSync(join(folder, 'tallyfin.1.log'), 'oldest')
  const log = new LogFile(folder, clock, 100)
  log.write('first of this run')
  expect(readFileSync(log.rotatedPath, 'utf8')).toMatch(/^x{100}.*first of this run\n$/)
})

it('keeps the older log, and goes on in the newer, for as long as that is held', () => {
  const folder = temporaryFolder()
  writeFileSync(join(folder, 'tallyfin.1.log'), 'older')
  // The time stamp alone is longer than 10 bytes, so each write tries to move the file.
  const log = new LogFile(folder, clock, 10)
  vi.mocked(fs.renameSync).mockImplementation(() => {
    throw new Error('EBUSY')
  })
  log.write('first')
  expect(readFileSync(log.rotatedPath, 'utf8')).toBe('older')
  // From here renameSync really moves the file again, and both lines go with it.
  vi.mocked(fs.renameSync).mockReset()
  log.write('second')
  expect(readFileSync(log.rotatedPath, 'utf8')).toMatch(/first\n.*second\n$/)
})

it('never fails its caller', () => {
  // A file stands where a folder is needed, so creating the log folder fails inside write.
  const file = join(temporaryFolder(), 'file')
  writeFileSync(file, '')
  expect(() => new LogFile(join(file, 'logs'), clock).write('lost')).not.toThrow()
})
