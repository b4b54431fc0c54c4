// What takes the place of all that electron-builder would download, on a machine that can't.
import {
  chmodSync,
  copyFileSync,
  cpSync,
  mkdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { root } from '../../scripts/setup.mjs'

const here = import.meta.dirname

/**
 * Lays out the runtime and the tools, and tells electron-builder of the tools.
 * @returns the runtime's folder
 */
export function layStandIn(folder) {
  rmSync(folder, { recursive: true, force: true })
  process.env.CUSTOM_FPM_PATH = join(here, 'fpm.mjs')
  process.env.APPIMAGE_TOOLS_PATH = layAppImageTools(join(folder, 'appimage'))
  return layRuntime(join(folder, 'runtime'))
}

/** The stand-in in `host/`, where the app finds it under the name of the real one, and a Node.js of its own. */
function layRuntime(folder) {
  for (const empty of ['locales', 'resources']) mkdirSync(join(folder, empty), { recursive: true })
  program(join(here, 'electron.sh'), join(folder, 'electron'))
  program(process.execPath, join(folder, 'node'))
  for (const part of ['host', 'node_modules/electron']) copy(join(root, 'out', part), join(folder, part))
  for (const name of ['x11', '@resvg']) {
    copy(join(root, 'node_modules', name), join(folder, 'node_modules', name))
  }
  return folder
}

function layAppImageTools(folder) {
  for (const empty of ['lib/x64', 'runtimes']) mkdirSync(join(folder, empty), { recursive: true })
  symlinkSync('/usr/bin/desktop-file-validate', join(folder, 'desktop-file-validate'))
  // Quickly rather than small: it doesn't leave this machine.
  const pack = '#!/bin/sh\nexec mksquashfs "$@" -Xcompression-level 1\n'
  writeFileSync(join(folder, 'mksquashfs'), pack, { mode: 0o755 })
  // It says itself where it ends.
  const head = readFileSync(join(here, 'appImageRuntime.sh'), 'utf8')
  writeFileSync(join(folder, 'runtimes/runtime-x64'), head.padEnd(4096, '\n'))
  return folder
}

function program(from, to) {
  copyFileSync(from, to)
  chmodSync(to, 0o755)
}

function copy(from, to) {
  cpSync(from, to, { recursive: true })
}
