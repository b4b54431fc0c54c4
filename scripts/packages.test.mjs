/*
 * Checks the rules by which packages count as present, and then runs the whole installation
 * against a fake `npm`. The rules are called directly with small made-up lock files. For the rest,
 * `clone` copies the scripts into a temporary folder, and `prepare` runs `ensurePackages` there in
 * a process of its own, since a failure ends that process. A test then compares what came on
 * stderr with the order of requests noted in `asked`. Paths such as `scripts` and `.npmrc` are
 * relative, so the tests have to start in the root of the repository.
 */
import { execFile, execFileSync } from 'node:child_process'
import { cpSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder.ts'
import { holdsAll } from './packages.mjs'
import { birthOf } from './runningApp.mjs'
import { suits } from './suitable.cjs'
import { npmScript } from './tools.mjs'

test.each([
  ['18.20.8', false],
  ['20.17.0', false],
  ['20.19.0', true],
  ['21.7.3', false],
  ['22.11.0', false],
  ['22.12.0', true],
  ['100.0.0', true],
])('Node.js %s will do: %s', (version, isSuitable) => {
  // Major versions must compare as numbers: as text, 100 would come before 22. 21.7.3 lies in the
  // gap between the two ranges.
  expect(suits(version, '^20.19 || >=22.12')).toBe(isSuitable)
})

test('only what is made for other machines may be missing', () => {
  const glibc = { version: '1', optional: true, os: ['linux'], cpu: ['x64'], libc: ['glibc'] }
  const packages = {
    '': {},
    tool: { version: '1' },
    'tool-glibc': glibc,
    'tool-musl': { ...glibc, libc: ['musl'] },
    // As `npm install` leaves it in the lock file before 11.12.
    'other-tool-musl': { ...glibc, libc: undefined },
    'tool-windows': { version: '1', optional: true, os: ['win32'], cpu: ['x64'] },
    'needed-by-tool-wasm': { version: '1', optional: true },
  }
  const holds = (machine, ...names) => {
    const installed = { packages: Object.fromEntries(names.map((name) => [name, packages[name]])) }
    return holdsAll(installed, { packages }, machine)
  }
  const linux = { os: 'linux', cpu: 'x64', libc: 'glibc' }
  // Both musl packages may be missing here: one names its library, for the other `holdsAll` takes
  // it from the end of the name.
  expect(holds(linux, 'tool', 'tool-glibc')).toBe(true)
  // As an unsuitable Node.js leaves them, and Windows.
  expect(holds(linux, 'tool')).toBe(false)
  expect(holds(linux, 'tool', 'tool-windows')).toBe(false)
  // This machine names no `libc`, so the system alone excuses the Linux packages.
  expect(holds({ os: 'win32', cpu: 'x64' }, 'tool', 'tool-windows')).toBe(true)
})

test('the tools are installed also where the environment says "production"', () => {
  const folder = temporaryFolder()
  mkdirSync(join(folder, 'tool'))
  writeFileSync(join(folder, 'tool/package.json'), '{"name": "tool", "version": "1.0.0"}')
  writeFileSync(join(folder, 'package.json'), '{"devDependencies": {"tool": "file:tool"}}')
  cpSync('.npmrc', join(folder, '.npmrc'))
  // With NODE_ENV=production `npm` leaves out devDependencies by default, so the copied `.npmrc`
  // has to outweigh it.
  const options = { cwd: folder, env: { ...process.env, NODE_ENV: 'production' } }
  execFileSync(process.execPath, [npmScript(process), 'install', '--offline'], options)
  expect(existsSync(join(folder, 'node_modules/tool'))).toBe(true)
})

/** A clone without its packages, with an `npm` that notes what it is asked for and says what it is told to. */
function clone({ node = '>=18', ping = '', ci = '' } = {}) {
  const folder = temporaryFolder()
  const files = {
    'package.json': { engines: { node }, type: 'module' },
    'package-lock.json': { packages: { tool: { version: '1' } } },
  }
  for (const [name, content] of Object.entries(files)) {
    writeFileSync(join(folder, name), JSON.stringify(content))
  }
  cpSync('scripts', join(folder, 'scripts'), { recursive: true })
  const npm = join(folder, 'npm-cli.cjs')
  // An empty answer means success. The list must then exist, because `ensurePackages` sets its
  // time after `ci` and would throw without it.
  const code = `
    const said = ${JSON.stringify({ ping, ci })}[process.argv[2]]
    require('node:fs').appendFileSync('asked', process.argv[2] + ' ')
    if (!said) {
      require('node:fs').mkdirSync('node_modules', { recursive: true })
      require('node:fs').writeFileSync('node_modules/.package-lock.json', '{}')
    }
    process.stderr.write(said)
    process.exitCode = said ? 1 : 0`
  writeFileSync(npm, code)
  return {
    folder,
    asked: () => (existsSync(join(folder, 'asked')) ? readFileSync(join(folder, 'asked'), 'utf8') : ''),
    async prepare() {
      const code = "import('./scripts/packages.mjs').then(({ ensurePackages }) => ensurePackages())"
      const options = { cwd: folder, env: { ...process.env, npm_execpath: npm } }
      // Resolves on failure too, as the sentence on stderr is the result. It must not block: the
      // test's own process has to reap the killed sleeper, or its entry in /proc would stay and it
      // would count as running.
      return new Promise((resolve) => {
        execFile(process.execPath, ['-e', code], options, (_error, _stdout, stderr) => resolve(stderr.trim()))
      })
    },
  }
}

/**
 * `reasonIn` skips the first two lines and cuts the third up to "reason: ", if it has that.
 */
const npmSays = (code, line) => `npm error code ${code}\nnpm error errno ${code}\nnpm error ${line}\n`

// The last column is what `npm` was asked, in order. An unsuitable Node.js stops before any
// request, while E404 counts as an answer, so `ci` follows.
test.each([
  [
    'an unsuitable Node.js',
    { node: '>=99.12' },
    `Tallyfin needs Node.js 99.12 or newer, and this is ${process.versions.node}.`,
    '',
  ],
  [
    'a missing network',
    { ping: npmSays('EAI_AGAIN', 'request to https://r failed, reason: getaddrinfo EAI_AGAIN r') },
    "The packages can't be fetched, as their registry doesn't answer: getaddrinfo EAI_AGAIN r.",
    'ping ',
  ],
  [
    'a full disk',
    { ci: npmSays('ENOSPC', 'ENOSPC: no space left on device, write') },
    expect.stringMatching(/^The disk is full: .*\.$/),
    'ping ci ',
  ],
  ['a registry that knows no such question', { ping: npmSays('E404', '404 Not Found') }, '', 'ping ci '],
])('%s is told in one sentence, or none', async (_what, obstacles, sentence, asked) => {
  const started = clone(obstacles)
  // `toEqual` also takes the `stringMatching` pattern, which `toBe` wouldn't.
  expect(await started.prepare()).toEqual(sentence)
  expect(started.asked()).toBe(asked)
})

test('before an install the running program is ended', async () => {
  const { folder, asked, prepare } = clone()
  const sleeper = execFile('sleep', ['60'])
  // The sleeper plays the app, and this command plays its second start: it notes its arguments and
  // ends the sleeper.
  const command = ['sh', '-c', `echo "$@" >> asked; kill ${sleeper.pid}`]
  mkdirSync(join(folder, 'out/running'), { recursive: true })
  const line = [...command, 'sh', '--hidden', 'tallyfin://browse']
  const running = { command: line, born: birthOf(sleeper.pid) }
  writeFileSync(join(folder, `out/running/2-${sleeper.pid}`), JSON.stringify(running))
  // One that a full disk didn't take.
  writeFileSync(join(folder, 'out/running/0-1'), '')
  // One that was killed, and whose id another program has now.
  writeFileSync(
    join(folder, `out/running/1-${process.pid}`),
    JSON.stringify({ command: ['true'], born: '1' }),
  )
  expect(await prepare()).toBe('')
  // The link is dropped and `--exit` added. The app is asked after the registry has answered and
  // before `ci`.
  expect(asked()).toBe('ping --hidden --exit\nci ')
})
