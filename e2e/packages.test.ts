import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { startDisplay } from '../scripts/display.mjs'
import { Screen } from '../scripts/Screen.mjs'
import { temporaryFolder } from '../src/testing/temporaryFolder'

/** Packs what is built, on the stand-in for the runtime, without making one file of it. */
function pack(folder: string): string {
  const code = `
    import { Arch, build, Platform } from 'electron-builder'
    import { configuration } from './packaging/configuration.mjs'
    import { layStandIn } from './packaging/standIn/layStandIn.mjs'
    const [output] = process.argv.slice(1)
    const config = configuration({ standIn: layStandIn(output + '/standIn') })
    config.directories.output = output
    await build({ targets: Platform.LINUX.createTarget('dir', Arch.x64), publish: 'never', config })`
  execFileSync(process.execPath, ['--input-type=module', '-e', code, folder], { stdio: 'pipe' })
  return join(folder, 'linux-unpacked')
}

/** Loads packages as the packed program does, which then needn't start. */
function load(program: string, ...names: string[]): void {
  const code = `
    const load = require('node:module').createRequire(${JSON.stringify(join(program, 'resources/app/out/main/index.js'))})
    for (const name of process.argv.slice(1)) load(name)
    process.exit()`
  execFileSync(join(program, 'node'), ['-e', code, ...names], { stdio: 'pipe' })
}

test('a packed program is whole, and starts as an AppImage in a new home', async () => {
  const folder = temporaryFolder()
  const program = pack(folder)
  load(program, '@sentry/electron/main', 'electron-updater', 'koffi')

  const home = join(folder, 'home')
  const appImage = join(folder, 'Tallyfin.AppImage')
  const display = await startDisplay()
  const screen = await Screen.connect(display.address)
  const others = Object.entries(process.env).filter(([name]) => !name.startsWith('XDG_'))
  const env = {
    ...Object.fromEntries(others),
    ...{ HOME: home, DISPLAY: display.address, APPIMAGE: appImage, APPDIR: program },
  }
  const start = (...args: string[]) => spawn(join(program, 'tallyfin'), args, { env, stdio: 'ignore' })
  const app = start()
  const ended = once(app, 'exit')
  onTestFinished(async () => {
    app.kill('SIGKILL')
    await ended
    screen.close()
    await display.stop()
  })
  await expect.poll(async () => (await screen.windows()).map(({ title }) => title)).toEqual(['Tallyfin'])
  const log = readFileSync(join(home, '.config/Tallyfin/logs/tallyfin.log'), 'utf8')
  expect(log).toContain(`Flavour: the AppImage at ${appImage}.`)
  expect(log).toContain('full-screen probe: ready')
  const share = join(home, '.local/share')
  expect(existsSync(join(share, 'icons/hicolor/512x512/apps/tallyfin.png'))).toBe(true)
  expect(readFileSync(join(share, 'applications/com.tallyfin.Tallyfin.desktop'), 'utf8')).toContain(
    `Exec="${appImage}" --ozone-platform=x11 %U\n`,
  )

  start('--exit')
  expect(await ended).toEqual([0, null])
})
