/*
 * Checks how a build's flavour follows from the platform and the AppImage variables, and how the
 * flavour then decides the notification identity and the first log lines. The environment,
 * executable path and start facts are passed in as values, so the cases don't depend on how the
 * test process itself was started.
 */
import { expect, it, test } from 'vitest'
import {
  appImagePath,
  appUserModelIdRegistration,
  flavourOf,
  identityFor,
  identityPlanFor,
  startLines,
  storeToastActivatorCLSID,
} from './flavour'

// Both variables must be absolute, and the executable must lie below APPDIR. Trailing slashes are
// dropped before one is added, so "/tmp/mount/" still matches "/tmp/mount/tallyfin".
test.each([
  [{ APPIMAGE: '/apps/T.AppImage', APPDIR: '/tmp/mount/' }, '/tmp/mount/tallyfin', '/apps/T.AppImage'],
  // Started from a terminal that runs in another program's AppImage.
  [{ APPIMAGE: '/apps/Terminal.AppImage', APPDIR: '/tmp/mount' }, '/opt/Tallyfin/tallyfin', undefined],
  [{ APPIMAGE: '/apps/T.AppImage' }, '/tmp/mount/tallyfin', undefined],
  [{ APPIMAGE: 'T.AppImage', APPDIR: '/tmp/mount' }, '/tmp/mount/tallyfin', undefined],
])('%j with %s runs from the AppImage %s', (environment, executable, path) => {
  expect(appImagePath(environment, executable)).toBe(path)
  expect(flavourOf('linux', undefined, path)).toBe(path ? 'appimage' : 'deb')
})

it('gives every kind of build an activator of its own, and only the installer build a model id', () => {
  const [installed, development] = [identityFor(true), identityFor(false)]
  const classes = [installed.toastActivatorCLSID, development.toastActivatorCLSID, storeToastActivatorCLSID]
  // A set drops duplicates, so a size of 3 proves that no two builds share a class.
  expect(new Set(classes).size).toBe(3)
  for (const id of classes) expect(id).toMatch(/^\{[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}\}$/)
  expect(identityPlanFor('installer', installed)).toEqual({
    appUserModelId: 'com.tallyfin.windows',
    toastActivatorCLSID: installed.toastActivatorCLSID,
  })
  // The store plan ignores the identity it is given and takes the manifest's class.
  expect(identityPlanFor('store', installed)).toEqual({ toastActivatorCLSID: storeToastActivatorCLSID })
  expect(identityPlanFor('deb', installed)).toEqual({ toastActivatorCLSID: installed.toastActivatorCLSID })
  // Index 1 is the run that writes the icon, between the display name and the activator. Joining
  // is only for comparing: the arguments stay separate in the array.
  expect(appUserModelIdRegistration(installed, 'C:\\icon.png')[1]!.join(' ')).toBe(
    'add HKCU\\Software\\Classes\\AppUserModelId\\com.tallyfin.windows /v IconUri /t REG_EXPAND_SZ /d C:\\icon.png /f',
  )
})

it('says first what was started', () => {
  const facts = {
    version: '1.2.0',
    isPackaged: true,
    flavour: 'appimage' as const,
    isStorePackage: undefined,
    executable: '/tmp/mount/tallyfin',
    dataFolder: '/data',
    args: ['tallyfin://match/1'],
    appImage: '/apps/T.AppImage',
  }
  expect(startLines(facts)).toEqual([
    'Started Tallyfin 1.2.0: executable /tmp/mount/tallyfin, data folder /data, arguments tallyfin://match…',
    'Flavour: the AppImage at /apps/T.AppImage.',
  ])
  const unpacked = { ...facts, flavour: 'deb' as const, isPackaged: false }
  // The AppImage path is still among these facts, but the line for "deb" doesn't read it.
  expect(startLines(unpacked)[1]).toBe('Flavour: run from the source, as Tallyfin (development).')
})
