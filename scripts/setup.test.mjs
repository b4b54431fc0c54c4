import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder.ts'
import { ensureSystem } from './setup.mjs'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

test.each([
  ['has no package of Chromium', '[ "$2" != chromium ]', expect.stringContaining('needs Google Chrome')],
  ['has one', 'true', expect.stringMatching(/^ {2}sudo apt-get .* chromium chromium-sandbox/)],
  ['has yet to fetch its lists', 'false', expect.stringContaining('sudo apt-get')],
])('whoever uses a system that %s is told what to install', (_what, knows, sentence) => {
  const folder = temporaryFolder()
  const programs = { 'apt-get': 'true', 'apt-cache': knows, sudo: 'false' }
  for (const [name, line] of Object.entries(programs)) {
    writeFileSync(join(folder, name), `#!/bin/sh\n${line}\n`, { mode: 0o755 })
  }
  vi.stubEnv('PATH', folder)
  vi.spyOn(process, 'getuid').mockReturnValue(1000)
  vi.spyOn(process, 'exit').mockImplementation((code) => {
    throw new Error(`exit ${code}`)
  })
  const said = vi.spyOn(console, 'error').mockReturnValue()
  expect(() => ensureSystem()).toThrow('exit 1')
  expect(said.mock.lastCall).toEqual([sentence])
})
