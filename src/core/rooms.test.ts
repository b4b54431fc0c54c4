import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize } from 'node:path'
import { expect, it } from 'vitest'

const core = 'src/core'
const architecture = readFileSync('ARCHITECTURE.md', 'utf8')
const order = [...architecture.matchAll(/^\| `(\w+)\/`/gm)].map(([, room]) => room!)

// The title of an alarm's notification is the one that its panel shows.
const allowed = ['alerts/AlertComposer.ts → alarm/AlarmPanelModel']

it('imports only rooms above it in the list of ARCHITECTURE.md', () => {
  const rooms = readdirSync(core, { withFileTypes: true }).filter((entry) => entry.isDirectory())
  expect([...order].sort()).toEqual(rooms.map(({ name }) => name).sort())

  const backwards = sources().flatMap((file) =>
    importsOf(file)
      .filter((target) => order.indexOf(roomOf(target)) > order.indexOf(roomOf(file)))
      .map((target) => `${file} → ${target}`),
  )
  expect(backwards).toEqual(allowed)
})

it('tells the modules of a folder apart by more than capitals, as Windows does not', () => {
  const modules = ['src', 'host', 'service']
    .flatMap((room) =>
      readdirSync(room, { recursive: true, encoding: 'utf8' }).map((file) => join(room, file)),
    )
    .filter((file) => /\.tsx?$/.test(file))
    .map((file) => file.replace(/\.tsx?$/, '').toLowerCase())
  expect(modules.filter((name, place) => modules.indexOf(name) !== place)).toEqual([])
})

/** All but tests, which may look at anything. */
function sources(): string[] {
  const files = readdirSync(core, { recursive: true, encoding: 'utf8' })
  return files
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
}

function importsOf(file: string): string[] {
  const text = readFileSync(join(core, file), 'utf8')
  return [...text.matchAll(/\b(?:from|import)\s*\(?\s*'(\.[^']+)'/g)].map(([, path]) =>
    normalize(join(dirname(file), path!)).replaceAll('\\', '/'),
  )
}

function roomOf(path: string): string {
  return path.split('/')[0]!
}
