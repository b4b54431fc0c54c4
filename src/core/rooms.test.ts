/*
 * Guards the layout of the source tree by reading the files themselves. The first test takes the
 * order of the rooms from the tables in ARCHITECTURE.md and looks for imports that point further
 * down the list; the second looks for module paths that differ by case alone. Paths are relative,
 * so the tests have to run from the root of the repository.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize } from 'node:path'
import { expect, it } from 'vitest'

const architecture = readFileSync('ARCHITECTURE.md', 'utf8')

/** Each house, and what in it may look down. */
const houses: [string, (file: string, target: string) => boolean][] = [
  // The title of an alarm's notification is the one that its panel shows.
  ['src/core', (file, target) => file === 'alerts/AlertComposer.ts' && target === 'alarm/AlarmPanelModel'],
  ['src/main', () => false],
  ['src/renderer/src', (file) => file === 'app/navigation/screenFor.tsx'],
]

it.each(houses)(
  '%s: a room imports only rooms above it in the list of ARCHITECTURE.md',
  (house, mayLookDown) => {
    const list = architecture.split(`## The rooms of \`${house}\``)[1]!.split('\n## ')[0]!
    const order = [...list.matchAll(/^\| `(\w+)\/`/gm)].map(([, room]) => room!)
    const rooms = readdirSync(house, { withFileTypes: true }).filter((entry) => entry.isDirectory())
    // Both sides are sorted: a folder missing from the list fails, and so does a listed room
    // without a folder.
    expect([...order].sort()).toEqual(rooms.map(({ name }) => name).sort())

    const place = (path: string) => order.indexOf(path.split('/')[0]!)
    // A file that lies directly in the house has place -1 and is exempt. With rooms a, b in that
    // order, an import of b from a is reported, one of a from b isn't.
    const backwards = sourcesOf(house).flatMap((file) =>
      importsOf(house, file)
        .filter((target) => place(file) >= 0 && place(target) > place(file) && !mayLookDown(file, target))
        .map((target) => `${file} → ${target}`),
    )
    expect(backwards).toEqual([])
  },
)

it('tells the modules of a folder apart by more than capitals, as Windows does not', () => {
  const modules = ['src', 'host', 'service']
    .flatMap((room) =>
      readdirSync(room, { recursive: true, encoding: 'utf8' }).map((file) => join(room, file)),
    )
    .filter((file) => /\.tsx?$/.test(file))
    .map((file) => file.replace(/\.tsx?$/, '').toLowerCase())
  // A name whose first occurrence is elsewhere is a duplicate. Extensions are gone, so X.ts beside
  // x.tsx counts too.
  expect(modules.filter((name, place) => modules.indexOf(name) !== place)).toEqual([])
})

/** All but tests, which may look at anything. */
function sourcesOf(house: string): string[] {
  const files = readdirSync(house, { recursive: true, encoding: 'utf8' })
  return files
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file))
}

function importsOf(house: string, file: string): string[] {
  // Finds relative paths in single quotes, after from, import or import(. In
  // rewards/RewardCopy.ts, '../text/RenderText' becomes text/RenderText.
  const text = readFileSync(join(house, file), 'utf8')
  return [...text.matchAll(/\b(?:from|import)\s*\(?\s*'(\.[^']+)'/g)].map(([, path]) =>
    normalize(join(dirname(file), path!)).replaceAll('\\', '/'),
  )
}
