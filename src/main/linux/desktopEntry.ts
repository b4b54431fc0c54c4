/** The desktop files of every Linux package bear this id, and so do the windows' classes. */
export const linuxDesktopId = 'com.tallyfin.Tallyfin'
export const linuxIconName = 'tallyfin'

export interface DesktopAction {
  id: string
  name: string
  command: string
}

/** A desktop file, its keys in the order given. */
export function desktopEntryText(
  fields: Readonly<Record<string, string>>,
  actions: readonly DesktopAction[] = [],
): string {
  const main = [
    '[Desktop Entry]',
    ...Object.entries(fields).map(([key, value]) => `${key}=${escapeValue(value)}`),
  ]
  if (actions.length > 0) main.push(`Actions=${actions.map(({ id }) => id).join(';')};`)
  const groups = actions.map(({ id, name, command }) => [
    `[Desktop Action ${id}]`,
    `Name=${escapeValue(name)}`,
    `Exec=${escapeValue(command)}`,
  ])
  return [main, ...groups].map((lines) => `${lines.join('\n')}\n`).join('\n')
}

/** A program's path as a command line of a desktop file names it. */
export function quoteExecPath(path: string): string {
  if (/[\r\n]/.test(path)) {
    throw new Error('A desktop file cannot name a program whose path holds a line break.')
  }
  return `"${path.replace(/[\\"`$]/g, '\\$&').replaceAll('%', '%%')}"`
}

/** The program that an entry starts, if it was written as here. */
export function programOf(entry: string): string | undefined {
  const value = /^Exec=(.*)$/m.exec(entry)?.[1] ?? ''
  const command = value.replace(/\\(.)/g, (_, letter) => (letter === 't' ? '\t' : letter))
  const [, path] = /^"((?:\\.|[^"\\])*)"/.exec(command) ?? []
  return path?.replace(/\\(.)/g, '$1').replaceAll('%%', '%')
}

const escapes: Record<string, string> = { '\\': '\\\\', '\n': '\\n', '\r': '\\r', '\t': '\\t' }

function escapeValue(value: string): string {
  return value.replace(/[\\\n\r\t]/g, (character) => escapes[character]!)
}
