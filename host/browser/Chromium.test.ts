/*
 * Starts a real headless Chromium, freezes its helper processes, kills the browser and checks that
 * helpers and temporary folder are gone.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { temporaryFolder } from '../../src/testing/temporaryFolder'
import { eventually } from '../testing/eventually'
import { Chromium } from './Chromium'

afterEach(() => {
  vi.unstubAllEnvs()
})

test('a browser that is killed leaves neither a process nor its temporary folder', async () => {
  const [profile, temporary] = [temporaryFolder(), temporaryFolder()]
  vi.stubEnv('TMPDIR', temporary)
  // A file that it makes there for a moment may stay when it is killed just then.
  const folders = () => readdirSync(temporary, { withFileTypes: true }).filter((entry) => entry.isDirectory())
  const browser = new Chromium(profile, profile, ['--headless=new', '--ozone-platform=headless'])
  const others = await eventually(async () => {
    const all = await browser.root.send<{ processInfo: { type: string; id: number }[] }>(
      'SystemInfo.getProcessInfo',
    )
    const found = all.processInfo.filter(({ type }) => type !== 'browser')
    // Waits until there are both helpers and a folder; otherwise the checks at the end would pass
    // with nothing to remove.
    expect([found, folders()]).not.toContainEqual([])
    return found
  })
  // They don't notice that the browser has gone.
  for (const { id } of others) process.kill(id, 'SIGSTOP')
  browser.kill()
  // Checked without waiting, as kill removes the folder before it returns.
  expect(folders()).toEqual([])
  await eventually(() => expect(others.filter(({ id }) => isRunning(id))).toEqual([]))
})

function isRunning(pid: number): boolean {
  try {
    // A process that has ended but that its parent hasn't collected still has this file, but
    // empty.
    return readFileSync(`/proc/${pid}/cmdline`, 'utf8') !== ''
  } catch {
    return false
  }
}
