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
  ['has no package of Chromium', 1, expect.stringContaining('needs Google Chrome')],
  ['has one', 0, expect.stringMatching(/^ {2}sudo apt-get .* chromium chromium-sandbox/)],
])('whoever uses a system that %s is told what to install', (_what, status, sentence) => {
  const folder = temporaryFolder()
  const programs = { 'apt-get': 0, 'apt-cache': status, sudo: 1 }
  for (const [name, code] of Object.entries(programs)) {
    writeFileSync(join(folder, name), `#!/bin/sh\nexit ${code}`, { mode: 0o755 })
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
