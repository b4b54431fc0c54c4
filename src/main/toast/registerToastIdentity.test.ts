import { expect, it } from 'vitest'
import { type BuildFlavour, identityFor } from '../launch/flavour'
import { registerToastIdentity } from './registerToastIdentity'

/** What a start writes, where every value in `failing` fails. */
async function register(platform: string, flavour: BuildFlavour, isPackaged = true, failing: string[] = []) {
  const written: string[] = []
  const log: string[] = []
  const failures = await registerToastIdentity({
    identity: identityFor(true),
    iconPath: 'C:\\T\\app.png',
    isPackaged,
    flavour,
    platform,
    log: (line) => log.push(line),
    // The command is recorded before it may fail, so `written` lists attempts, not successes.
    run: async (args) => {
      written.push(args.join(' '))
      return failing.some((name) => args.includes(name)) ? 'access denied' : undefined
    },
  })
  return { failures, written, log }
}

it('writes the name, the icon and the activator, whichever of them fails', async () => {
  const key = 'add HKCU\\Software\\Classes\\AppUserModelId\\com.tallyfin.windows /v'
  const { toastActivatorCLSID } = identityFor(true)
  // IconUri fails in the middle, yet CustomActivator is still attempted after it: a failure is
  // counted and logged without ending the loop.
  expect(await register('win32', 'installer', true, ['IconUri'])).toEqual({
    failures: 1,
    written: [
      `${key} DisplayName /t REG_EXPAND_SZ /d Tallyfin /f`,
      `${key} IconUri /t REG_EXPAND_SZ /d C:\\T\\app.png /f`,
      `${key} CustomActivator /t REG_SZ /d ${toastActivatorCLSID} /f`,
    ],
    log: ['Writing the toast identity (IconUri) failed: access denied'],
  })
})

it('writes nothing where Windows knows the program, or there is no Windows', async () => {
  const nothing = { failures: 0, written: [], log: [] }
  expect(await register('linux', 'deb')).toEqual(nothing)
  expect(await register('win32', 'installer', false)).toEqual(nothing)
  // Of these three cases the Store flavour alone logs a reason; the other two return before that
  // check.
  expect(await register('win32', 'store')).toMatchObject({
    ...nothing,
    log: [expect.stringMatching(/^Toast identity: no registry key written, because/)],
  })
})
