/*
 * Runs the build script in a temporary folder and checks which build tools start after which
 * source change. The tools there only append their names to a file called done, and so does the
 * running program's end command, which makes the order visible. The test doesn't empty that file,
 * so each expectation repeats the whole sequence so far and only its tail is new.
 */
import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { promisify } from 'node:util'
import { expect, onTestFinished, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder.ts'

/** A clone whose tools only note that they were called. */
function clone() {
  const folder = temporaryFolder()
  const write = (name, content) => {
    mkdirSync(dirname(join(folder, name)), { recursive: true })
    writeFileSync(join(folder, name), content)
  }
  cpSync('scripts', join(folder, 'scripts'), { recursive: true })
  write('package.json', '{"type": "module", "engines": {"node": ">=18"}}')
  write('package-lock.json', '{}')
  for (const name of ['electron-vite', 'vite']) {
    write(`node_modules/${name}/package.json`, '{"bin": "tool.cjs"}')
    write(`node_modules/${name}/tool.cjs`, `require('node:fs').appendFileSync('done', '${name} ')`)
  }
  return { folder, write, done: () => readFileSync(join(folder, 'done'), 'utf8') }
}

test('the running program ends before its pages are built anew, and only then', async () => {
  const { folder, write, done } = clone()
  const build = () => promisify(execFile)(process.execPath, ['scripts/build.mjs'], { cwd: folder })
  await build()
  expect(done()).toBe('electron-vite vite vite ')

  write('out/main/index.js', '')
  // Its process.pid is read in the spawned program, so the announced command writes "end " and
  // then kills that very program.
  const code = `import('./scripts/runningApp.mjs').then(({ announce }) => {
    announce({ command: ['sh', '-c', 'printf "end " >> done; kill ' + process.pid] })
    process.on('SIGTERM', () => process.exit())
    setInterval(() => console.log('runs'), 100)
  })`
  const program = spawn(process.execPath, ['-e', code], { cwd: folder })
  onTestFinished(() => void program.kill())
  // The first output comes after announce was called, so the next build can find the program.
  await once(program.stdout, 'data')
  // A change under host adds a single vite and no "end": the program keeps running.
  write('host/Tray.ts', '')
  await build()
  expect(done()).toBe('electron-vite vite vite vite ')

  write('src/main/start.ts', '')
  const { stdout } = await build()
  expect(done()).toBe('electron-vite vite vite vite end electron-vite ')
  expect(stdout).toBe('The running Tallyfin has ended, as it is built anew.\nBuilding the app …\n')
})
