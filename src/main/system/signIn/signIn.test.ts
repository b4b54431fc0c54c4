import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { LoginItemSettings, LoginItemSettingsOptions } from 'electron'
import { expect, it, onTestFinished, test, vi } from 'vitest'
import { LaunchAtLogin } from '../../../core/app/LaunchAtLogin'
import { temporaryFolder } from '../../../testing/temporaryFolder'
import { Autostart } from './Autostart'
import { LinuxAutostart, switchedOff } from './LinuxAutostart'
import { loginItemsFor } from './loginItemsFor'
import { StoreLoginItems } from './StoreLoginItems'

/** Windows' list of what starts at sign-in, with the one item. */
function windows({ isPackaged = true } = {}) {
  // openAtLogin says that the entry exists, enabled that the person's switch in Windows lets it
  // run; a launch needs both.
  const item = { openAtLogin: false, enabled: false }
  return {
    item,
    isPackaged,
    getLoginItemSettings: vi.fn(({ path, args = [] }: LoginItemSettingsOptions = {}) => {
      // The runtime takes even its own path for a command line, whose program ends at the first space.
      const [, quoted, plain] = /^(?:"(.+)"|(\S+))/.exec(path ?? process.execPath)!
      // For a program under "C:\Users\Max Muster", a path without quotes would be cut to
      // "C:\Users\Max" and not be found, and the status would wrongly be "requiresApproval".
      const isFound = (quoted ?? plain) === process.execPath
      return {
        openAtLogin: item.openAtLogin && path === undefined && args.join() === '--hidden',
        executableWillLaunchAtLogin: item.openAtLogin && item.enabled && isFound,
      } as LoginItemSettings
    }),
    setLoginItemSettings: vi.fn(({ openAtLogin = false, enabled = false }) => {
      Object.assign(item, { openAtLogin, enabled })
    }),
  }
}

it('starts an installed program on Windows in the tray', () => {
  const { execPath } = process
  process.execPath = 'C:\\Users\\Max Muster\\Tallyfin\\Tallyfin.exe'
  // execPath belongs to the whole process, so it is put back even when an expectation fails.
  onTestFinished(() => {
    process.execPath = execPath
  })
  const app = windows()
  const openSettings = vi.fn()
  const autostart = new Autostart(app, 'win32', openSettings)
  expect(LaunchAtLogin.apply(autostart, true)).toEqual({ kind: 'applied' })
  expect(app.setLoginItemSettings).toHaveBeenLastCalledWith({
    openAtLogin: true,
    enabled: true,
    args: ['--hidden'],
  })

  // The person switches it off in Windows; the program may switch it on again.
  app.item.enabled = false
  expect([autostart.status(), autostart.isEnabled()]).toEqual(['requiresApproval', false])
  expect(LaunchAtLogin.apply(autostart, true)).toMatchObject({ kind: 'needsApproval' })
  expect(openSettings).toHaveBeenCalledOnce()
  // Where apply sends the person to the settings, setEnabled writes enabled: true together with
  // openAtLogin and so turns the switch back itself.
  expect(autostart.setEnabled(true)).toEqual({ kind: 'applied' })
  expect(autostart.status()).toBe('enabled')

  autostart.unregister()
  expect(autostart.status()).toBe('notRegistered')
  app.setLoginItemSettings.mockImplementation(() => {
    throw new Error('Access denied')
  })
  expect(autostart.setEnabled(true)).toEqual({ kind: 'failed', message: 'Access denied' })
})

// Autostart needs both an installed program and Windows; each row lacks one of the two.
test.each([
  ['win32', false],
  ['linux', true],
])('a run on %s that is not installed there has no start at sign-in', (platform, isPackaged) => {
  const autostart = new Autostart(windows({ isPackaged }), platform)
  expect(autostart.status()).toBe('notFound')
  expect(autostart.setEnabled(true)).toEqual({ kind: 'unavailable' })
  expect(() => autostart.register()).toThrow('Start with Windows is not available in a development run.')
})

