// Lays among the resources what isn't kept in the repository: flags and type from packages, the sounds and
// the rendered icons.
// The build runs it. `node scripts/resources.mjs FOLDER` lays them elsewhere.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { iconFiles } from './icons.mjs'
import { root } from './setup.mjs'
import { soundFiles } from './sounds.mjs'

const folder = process.argv[2] ?? join(root, 'resources')
const flags = join(root, 'node_modules/flag-icons')
const archivo = join(root, 'node_modules/@fontsource-variable/archivo')

for (const name of readdirSync(join(flags, 'flags/4x3')))
  copy(join(flags, 'flags/4x3', name), `flags/${name}`)
copy(join(flags, 'LICENSE'), 'flags/LICENSE.txt')

// One variable font holds every width and weight; each face of the plate is one point of it.
const sheet = readFileSync(join(archivo, 'wdth.css'), 'utf8')
const faces = [
  ['Archivo Condensed', 700, '62%'],
  ['Archivo Condensed', 900, '62%'],
  ['Archivo Expanded', 800, '125%'],
  ['Archivo Expanded', 900, '125%'],
  ['Archivo', 700, '100%'],
].map(([family, weight, width]) =>
  sheet
    .replace(/font-family:.*;/g, `font-family: '${family}';`)
    .replace(/font-weight:.*;/g, `font-weight: ${weight};`)
    .replace(/font-stretch:.*;/g, `font-stretch: ${width};`)
    .replace(/font-display:.*;/g, 'font-display: block;')
    .replaceAll('./files/', './'),
)
put('fonts/archivo.css', `${faces.join('\n\n')}\n`)
for (const [, name] of sheet.matchAll(/files\/([\w-]+\.woff2)/g))
  copy(join(archivo, 'files', name), `fonts/${name}`)
copy(join(archivo, 'LICENSE'), 'fonts/OFL.txt')

for (const [name, content] of soundFiles()) put(`sounds/${name}`, content)
for (const [name, content] of iconFiles()) put(name, content)

function copy(from, to) {
  put(to, readFileSync(from))
}

/** Leaves a file alone that is right already: another build or a running app may be reading it. */
function put(name, content) {
  const path = join(folder, name)
  try {
    if (readFileSync(path).equals(Buffer.from(content))) return
  } catch {
    mkdirSync(dirname(path), { recursive: true })
  }
  writeFileSync(path, content)
}
