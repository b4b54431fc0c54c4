// Everything that must hold: format and lint, types, unit tests, the build, the app driven end to end. Ends with "N passed, N failed".
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { ensurePackages, ensureSystem, root } from './setup.mjs'

ensurePackages()
ensureSystem()

const reports = join(root, 'out/reports')
let passed = 0
let failed = 0

check('format and lint', ['biome', 'ci', '.'])
check('types of the core and the main process', ['tsc', '-p', 'tsconfig.node.json'])
check('types of the pages', ['tsc', '-p', 'tsconfig.web.json'])
check('types of the end-to-end tests', ['tsc', '-p', 'tsconfig.e2e.json'])
suite('unit', ['vitest', 'run'])
check('build', ['node', 'scripts/build.mjs'])
suite('end-to-end', ['vitest', 'run', '--config', 'vitest.e2e.config.ts'])

console.log(`${passed} passed, ${failed} failed`)
process.exitCode = failed > 0 ? 1 : 0

/** One command that either holds or doesn't. */
function check(name, command) {
  if (succeeds(name, command)) passed += 1
  else failed += 1
}

/** A run of the test runner, counted test by test. */
function suite(name, command) {
  const report = join(reports, `${name}.json`)
  rmSync(report, { force: true })
  mkdirSync(reports, { recursive: true })
  const ok = succeeds(`${name} tests`, [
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

function succeeds(name, [command, ...args]) {
  console.log(`\n── ${name}`)
  const PATH = `${join(root, 'node_modules/.bin')}${delimiter}${process.env.PATH}`
  const env = { ...process.env, PATH }
  return spawnSync(command, args, { cwd: root, stdio: 'inherit', env }).status === 0
}
