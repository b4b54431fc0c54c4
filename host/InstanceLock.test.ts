/*
 * Tries the lock on real folders, links and process ids. The second argument of `InstanceLock`
 * lets this one process play several: a spawned `sleep` or process 1 stands for another running
 * app. The third word of each command line tells the starts apart.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chmodSync, symlinkSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { app } from './app'
import { InstanceLock } from './InstanceLock'
import { eventually } from './testing/eventually'

const start = (word: string) => ({ argv: ['node', 'app', word], workingDirectory: '/' })

test('a later start hands its command line to the holder, until the holder has died', async () => {
  const folder = temporaryFolder()
  const process = spawn('sleep', ['60'])
  await once(process, 'spawn')
  const holder = new InstanceLock(folder, process.pid)
  expect(holder.acquire(start('first'))).toBe(true)
  expect(new InstanceLock(folder).acquire(start('early'))).toBe(false)
  const heard: string[] = []
  holder.onSecondStart(({ argv }) => heard.push(argv[2]!))
  // `early` was left before anyone listened, and `onSecondStart` reads the box at once; `late`
  // comes through the file watcher, so it has to be waited for.
  expect(heard).toEqual(['early'])
  expect(new InstanceLock(folder).acquire(start('late'))).toBe(false)
  await eventually(() => expect(heard).toEqual(['early', 'late']))

  process.kill('SIGKILL')
  await once(process, 'exit')
  const next = new InstanceLock(folder)
  expect(next.acquire(start('next'))).toBe(true)
  next.release()
})

test('a folder that can no longer be written to keeps no program from ending, and no start waiting', () => {
  const folder = temporaryFolder()
  const lock = new InstanceLock(folder)
  expect(lock.acquire(start('first'))).toBe(true)
  withoutWriting(folder, () => lock.release())
  // The release before this fails quietly and leaves the link. With writing allowed again, this
  // one removes it and makes room for the link below.
  lock.release()
  // Process 1 is running, so its name doesn't end in `ended` and the link counts as dead.
  // `acquire` then fails to move it aside, and must throw instead of trying for ever.
  symlinkSync('1-ended', join(folder, 'InstanceLock'))
  expect(() => withoutWriting(folder, () => lock.acquire(start('next')))).toThrow('EACCES')
})

/** Root may write everywhere, so somebody else does it. */
function withoutWriting(folder: string, run: () => void): void {
  const isRoot = process.getuid!() === 0
  chmodSync(folder, 0o555)
  if (isRoot) process.seteuid!('nobody')
  try {
    run()
  } finally {
    // Root comes back first, as `nobody` may not change the folder's mode.
    if (isRoot) process.seteuid!(0)
    chmodSync(folder, 0o755)
  }
}

test('the data folder must be there, and holds the lock', () => {
  const folder = temporaryFolder()
  expect(() => app.setPath('userData', join(folder, 'missing'))).toThrow('missing')
  app.setPath('userData', folder)
  expect(app.requestSingleInstanceLock()).toBe(true)
  expect(new InstanceLock(folder, 1).acquire(start('second'))).toBe(false)
  app.releaseSingleInstanceLock()
  const free = new InstanceLock(folder)
  expect(free.acquire(start('third'))).toBe(true)
  free.release()
})
