/*
 * Checks that an AppImage gets a menu entry and an icon under a data home, and that an entry is
 * removed once its program has gone. Files are really written, below temporary folders, while the
 * command runner and the scheme registration are passed in, so the desktop of whoever runs the
 * tests isn't touched. What gets logged is collected in an array and compared as well.
 */
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { appImageDesktopEntry, integrateAppImage, removeDeadEntry } from './appImage'
import { quoteExecPath } from './desktopEntry'

function integrate(appImage: string, icon: string, dataHome: string, log: string[]) {
  return integrateAppImage({
    appImage,
    dataHome,
    icon,
    // Fails on every call, as if the program were not installed. The expected answer still reports
    // both files and the registration, so this failure may only be logged.
    run: async (program, args) => {
      throw new Error(`${program} ${args} is missing`)
    },
    registerScheme: () => true,
    log: (line) => log.push(line),
  })
}

it('writes a menu entry that names the AppImage itself, with the icon', async () => {
  const home = temporaryFolder()
  const icon = join(home, 'source.png')
  writeFileSync(icon, 'png')
  const log: string[] = []
  const answer = await integrate('/my apps/100%/$T.AppImage', icon, home, log)
  const entry = join(home, 'applications/com.tallyfin.Tallyfin.desktop')
  const copy = join(home, 'icons/hicolor/512x512/apps/tallyfin.png')
  expect(answer).toEqual({ written: [entry, copy], registered: true })
  expect(existsSync(copy)).toBe(true)
  // The file holds "%%" for the percent sign, as a single one would begin a field code such as %U.
  // The dollar sign is escaped for the quoted argument, and that backslash is doubled again for
  // the string value, so two backslashes stand in the file and four in this literal.
  const program = '"/my apps/100%%/\\\\$T.AppImage" --ozone-platform=x11'
  expect(readFileSync(entry, 'utf8')).toBe(`[Desktop Entry]
Type=Application
Name=Tallyfin
Exec=${program} %U
Icon=tallyfin
Terminal=false
Categories=Utility;
MimeType=x-scheme-handler/tallyfin;
StartupWMClass=com.tallyfin.Tallyfin
Actions=QuickView;Quit;

[Desktop Action QuickView]
Name=Quick view
Exec=${program} --route=flyout

[Desktop Action Quit]
Name=Quit Tallyfin
Exec=${program} --exit
`)
  expect(log).toEqual([
    `Updating the desktop database failed, which changes nothing else: Error: update-desktop-database ${join(home, 'applications')} is missing`,
  ])
})

it('does without an icon, but never names a path with a line break', async () => {
  const home = temporaryFolder()
  const log: string[] = []
  const { written } = await integrate('/T.AppImage', join(home, 'none.png'), home, log)
  expect(written).toHaveLength(1)
  expect(log[0]).toBe("The AppImage's icon was not found, so the menu entry has no icon")
  expect(() => quoteExecPath('/a\nExec=evil')).toThrow(
    'A desktop file cannot name a program whose path holds a line break.',
  )
})

it('removes a menu entry whose program has gone, and no other', () => {
  const home = temporaryFolder()
  // The name mixes quotes, a tab, a percent sign, a backslash, a dollar sign and a backquote, so
  // the path can be found again only if each escape is undone exactly.
  const program = join(home, 'my "apps"\t100%u \\$T`.AppImage')
  const entry = join(home, 'applications/com.tallyfin.Tallyfin.desktop')
  const log: string[] = []
  // Overwrites the entry, runs the removal and tells whether the file survived. The applications
  // folder must exist by then.
  const isLeft = (text: string) => {
    writeFileSync(entry, text)
    removeDeadEntry(home, (line) => log.push(line))
    return existsSync(entry)
  }
  // With no applications folder yet, the removal must simply return without throwing.
  removeDeadEntry(home, (line) => log.push(line))
  mkdirSync(join(home, 'applications'))
  writeFileSync(program, '')
  expect(isLeft(appImageDesktopEntry(program))).toBe(true)
  rmSync(program)
  // What a person has written stays, wherever its program is.
  const own = ['tallyfin --hidden', '/media/usb/T.AppImage', '"/media/usb/my\\napps/T.AppImage" %U']
  const entries = own.map((command) => `[Desktop Entry]\nExec=${command}\n`)
  // A generated entry with one changed category counts as a person's own, although its program is
  // gone.
  entries.push(appImageDesktopEntry(program).replace('Utility;', 'Game;'))
  // Keeps the entries that were removed, so an empty list means that all of them stayed.
  expect(entries.filter((text) => !isLeft(text))).toEqual([])
  expect(log).toEqual([])
  // The same entry without the edit is removed, and the log names the path unescaped.
  expect(isLeft(appImageDesktopEntry(program))).toBe(false)
  expect(log).toEqual([`Removed the menu entry of ${program}, which has gone`])
})
