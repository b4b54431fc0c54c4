/*
 * Starts and ends the whole program and checks exit codes, output and logs. startWith writes a
 * small script that calls launch and runs it with Node, so that the result of launch shows as the
 * exit code of a process, and start does so without a display. The other starts go through App,
 * whose main process can be changed before the core goes on. Where two starts have to meet or
 * follow each other, they share a data folder.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { Worker } from 'node:worker_threads'
import { expect, onTestFinished, test } from 'vitest'
import { LocalService } from '../service/LocalService'
import { nothingToEndCode } from '../src/main/launch/LaunchTarget'
import { displayChoiceFile } from '../src/main/linux/display'
import { startAgainCode } from '../src/main/linux/sourceStart'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { App } from './App'

/** What `npm start` does once everything is built, on a machine without a display. */
const start = (...args: string[]) =>
  startWith({ DISPLAY: undefined, TALLYFIN_SERVER_BASE_URL: 'http://127.0.0.1:9' }, undefined, ...args)

/** The same, on another runtime than the stand-in. */
function startWith(env: NodeJS.ProcessEnv, runtime: string | undefined, ...args: string[]) {
  const script = join(temporaryFolder(), 'start.mjs')
  // pathToFileURL resolves against the working folder, so the tests have to run from the project's
  // root. Without a runtime, JSON.stringify gives undefined and the script reads launch(undefined,
  // ...).
  const code = `import { launch } from '${pathToFileURL('scripts/launch.mjs')}'
    process.exit(await launch(${JSON.stringify(runtime)}, process.argv.slice(2)))`
  writeFileSync(script, code)
  // A variable set to undefined is left out of the child's environment, which is how start takes
  // DISPLAY away. The given ones come last and so win over x11.
  const child = spawn(process.execPath, [script, ...args], {
    env: { ...process.env, XDG_SESSION_TYPE: 'x11', ...env },
  })
  onTestFinished(() => void child.kill('SIGKILL'))
  // ended listens from the beginning, so an exit that nobody waits for yet isn't missed. It gives
  // the code and the signal.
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
    '[tallyfin] Tallyfin is running already and comes forward. This ends it: npm stop\n',
  )
  first.end()
  // The program answers SIGTERM by quitting: killed by the signal, it would give [null,
  // 'SIGTERM'].
  expect(await first.ended).toEqual([0, null])
  expect(first.output).toContain('Quitting: quit, exit code 0')
  // Nothing that it relies on differs between the runtime and its stand-in.
  expect(first.output).not.toContain('This runtime has no')
})

test('a change of the display server ends the program, whose start runs it again beside the same service', async () => {
  const data = temporaryFolder()
  const app = await App.start({
    data,
    args: ['--route=settings', '--ozone-platform=x11'],
    env: { XDG_SESSION_TYPE: 'wayland' },
  })
  const page = await app.page('app')
  // Runs in the page, first to look for the switch and then, with true, to press it. The input may
  // be labelled by several ids, and ~= matches one among them.
  const findSwitch = (isPressed: boolean) => {
    const elements = Array.from(document.querySelectorAll('main [id]'))
    const title = elements.find(({ textContent }) => textContent === 'Run as a Wayland app')
    const control = document.querySelector<HTMLElement>(`input[aria-labelledby~="${title?.id}"]`)
    if (isPressed) control?.click()
    return control !== null
  }
  await page.until('the switch', findSwitch, false)
  // The page may go before it has answered.
  void page.evaluate(findSwitch, true).catch(() => {})
  expect(await app.ended).toBe(startAgainCode)
  await app.stop()

  // Another program tells how it is started, and whether the service lives. Its first run changes the choice back.
  const runtime = join(data, 'runtime')
  // The click has left true in the choice, so the first run asks to be started again and the
  // second ends with 0. If the service were gone, fetch would reject and the run would end with an
  // error code.
  const program = `#!${process.execPath}
    const { TALLYFIN_SERVER_BASE_URL: service } = process.env
    const choice = ${JSON.stringify(join(data, displayChoiceFile))}
    fetch(service).then(() => {
      console.log(service, ...process.argv.slice(3).filter((arg) => arg !== '--no-sandbox'))
      const isFirst = require('node:fs').readFileSync(choice, 'utf8').includes('true')
      require('node:fs').writeFileSync(choice, '{"wayland":false}')
      process.exitCode = isFirst ? ${startAgainCode} : 0
    })`
  // It is started by its path, so it has to be executable.
  writeFileSync(runtime, program, { mode: 0o755 })
  const session = { XDG_SESSION_TYPE: 'wayland', DISPLAY: ':0', TALLYFIN_SERVER_BASE_URL: '' }
  const folder = `--user-data-dir=${data}`
  const started = startWith(session, runtime, '--ozone-platform=x11', folder, '--hidden')
  expect(await started.ended).toEqual([0, null])
  const runs = started.output.trim().split('\n').slice(-2)
  const [service] = runs[0]!.split(' ')
  // The stored choice decides the platform, not the argument: x11 goes in, and the first run gets
  // wayland. The same address in both lines shows that the service outlived that run.
  expect(runs).toEqual([
    `${service} --ozone-platform=wayland ${folder} --hidden`,
    `${service} --ozone-platform=x11 ${folder}`,
  ])
})

