// Everything that must hold: format and lint, types, unit tests. Ends with "N passed, N failed".
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { ensurePackages, root } from './setup.mjs'

ensurePackages()

const reports = join(root, 'out/reports')
let passed = 0
let failed = 0

check('format and lint', ['biome', 'ci', '.'])
check('types of the core and the main process', ['tsc', '-p', 'tsconfig.node.json'])
check('types of the pages', ['tsc', '-p', 'tsconfig.web.json'])
suite('unit', ['vitest', 'run'])

console.log(`${passed} passed, ${failed} failed`)
process.exitCode = failed > 0 ? 1 : 0

/** One command that either holds or doesn't. */
function check(name, command) {
  if (bin(name, command)) passed += 1
  else failed += 1
}

/** A run of the test runner, counted test by test. */
function suite(name, command) {
  const report = join(reports, `${name}.json`)
  rmSync(report, { force: true })
  mkdirSync(reports, { recursive: true })
  const ok = bin(`${name} tests`, [
    ...command,
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${report}`,
  ])
  let counts = { numPassedTests: 0, numFailedTests: 0 }
  try {
    counts = JSON.parse(readFileSync(report, 'utf8'))
  } catch {
    console.error(`The ${name} tests left no report.`)
  }
  passed += counts.numPassedTests
  // A suite that fails without a failing test (a file that can't load, say) still counts.
  failed += ok ? counts.numFailedTests : Math.max(1, counts.numFailedTests)
}

function bin(name, [command, ...args]) {
  console.log(`\n── ${name}`)
  const { status } = spawnSync(join(root, 'node_modules/.bin', command), args, {
    cwd: root,
    stdio: 'inherit',
  })
  return status === 0
}
