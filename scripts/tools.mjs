// Where the tools' own scripts lie. Node.js runs them the same way on every system, without a shell.
import { existsSync, readFileSync } from 'node:fs'
import { join, posix, win32 } from 'node:path'

/** The script behind a command of an installed package. */
export function toolScript(root, command) {
  const names = { biome: '@biomejs/biome', tsc: 'typescript' }
  const folder = join(root, 'node_modules', names[command] ?? command)
  const { bin } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  return join(folder, typeof bin === 'string' ? bin : bin[command])
}

/** The script of `npm`: the one that started us, else the one that came with this Node.js. */
export function npmScript({ platform, execPath, env }, exists = existsSync) {
  const { dirname, join } = platform === 'win32' ? win32 : posix
  const folder = dirname(execPath)
  const places = [
    // Other package managers set the variable too, and read another lock file.
    ...(/\bnpm-cli\.c?js$/.test(env.npm_execpath ?? '') ? [env.npm_execpath] : []),
    join(folder, 'node_modules/npm/bin/npm-cli.js'),
    join(folder, '../lib/node_modules/npm/bin/npm-cli.js'),
    // Where Debian's own package puts it.
    join(folder, '../share/nodejs/npm/bin/npm-cli.js'),
  ]
  return places.find(exists)
}