test('each start has a service of its own, unless one runs by itself', async () => {
  const alone = await LocalService.start()
  // A service that answers with an error still counts as running.
  alone.fault({ status: 503 })
  const { url } = alone
  const asked = async () => {
    const service = new Worker('./out/service/start.js', { argv: ['--port', new URL(url).port] })
    // The workers live until the test is over, so the last two run side by side.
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
  // Nothing runs any more, so the same command finds nothing to end.
  expect(await app.startAgain('--exit')).toBe(nothingToEndCode)
})

test.each([
  ['leaves the first window alone until it shows', false, ['shown!', 'asked!']],
  ['has welcomed a newcomer before', true, ['asked!', 'shown!']],
])('the core %s', async (_, firstRun, order) => {
  const app = await App.start({ firstRun })
  await app.main(({ app, net }) => {
    const { fetch } = net
    net.fetch = (...request) => {
      console.log('asked!')
      return fetch.apply(net, request)
    }
    app.on('browser-window-created', (_event, window) => {
      window.once('show', () => console.log('shown!'))
    })
    // The core waits for three seconds at most, and a busy machine may need longer for the window.
    const { setTimeout } = globalThis
    // Just a wait of exactly 3000 ms is stretched, to 60 s; others keep their time.
    const patient = (run: () => void, ms?: number) => setTimeout(run, ms === 3000 ? 60_000 : ms)
    globalThis.setTimeout = Object.assign(patient, setTimeout) as typeof setTimeout
  })
  // The Set keeps the first of each word, and with it the order, however many requests follow.
  // Before any output match gives null, which makes an empty Set.
  await expect.poll(() => [...new Set(app.output.match(/asked!|shown!/g))]).toEqual(order)
})

test('a hidden start comes forward for another one that overtakes it', async () => {
  const app = await App.start({ args: ['--hidden'] })
  await expect.poll(() => app.output).toContain('Started Tallyfin')
  await app.startAgain()
  // This is the check itself: it needs the window that the second start brings forward.
  await app.page('app')
})

test('a program that can not be built says so, and leaves the way to the next start', async () => {
  const data = temporaryFolder()
  const broken = await App.start({ data })
  // These are in place before the app sets its tray's tooltip, which then fails the start. The
  // real box would wait for someone to close it.
  await broken.main(({ dialog, Tray }) => {
    dialog.showErrorBox = (...texts) => console.log(`box: ${texts.join(' | ')}`)
    Tray.prototype.setToolTip = () => {
      throw new Error('No tray')
    }
  })
  expect(await broken.ended).toBe(1)
  expect(broken.output).toContain('box: Tallyfin could not start | Error: No tray')
  expect(broken.log()).toContain('Tallyfin could not start: Error: No tray')
  // On the same data folder: the failed start must not hold on to it.
  const next = await App.start({ data })
  await next.page('app')
})

test('a data folder that can not be made is named, and the start fails', async () => {
  // /dev/null is no folder, so nothing can be made below it, whoever runs the test.
  const started = start('--user-data-dir=/dev/null/data')
  // The exit may come before the last output has been read, so the text is polled for.
  expect(await started.ended).toEqual([1, null])
  await expect
    .poll(() => started.output)
    .toBe("Tallyfin can't make its data folder /dev/null/data: ENOTDIR.\n")
})
