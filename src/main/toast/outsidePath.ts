import { win32 } from 'node:path'

/**
 * Where other programs, such as Windows as it draws a notification, find a file of the local data folder. What a Store
 * package writes there lies in a folder of its own, and only the package sees it in the shared one.
 */
export function outsidePath(file: string, executable: string, localAppData: string | undefined): string {
  const [, name, publisher] = /\\WindowsApps\\([^\\_]+)_[^\\]*_([^\\_]+)\\/i.exec(executable) ?? []
  if (!name || !localAppData) return file
  const inside = win32.relative(localAppData, file)
  if (inside.startsWith('..') || win32.isAbsolute(inside)) return file
  return win32.join(localAppData, 'Packages', `${name}_${publisher}`, 'LocalCache', 'Local', inside)
}
