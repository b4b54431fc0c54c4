/*
 * Holds the packaging configuration against what must agree with it: the identity constants of the
 * main process, `package.json`, the installer script and the Store's extension XML. These files
 * are read as plain text by paths relative to the working directory, so the tests have to run from
 * the project's root. `configuration` is called with and without `standIn`, since runtime and
 * dependencies differ between the two.
 */
import { readFileSync } from 'node:fs'
import FpmTarget from 'app-builder-lib/out/targets/FpmTarget.js'
import { expect, test } from 'vitest'
import { identityFor, storeStartupTaskId, storeToastActivatorCLSID } from '../src/main/launch/flavour.ts'
import { scheme, startsHidden } from '../src/main/launch/LaunchTarget.ts'
import { linuxDesktopId, linuxIconName } from '../src/main/linux/desktopEntry.ts'
import { configuration } from './configuration.mjs'

const { name, desktopName } = JSON.parse(readFileSync('package.json', 'utf8'))

test('packages bear the names that the program goes by', () => {
  const { appId, protocols } = configuration({})
  expect([appId, protocols.schemes]).toEqual([identityFor(true).appUserModelId, [scheme]])
  expect([desktopName, name]).toEqual([`${linuxDesktopId}.desktop`, linuxIconName])
})

test('the uninstaller takes away the class that notifications start', () => {
  const { toastActivatorCLSID } = identityFor(true)
  const uninstaller = readFileSync('packaging/installer.nsh', 'utf8')
  expect(uninstaller).toContain(`HKCU "Software\\Classes\\CLSID\\${toastActivatorCLSID}"`)
})

test('Windows starts the Store package by the class and the task that the program knows', () => {
  const extensions = readFileSync('packaging/store-extensions.xml', 'utf8')
  // The space before the name keeps `Id` from also matching the end of `TaskId`.
  const valuesOf = (attribute) =>
    [...extensions.matchAll(new RegExp(` ${attribute}="([^"]*)"`, 'g'))].map(([, value]) => value)
  // The constant has one enclosing character at each end, which the XML leaves out.
  const classId = storeToastActivatorCLSID.slice(1, -1)
  expect([...valuesOf('ToastActivatorCLSID'), ...valuesOf('Id')]).toEqual([classId, classId])
  expect(valuesOf('TaskId')).toEqual([storeStartupTaskId])
  const starts = [...valuesOf('uap10:Parameters'), ...valuesOf('Arguments')]
  expect(starts.map((argument) => startsHidden([argument]))).toEqual([true, true])
})

test('an installed program runs as nothing but itself, where its runtime has the switches for it', () => {
  const { electronFuses } = configuration({})
  expect([electronFuses.runAsNode, electronFuses.onlyLoadAppFromAsar]).toEqual([false, true])
  expect(configuration({ standIn: 'out/packaging' }).electronFuses).toBeUndefined()
})

test('the Debian package names what it needs, beside what electron-builder would name by itself', () => {
  // Taken from the installed electron-builder, so an upgrade that changes its default list fails
  // here until `libraries` follows; the order counts too.
  const usual = FpmTarget.prototype.getDefaultDepends('deb')
  const added = ['libgbm1', 'libx11-xcb1', 'libasound2t64 | libasound2']
  expect(configuration({}).deb.depends).toEqual([...usual, ...added])
  expect(configuration({ standIn: 'out/packaging' }).deb.depends).toEqual(['chromium'])
})
