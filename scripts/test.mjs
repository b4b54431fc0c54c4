// Everything that must hold: format and lint, types, the build, unit tests, the app driven end to end. Ends with
// the names of what failed and "N passed, N failed".
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join, relative } from 'node:path'
import { ensurePackages } from './packages.mjs'
import { ensureSystem, root } from './setup.mjs'
import { toolScript } from './tools.mjs'

await ensurePackages()
ensureSystem({ needsPackaging: true })

const reports = join(root, 'out/reports')
let passed = 0
const failed = []

check('format and lint', 'biome', 'ci', '.')
check('types of the core and the main process', 'tsc', '-p', 'tsconfig.node.json')
check('types of the pages', 'tsc', '-p', 'tsconfig.web.json')
check('types of the end-to-end tests', 'tsc', '-p', 'tsconfig.e2e.json')
// Before the unit tests, some of which read the icons that it renders.
verdict('build', runScript('build', join(root, 'scripts/build.mjs')))
suite('unit tests')
suite('end-to-end tests', '--config', 'vitest.e2e.config.ts')

if (failed.length > 0) console.log(`\nFailed:\n${failed.map((name) => `  ${name}`).join('\n')}\n`)
console.log(`${passed} passed, ${failed.length} failed`)
process.exitCode = failed.length > 0 ? 1 : 0

/** One command that either holds or doesn't. */
function check(name, tool, ...args) {
  verdict(name, runScript(name, toolScript(root, tool), ...args))
}

function verdict(name, holds) {
  if (holds) passed += 1
  else failed.push(name)
}

/** A run of the test runner, counted test by test. */
function suite(name, ...args) {
  const report = join(reports, `${name}.json`)
  rmSync(report, { force: true })
  mkdirSync(reports, { recursive: true })
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`]
  const holds = runScript(name, toolScript(root, 'vitest'), 'run', ...args, ...reporters)
  const { numPassedTests, testResults } = readReport(report)
  passed += numPassedTests
  const names = testResults.flatMap(failuresIn)
  failed.push(...names)
  // Errors outside of any test fail the run all the same.
  if (!holds && names.length === 0) failed.push(name)
}

function readReport(path) {
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch {
    return { numPassedTests: 0, testResults: [] }
  }
}

/** What failed in one file: its tests, or the file itself where it can't be loaded. */
function failuresIn({ name, status, assertionResults }) {
  const file = relative(root, name)
  const tests = assertionResults.filter((test) => test.status === 'failed')
  if (tests.length === 0) return status === 'failed' ? [file] : []
  return tests.map(({ ancestorTitles, title }) => [file, ...ancestorTitles, title].join(' > '))
}

function runScript(name, script, ...args) {
  console.log(`\n── ${name}`)
  return spawnSync(process.execPath, [script, ...args], { cwd: root, stdio: 'inherit' }).status === 0
}
