/*
 * Builds the Linux packages, looks into them and then runs the AppImage on a display and in a home
 * of its own. One temporary folder holds the packages, the home and all temporary files, so that
 * leftovers can be found there at the end. The contents are checked first, without starting the
 * program. After that the app is started, made to start itself again by a setting, and told to
 * exit by a further start.
 */
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { startDisplay } from '../scripts/display.mjs'
import { Screen } from '../scripts/Screen.mjs'
import { appImageDesktopEntry } from '../src/main/linux/appImage'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { MainProcess } from './MainProcess'

/** Makes the packages for Linux of what is built, on the stand-in for the runtime. What they hold stays beside them. */
function pack(folder: string): void {
  // Runs as a module in a process of its own. With -e there is no script path among the arguments,
  // so the folder is at index 1. The relative imports are resolved from the working directory,
  // which must be the one that holds "packaging".
  const code = `
    import { Arch, build, Platform } from 'electron-builder'
    import { configuration } from './packaging/configuration.mjs'
    import { layStandIn } from './packaging/standIn/layStandIn.mjs'
    const [output] = process.argv.slice(1)
    const config = configuration({ standIn: layStandIn(output + '/standIn') })
    config.directories.output = output
    await build({ targets: Platform.LINUX.createTarget(['deb', 'AppImage'], Arch.x64), publish: 'never', config })`
  // A failing build throws, and with pipes its error output is part of the error.
  execFileSync(process.execPath, ['--input-type=module', '-e', code, folder], { stdio: 'pipe' })
}

function packageIn(folder: string, ending: string): string {
  const name = readdirSync(folder).find((name) => name.endsWith(ending))
  // If nothing has this ending, the path names what is absent, and the call that uses it fails
  // with that name in its message.
  return join(folder, name ?? `no ${ending}`)
}

/** The entry that the Debian package puts into the menu, line by line. */
function menuEntry(deb: string): string[] {
  const path = './usr/share/applications/com.tallyfin.Tallyfin.desktop'
  // After "sh -c", the next argument is $0 and the one after it $1. Both are quoted, so folders
  // with spaces work.
  const read = 'dpkg-deb --fsys-tarfile "$0" | tar --extract --to-stdout "$1"'
  return execFileSync('sh', ['-c', read, deb, path], { encoding: 'utf8' }).split('\n')
}

/** Loads packages as the packed program does, which then needn't start. */
function load(program: string, ...names: string[]): void {
  // Resolves names from the packed main script, so a library that only the development folder has
  // isn't found. JSON.stringify turns the path into a valid string literal.
  const code = `
    const load = require('node:module').createRequire(${JSON.stringify(join(program, 'resources/app/out/main/index.js'))})
    for (const name of process.argv.slice(1)) load(name)
    process.exit()`
  // The packed runtime is used, so libraries with native parts are loaded by the one they have to
  // work with.
  execFileSync(join(program, 'node'), ['-e', code, ...names], { stdio: 'pipe' })
}

test('the packages for Linux are whole, and the AppImage starts in a new home', async () => {
  const folder = temporaryFolder()
  pack(folder)
  const program = join(folder, 'linux-unpacked')
  load(program, '@sentry/electron/main', 'electron-updater', 'koffi')
  const resources = ['aliases.json', 'flags', 'fonts', 'icons', 'sounds', 'titles']
  expect(readdirSync(join(program, 'resources'))).toEqual(expect.arrayContaining(resources))
  expect(readFileSync(join(program, 'LICENSES.libraries.txt'), 'utf8')).toContain('## react-dom')
  // An AppImage writes its own when it starts.
  const own = appImageDesktopEntry('/opt/Tallyfin/tallyfin').replaceAll('"', '')
  // Each line of the AppImage's entry must be in the menu entry, in whatever order, and the menu
  // entry may have more. The quotes were taken out above because the comparison is by whole lines.
  expect(menuEntry(packageIn(folder, '.deb'))).toEqual(expect.arrayContaining(own.trimEnd().split('\n')))

  const home = join(folder, 'home')
  const appImage = packageIn(folder, '.AppImage')
  const display = await startDisplay()
  const screen = await Screen.connect(display.address)
  // Variables such as XDG_CONFIG_HOME take precedence over HOME and would lead to the folders of
  // whoever runs the test.
  const others = Object.entries(process.env).filter(([name]) => !name.startsWith('XDG_'))
  const env = {
    ...Object.fromEntries(others),
    // Here it unpacks itself.
    ...{ HOME: home, DISPLAY: display.address, TMPDIR: folder },
  }
  // Detached makes the app the leader of its own process group, which the clean-up needs. The ipc
  // channel is there for MainProcess.
  const start = (...args: string[]) =>
    spawn(appImage, args, {
      env,
      detached: true,
      stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
      serialization: 'advanced',
    })
  const app = start()
  // Listens from the start, so that an early exit isn't missed.
  const ended = once(app, 'exit')
  // Runs after a failed test too. The negative number reaches the whole process group, and the
  // display is stopped last, as the app and the screen depend on it.
  onTestFinished(async () => {
    // With all that it has started.
    if (app.exitCode === null) process.kill(-app.pid!, 'SIGKILL')
    await ended
    screen.close()
    await display.stop()
  })
  await expect.poll(async () => (await screen.windows()).map(({ title }) => title)).toEqual(['Tallyfin'])
  const log = readFileSync(join(home, '.config/Tallyfin/logs/tallyfin.log'), 'utf8')
  expect(log).toContain(`Flavour: the AppImage at ${appImage}.`)
  expect(log).toContain('full-screen probe: ready')
  const share = join(home, '.local/share')
  // The home was empty, so the icon and the entry below were put there by the start itself.
  expect(existsSync(join(share, 'icons/hicolor/512x512/apps/tallyfin.png'))).toBe(true)
  expect(readFileSync(join(share, 'applications/com.tallyfin.Tallyfin.desktop'), 'utf8')).toContain(
    `Exec="${appImage}" --ozone-platform=x11 %U\n`,
  )

  // What the person has chosen takes another start, and the files of this one go with it.
  const choose = new MainProcess(app).run(({ webContents }) =>
    webContents
      .getAllWebContents()[0]!
      .executeJavaScript("tallyfin.call('settings.setRunAsWaylandApp', [true])"),
  )
  // The app may exit before it has answered, which is why a rejection is ignored. The exit must be
  // an orderly one: code 0 and no signal.
  await Promise.all([choose.catch(() => {}), expect(ended).resolves.toEqual([0, null])])
  await expect.poll(async () => (await screen.windows()).map(({ title }) => title)).toEqual(['Tallyfin'])
  // The app that is running now was not started from here, so it is ended through a further start,
  // whose own exit is what is awaited.
  await once(start('--exit'), 'exit')
  // With all that it had unpacked.
  await expect.poll(() => readdirSync(folder).filter((name) => name.startsWith('tmp.'))).toEqual([])
})
