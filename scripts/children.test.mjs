/*
 * Starts a program that starts a hanging one through startChild, then sends SIGINT until both have
 * ended.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { expect, test } from 'vitest'

test('a program that hangs ends when Ctrl+C is pressed again', async () => {
  // It prints only after its SIGTERM handler is set, so the first output means that it can be
  // asked.
  const hanging = `process.on('SIGTERM', () => console.log('asked')); setTimeout(() => {}, 60_000); console.log('runs')`
  const code = `import('./scripts/children.mjs').then(({ startChild }) => {
    const child = startChild(process.execPath, ['-e', ${JSON.stringify(hanging)}], {}, () => child.kill())
  })`
  const starter = spawn(process.execPath, ['-e', code], { stdio: ['ignore', 'pipe', 'inherit'] })
  const output = starter.stdout.setEncoding('utf8')
  await once(output, 'data')
  starter.kill('SIGINT')
  expect(await once(output, 'data')).toEqual(['asked\n'])
  // Presses within a second of the first are ignored, hence the repeating.
  const pressing = setInterval(() => starter.kill('SIGINT'), 100)
  // Both have ended when nobody can write any more.
  expect(await once(starter, 'close')).toEqual([130, null])
  clearInterval(pressing)
})
