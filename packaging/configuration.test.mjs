import { readFileSync } from 'node:fs'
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
  const valuesOf = (attribute) =>
    [...extensions.matchAll(new RegExp(` ${attribute}="([^"]*)"`, 'g'))].map(([, value]) => value)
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
