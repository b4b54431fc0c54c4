// Builds each measurement the way the program itself is built, then runs it in a process of its own.
// `npm run bench -- codecs` runs only those whose name contains "codecs".
import { spawnSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { ensurePackages } from '../scripts/packages.mjs'
import { ensureSystem } from '../scripts/setup.mjs'

await ensurePackages()
ensureSystem()
const { build } = await import('vite')

const folder = dirname(fileURLToPath(import.meta.url))
const outDir = join(folder, '../out/bench')
const wanted = process.argv[2] ?? ''
const all = readdirSync(folder).filter((name) => name.endsWith('.bench.ts'))
const files = all.filter((name) => name.includes(wanted))
if (files.length === 0) {
  const names = all.map((name) => name.replace('.bench.ts', ''))
  console.error(`Nothing is measured under the name "${wanted}". There is: ${names.join(', ')}`)
  process.exitCode = 1
}

for (const file of files) {
  await build({
    configFile: false,
    logLevel: 'warn',
    root: dirname(folder),
    build: { ssr: join(folder, file), outDir, emptyOutDir: false, target: 'node20' },
  })
  const { status } = spawnSync(
    process.execPath,
    ['--expose-gc', join(outDir, file.replace(/\.ts$/, '.js'))],
    {
      stdio: 'inherit',
    },
  )
  if (status !== 0) process.exitCode = 1
}