it('keeps a file on Linux that names the program, wherever it lies now', () => {
  const config = temporaryFolder()
  const file = join(config, 'autostart/com.tallyfin.Tallyfin.desktop')
  // Quotes, the percent sign and the dollar sign have a meaning of their own in an Exec line. The
  // file must hold two backslashes before each quote and before the dollar sign, and a doubled
  // percent sign; the template below writes four backslashes for two.
  let program = '/my apps/"100%"/$T.AppImage'
  const autostart = new LinuxAutostart(config, () => program)
  expect([autostart.status(), autostart.refresh()]).toEqual(['notRegistered', false])
  autostart.register()
  const whole = `[Desktop Entry]
Type=Application
Name=Tallyfin
Exec="/my apps/\\\\"100%%\\\\"/\\\\$T.AppImage" --hidden --ozone-platform=x11
Icon=tallyfin
X-GNOME-Autostart-enabled=true
`
  expect(readFileSync(file, 'utf8')).toBe(whole)

  program = '/T2.AppImage'
  expect(autostart.refresh()).toBe(true)
  expect(readFileSync(file, 'utf8')).toContain('Exec="/T2.AppImage" --hidden')
  // One switch is enough: the GNOME key still says true, yet Hidden=true turns the entry off.
  // refresh must then leave the file alone, or an update would undo the person's choice; only
  // register overwrites it.
  const off = `${whole}Hidden=true\n`
  writeFileSync(file, off)
  expect([autostart.status(), autostart.refresh()]).toEqual(['notRegistered', false])
  expect(readFileSync(file, 'utf8')).toBe(off)
  autostart.register()
  expect(autostart.status()).toBe('enabled')
  autostart.unregister()
  // The second call finds no file, which force: true lets pass.
  autostart.unregister()
  expect(autostart.status()).toBe('notRegistered')

  // A line break would begin a second Exec key, so the text has to be refused before anything is
  // written.
  program = '/a\nExec=evil'
  expect(() => autostart.register()).toThrow(
    'Tallyfin could not change its start file in ~/.config/autostart.',
  )
  // A folder in the file's place makes rmSync fail even with force, since it isn't told to work
  // recursively.
  mkdirSync(file)
  expect(() => autostart.unregister()).toThrow('~/.config/autostart')
})

// Line ends and spaces around "=" don't matter, but the group does: a key counts only after
// [Desktop Entry] and before the next group.
test.each([
  ['[Desktop Entry]\r\nHidden = true\r\n', true],
  ['[Desktop Entry]\nX-GNOME-Autostart-enabled=false', true],
  ['[Desktop Entry]\nHidden=false\nX-GNOME-Autostart-enabled=true', false],
  ['[Desktop Entry]\n[Desktop Action Quit]\nHidden=true', false],
  ['Hidden=true\n[Desktop Entry]', false],
])('the entry %j is switched off: %s', (text, isOff) => {
  expect(switchedOff(text)).toBe(isOff)
})

it('has one keeper for each way to install the program', () => {
  const opened = vi.fn()
  const store = new StoreLoginItems(opened)
  const runKey = new Autostart(windows(), 'win32')
  const linux = new LinuxAutostart('/none', () => '/t')
  const makers = { runKey: () => runKey, manifestTask: () => store, linuxAutostart: () => linux }
  const flavours = ['installer', 'store', 'deb', 'appimage'] as const
  expect(flavours.map((flavour) => loginItemsFor(flavour, makers))).toEqual([runKey, store, linux, linux])
  // Without a maker for Linux, the choice falls back to runKey.
  expect(loginItemsFor('deb', { ...makers, linuxAutostart: undefined as never })).toBe(runKey)

  store.unregister()
  expect([store.status(), store.managedByWindows]).toEqual(['enabled', true])
  store.openLoginItemsSettings()
  expect(opened).toHaveBeenCalledWith('ms-settings:startupapps')
})
