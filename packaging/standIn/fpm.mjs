#!/usr/bin/env node
// Makes a Debian package by the system's own tool, from the command line that electron-builder has for `fpm`.
import { execFileSync } from 'node:child_process'
import { copyFileSync, cpSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { parseArgs } from 'node:util'

const text = { type: 'string' }
/**
 * Parsing is strict by default and throws on an option that isn't declared, so some stand here
 * that nothing below reads, such as `force` and `deb-compression`. Those with `multiple` gather
 * into arrays.
 */
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    ...{ s: { ...text, short: 's' }, t: { ...text, short: 't' }, force: { type: 'boolean' } },
    ...{ name: text, version: text, architecture: text, maintainer: text, vendor: text, url: text },
    ...{ description: text, license: text, package: text },
    ...{ 'after-install': text, 'after-remove': text },
    ...{ 'deb-compression': text, 'deb-priority': text, 'deb-recommends': { ...text, multiple: true } },
    depends: { ...text, short: 'd', multiple: true },
  },
})

const temporary = mkdtempSync(join(tmpdir(), 'deb-'))
// Its mode goes into the package, and the temporary folder is nobody else's.
const folder = join(temporary, 'content')
try {
  for (const pair of positionals) {
    // The last equals sign divides source from target: `/build/a=b/=/opt/Tallyfin` copies
    // `/build/a=b/` to `opt/Tallyfin` inside `folder`.
    const at = pair.lastIndexOf('=')
    const to = join(folder, pair.slice(at + 1))
    mkdirSync(dirname(to), { recursive: true })
    // Without `verbatimSymlinks`, relative links would be rewritten to absolute paths on this
    // machine and break once installed.
    cpSync(pair.slice(0, at), to, { recursive: true, verbatimSymlinks: true })
  }
  writeControl(join(folder, 'DEBIAN'))
  // Quickly rather than small: it doesn't leave this machine.
  const build = ['--root-owner-group', '-Zgzip', '-z1', '--build', folder, values.package]
  execFileSync('dpkg-deb', build, { stdio: ['ignore', 'ignore', 'inherit'] })
} finally {
  // Runs after a failure too, and the error still ends the script.
  rmSync(temporary, { recursive: true, force: true })
}

function writeControl(control) {
  const fields = {
    Package: values.name,
    Version: values.version,
    Architecture: values.architecture,
    Maintainer: values.maintainer,
    Homepage: values.url,
    Priority: values['deb-priority'],
    Depends: values.depends?.join(', '),
    Recommends: values['deb-recommends']?.join(', '),
    Description: values.description.trim(),
  }
  mkdirSync(control, { recursive: true })
  // An option that wasn't given yields undefined and its line is dropped: without `deb-recommends`
  // there is no `Recommends` line. The description is trimmed because an empty line would end the
  // control paragraph.
  const lines = Object.entries(fields).map(([name, value]) => value && `${name}: ${value}\n`)
  writeFileSync(join(control, 'control'), lines.filter(Boolean).join(''))
  copyFileSync(values['after-install'], join(control, 'postinst'))
  copyFileSync(values['after-remove'], join(control, 'postrm'))
  // `dpkg-deb` refuses maintainer scripts that aren't executable, and the copies have the modes of
  // their sources.
  for (const script of ['postinst', 'postrm']) execFileSync('chmod', ['755', join(control, script)])
}
