/*
 * Tries findRuntime and switchesFor on packages made up in temporary folders, each with an
 * install.js that the test writes itself. packageWith builds the package and returns a find bound
 * to it, along with the lines said and a count of the installer's runs. What one find leaves in
 * the folder, such as the program or the failure file, is what the next one meets, so the order of
 * calls within a test matters.
 */
import { once } from 'node:events'
import { existsSync, mkdirSync, readFileSync, utimesSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { join } from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder.ts'
import { findRuntime, switchesFor } from './runtime.mjs'

beforeEach(() => {
  vi.stubEnv('TALLYFIN_RUNTIME', '')
  // Vitest runs the returned function after each test, so no stubbed variable or spy reaches the
  // next one.
  return () => {
    vi.unstubAllEnvs()
    vi.restoreAllMocks()
  }
})

/**
 * Pasted into install.js, where __dirname is the package's folder, so it creates the very path
 * that packageWith returns as program.
 */
const install = `
  require('node:fs').mkdirSync(__dirname + '/dist', { recursive: true })
  require('node:fs').writeFileSync(__dirname + '/dist/electron', '#!/bin/sh', { mode: 0o755 })
  require('node:fs').writeFileSync(__dirname + '/path.txt', 'electron')`

/** A package that notes each run of its installer. */
function packageWith(installer) {
  const folder = temporaryFolder()
  const said = []
  writeFileSync(join(folder, 'runs'), '')
  // The counting line stands before the installer's own code, so a run that fails counts as well.
  writeFileSync(
    join(folder, 'install.js'),
    `require('node:fs').appendFileSync(__dirname + '/runs', 'x')\n${installer}`,
  )
  const failure = join(folder, 'failure')
  return {
    folder,
    said,
    failure,
    program: join(folder, 'dist/electron'),
    runs: () => readFileSync(join(folder, 'runs'), 'utf8').length,
    // A test's options come last and win: one that passes its own say leaves said empty.
    find: (options) => findRuntime({ folder, failure, say: (line) => said.push(line), ...options }),
  }
}

test('the runtime is fetched once', async () => {
  const { find, program, runs, said } = packageWith(install)
  expect(await find()).toBe(program)
  expect(await find()).toBe(program)
  expect(runs()).toBe(1)
  expect(said).toEqual(['Fetching the Electron runtime, which is done once …'])
})

test('where it is refused the stand-in takes its place, and a day later it is tried again', async () => {
  const { failure, find, runs, said } = packageWith(`
    console.error('TypeError: fetch failed')
    process.exit(1)`)
  expect(await find()).toBeUndefined()
  expect(said.at(-1)).toBe(
    "The Electron runtime couldn't be fetched: TypeError: fetch failed, so Tallyfin runs on its stand-in in host/.",
  )
  expect(await find()).toBeUndefined()
  expect(said.at(-1)).toContain('the next try is due a day later')
  expect(runs()).toBe(1)
  // A day and one second ago, in seconds as utimesSync takes them: ageing the failure file
  // replaces the wait.
  const yesterday = Date.now() / 1000 - 86_401
  utimesSync(failure, yesterday, yesterday)
  await find()
  expect(runs()).toBe(2)
})

test('on a full disk half a runtime is taken away, and the start ends', async () => {
  const { folder, failure, find } = packageWith(`
    require('node:fs').mkdirSync(__dirname + '/dist')
    console.error('Error: failed to write a file: No space left on device (os error 28)')
    process.exit(1)`)
  // A mock that merely returned would let findRuntime run on past its exit; throwing stops it
  // there and becomes the rejection.
  const exit = vi.spyOn(process, 'exit').mockImplementation(() => {
    throw new Error('exit')
  })
  const said = vi.spyOn(console, 'error').mockReturnValue()
  await expect(find()).rejects.toThrow('exit')
  expect(exit).toHaveBeenCalledWith(1)
  expect(said).toHaveBeenCalledExactlyOnceWith(
    "The disk is full, so the Electron runtime couldn't be fetched.",
  )
  // Neither the half-made dist nor a failure file may stay, since the age of that file holds back
  // the next try.
  expect([join(folder, 'dist'), failure].some(existsSync)).toBe(false)
})

test('a connection that brings nothing is given up', async () => {
  const { find, said } = packageWith('setInterval(() => {}, 1000)')
  expect(await find({ patienceMs: 300 })).toBeUndefined()
  expect(said.at(-1)).toContain('nothing came for 0.3 seconds')
})

test('a slow download goes on, and says so; one that breaks off is tried again at the next start', async () => {
  // The first breaks off when the test has heard of it.
  const { find, folder, program } = packageWith(`
    setInterval(() => {
      require('node:fs').appendFileSync(require('node:os').tmpdir() + '/runtime.zip', 'x')
      if (!require('node:fs').existsSync(__dirname + '/heard')) return
      if (require('node:fs').readFileSync(__dirname + '/runs', 'utf8') === 'x') process.exit(1)
      ${install}
      process.exit()
    }, 20)`)
  // Only the progress line creates "heard", so the first find can't end by the installer's exit
  // unless that line was said.
  const say = (line) => line.startsWith('Still fetching') && writeFileSync(join(folder, 'heard'), '')
  expect(await find({ patienceMs: 6000, say })).toBeUndefined()
  expect(await find({ patienceMs: 6000, say })).toBe(program)
  expect(existsSync(join(folder, 'download'))).toBe(false)
})

test('what broke off before it was seen to grow is tried again, too', async () => {
  const { find, runs, said } = packageWith(`
    console.error('TypeError: terminated')
    process.exit(1)`)
  await find()
  expect(said.at(-1)).toContain('terminated (the next start tries it again), so Tallyfin runs on')
  // No file is aged here, unlike after "fetch failed": the second call runs the installer at once.
  await find()
  expect(runs()).toBe(2)
})

test('libraries that the runtime lacks are installed, and it is asked again', async () => {
  const lacking = `#!/bin/sh
    test -e "$0.libraries" && exit
    echo "$0: error while loading shared libraries: libnss3.so: cannot open shared object file" >&2
    exit 127`
  // The program becomes a script that fails as the loader does until a file named after it with
  // ".libraries" exists. JSON.stringify makes it a string literal that fits into the installer's
  // source.
  const { find, program, said } = packageWith(install.replace("'#!/bin/sh'", JSON.stringify(lacking)))
  expect(await find()).toBeUndefined()
  expect(said.at(-1)).toContain('libnss3.so')
  const ensureLibraries = (program) => writeFileSync(`${program}.libraries`, '')
  expect(await find({ ensureLibraries })).toBe(program)
})

// PROXY becomes the address of the test's own server. The other address, on port 9, has to lose:
// were it chosen, asked would stay empty and the row would fail.
test.each([
  ['the environment', { https_proxy: 'PROXY', npm_config_https_proxy: 'http://127.0.0.1:9' }, true],
  ['npm', { npm_config_https_proxy: 'PROXY', npm_config_proxy: 'http://127.0.0.1:9' }, true],
  ['npm, for everything', { npm_config_proxy: 'PROXY' }, true],
  ['npm, for others', { npm_config_proxy: 'PROXY', npm_config_noproxy: 'runtime.invalid' }, false],
])(
  'a proxy that %s names is asked for the runtime, as it was for the packages',
  async (_who, env, isAsked) => {
    const asked = []
    // For an https address a client sends CONNECT with host and port, which gives
    // "runtime.invalid:443". The refusal ends the download there.
    const proxy = createServer().on('connect', ({ url }, socket) => {
      asked.push(url)
      socket.end('HTTP/1.1 403 Forbidden\r\n\r\n')
    })
    await once(proxy.listen(0, '127.0.0.1'), 'listening')
    // Proxy settings of the machine that runs the tests would mix with the row's own, so they go
    // first.
    for (const name of ['https_proxy', 'HTTPS_PROXY', 'no_proxy', 'NO_PROXY']) vi.stubEnv(name, undefined)
    for (const [name, value] of Object.entries(env)) {
      vi.stubEnv(name, value.replace('PROXY', `http://127.0.0.1:${proxy.address().port}`))
    }
    // Resolved here because install.js lies in a temporary folder, from where the bare package
    // name leads nowhere.
    const get = import.meta.resolve('@electron/get')
    const { find } = packageWith(`
    const from = { mirrorOptions: { mirror: 'https://runtime.invalid/' }, cacheRoot: __dirname }
    import('${get}').then(({ download }) => download('45.0.0', from)).catch(() => process.exit(1))`)
    expect(await find()).toBeUndefined()
    proxy.close()
    expect(asked).toEqual(isAsked ? ['runtime.invalid:443'] : [])
  },
)

test('a system that keeps the pages from being shut in gets the real runtime, and says how to let it', async () => {
  const folder = join(temporaryFolder(), "Ann's clone")
  mkdirSync(folder)
  writeFileSync(join(folder, 'unshare'), '#!/bin/sh\nexit 1', { mode: 0o755 })
  writeFileSync(join(folder, 'chrome-sandbox'), '')
  // Only this folder is searched, so the unshare that fails is the one found.
  vi.stubEnv('PATH', folder)
  vi.spyOn(process, 'getuid').mockReturnValue(1000)
  const said = []
  const { find } = packageWith(install)
  expect(await find()).toMatch(/electron$/)
  expect(switchesFor(join(folder, 'electron'), (line) => said.push(line))).toEqual(['--no-sandbox'])
  // Inside single quotes the shell needs an apostrophe closed, escaped and reopened: Ann's becomes
  // Ann'\''s, and the printed command can be pasted as it is.
  const helper = `'${folder.replace("'", "'\\''")}/chrome-sandbox'`
  expect(said).toEqual([expect.stringContaining(`sudo chown root ${helper} && sudo chmod 4755 ${helper}`)])
})

test('the stand-in can be asked for', async () => {
  vi.stubEnv('TALLYFIN_RUNTIME', 'host')
  const { find, runs, said } = packageWith(install)
  expect(await find()).toBeUndefined()
  expect([runs(), said]).toEqual([0, []])
})
