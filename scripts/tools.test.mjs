/*
 * Asks for the npm script with a made-up platform, Node.js path and npm_execpath, and checks which
 * candidate is taken without touching the disk.
 */
import { expect, test } from 'vitest'
import { npmScript } from './tools.mjs'

const windows = { platform: 'win32', execPath: 'C:\\Program Files\\nodejs\\node.exe' }
const besideNode = 'C:\\Program Files\\nodejs\\node_modules\\npm\\bin\\npm-cli.js'
const linux = { platform: 'linux', execPath: '/usr/bin/node' }

test.each([
  [windows, 'C:\\own\\npm-cli.js', 'C:\\own\\npm-cli.js'],
  [windows, 'C:\\yarn\\yarn.js', besideNode],
  [windows, undefined, besideNode],
  [linux, undefined, '/usr/lib/node_modules/npm/bin/npm-cli.js'],
])('%o, started by %s, finds %s', (process, npm_execpath, script) => {
  // Just the expected path exists, so a missing candidate gives undefined.
  const found = npmScript({ ...process, env: { npm_execpath } }, (path) => path === script)
  expect(found).toBe(script)
})
