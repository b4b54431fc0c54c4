/*
 * Checks what ensureSystem tells a user who can't install anything unasked. computerWith points
 * PATH at a folder of tiny scripts, so program lookups and spawned commands meet only those, and
 * it returns the spy that holds the messages.
 */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder.ts'
import { ensureSystem } from './setup.mjs'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

/** A computer that has only these programs, each a line of shell, and what its ordinary user is told. */
function computerWith(programs) {
  const folder = temporaryFolder()
  // The failing sudo leads ensureSystem to print the commands instead of running them; a test's
  // own programs override these defaults.
  for (const [name, line] of Object.entries({ 'apt-get': 'true', sudo: 'false', ...programs })) {
    writeFileSync(join(folder, name), `#!/bin/sh\n${line}\n`, { mode: 0o755 })
  }
  vi.stubEnv('PATH', folder)
  vi.spyOn(process, 'getuid').mockReturnValue(1000)
  vi.spyOn(process, 'exit').mockImplementation((code) => {
    throw new Error(`exit ${code}`)
  })
  return vi.spyOn(console, 'error').mockReturnValue()
}

// The second column is the body of apt-cache, called as "show" and a name, so $2 is the package.
// With "false" even xvfb is unknown, which counts as lists not yet fetched.
test.each([
  ['has no package of Chromium', '[ "$2" != chromium ]', expect.stringContaining('needs Google Chrome')],
  ['has one', 'true', expect.stringMatching(/^ {2}sudo apt-get update .*&& .* chromium chromium-sandbox/)],
  ['has yet to fetch its lists', 'false', expect.stringContaining('sudo apt-get')],
])('whoever uses a system that %s is told what to install', (_what, knows, sentence) => {
  const said = computerWith({ 'apt-cache': knows })
  expect(() => ensureSystem()).toThrow('exit 1')
  expect(said.mock.lastCall).toEqual([sentence])
})

test('whoever lacks the libraries is told of all at once, unless the stand-in can take over', () => {
  const forRuntime = { needsLibraries: true, needsBrowser: false }
  const said = computerWith({ ldconfig: 'true' })
  expect(() => ensureSystem(forRuntime)).toThrow('exit 1')
  // The middle stays open because fonts are looked up outside PATH and may be missing or not.
  expect(said.mock.lastCall).toEqual([expect.stringMatching(/ libgtk-3-0 .* xvfb openbox$/)])
  said.mockClear()
  computerWith({ ldconfig: 'true', chromium: 'true' })
  ensureSystem(forRuntime)
  expect(said).not.toHaveBeenCalled()
})
