import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { Worker } from 'node:worker_threads'
import { expect, onTestFinished, test } from 'vitest'
import { LocalService } from '../service/LocalService'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App } from './App'

/** What `npm start` does once everything is built, on a machine without a display. */
function start(...args: string[]) {
  const { DISPLAY: _, ...env } = process.env
  const code = `import { launch } from './scripts/launch.mjs'
    process.exit(await launch(undefined, process.argv.slice(1)))`
  const child = spawn(process.execPath, ['--input-type=module', '-e', code, '--', ...args], {
    env: { ...env, TALLYFIN_SERVER_BASE_URL: 'http://127.0.0.1:9' },
  })
  onTestFinished(() => void child.kill('SIGKILL'))
  const started = { output: '', ended: once(child, 'exit'), end: () => child.kill('SIGTERM') }
  for (const stream of [child.stdout, child.stderr]) {
    stream.setEncoding('utf8').on('data', (text: string) => {
      started.output += text
    })
  }
  return started
}

test('a second start brings the first one forward, says how to end it, and leaves it running', async () => {
  const folder = `--user-data-dir=${temporaryFolder()}`
  const first = start(folder)
  await expect.poll(() => first.output).toContain('Tallyfin runs on the virtual display')
  const second = start(folder)
  expect(await second.ended).toEqual([0, null])
  expect(second.output).toBe(
    '[tallyfin] Tallyfin is running already and comes forward. "npm start -- --exit" ends it.\n',
  )
  first.end()
  expect(await first.ended).toEqual([0, null])
  expect(first.output).toContain('Quitting: quit, exit code 0')
  // Nothing that it relies on differs between the runtime and its stand-in.
  expect(first.output).not.toContain('This runtime has no')
})

test('each start has a service of its own, unless one runs by itself', async () => {
  const alone = await LocalService.start()
  alone.fault({ status: 503 })
  const { url } = alone
  const asked = async () => {
    const service = new Worker('./out/service/start.js', { argv: ['--port', new URL(url).port] })
    onTestFinished(() => void service.terminate())
    const [address] = await once(service, 'message')
    return address
  }
  expect(await asked()).toBe(url)
  await alone.stop()
  expect(await asked()).not.toBe(await asked())
})

test('told to end while it starts, it begins nothing more', async () => {
  const app = await App.start()
  await expect.poll(() => app.output).toContain('Started Tallyfin')
  await app.startAgain('--exit')
  expect(await app.ended).toBe(0)
  expect(app.log().at(-1)).toBe('Quitting: quit, exit code 0')
})

test('a hidden start comes forward for another one that overtakes it', async () => {
  const app = await App.start({ args: ['--hidden'] })
  await expect.poll(() => app.output).toContain('Started Tallyfin')
  await app.startAgain()
  await app.page('app')
})

test('a program that can not be built says so, and leaves the way to the next start', async () => {
  const data = temporaryFolder()
  const broken = await App.start({ data })
  await broken.main(({ dialog, Tray }) => {
    dialog.showErrorBox = (...texts) => console.log(`box: ${texts.join(' | ')}`)
    Tray.prototype.setToolTip = () => {
      throw new Error('No tray')
    }
  })
  expect(await broken.ended).toBe(1)
  expect(broken.output).toContain('box: Tallyfin could not start | Error: No tray')
  expect(broken.log()).toContain('Tallyfin could not start: Error: No tray')
  const next = await App.start({ data })
  await next.page('app')
})

test('a data folder that can not be made is named, and the start fails', async () => {
  const started = start('--user-data-dir=/dev/null/data')
  expect(await started.ended).toEqual([1, null])
  await expect
    .poll(() => started.output)
    .toBe("Tallyfin can't make its data folder /dev/null/data: ENOTDIR.\n")
})
