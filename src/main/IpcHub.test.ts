/*
 * Runs IpcHub against a mocked electron that keeps the registered handlers in a map and the open
 * windows in a list. A FakePage plays a page from both sides: it asks through those handlers and
 * records what the hub sends it. A fresh hub is registered before each test, and its log lines are
 * gathered in an array. The tests cover who is answered, how failures travel back and which pages
 * hear a broadcast.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { APIError } from '../core/networking/APIError'
import type { AppSnapshot, SnapshotChange } from '../shared/AppSnapshot'
import type { SystemInfo } from '../shared/SystemInfo'
import { IpcHub } from './IpcHub'

const appPage = 'file:///app/index.html'

class FakePage {
  sent: unknown[] = []
  loading = false
  constructor(public url = `${appPage}?view=app`) {}
  isDestroyed = () => false
  isLoading = () => this.loading
  getURL = () => this.url
  send(channel: string, payload: unknown) {
    if (this.url.includes('broken')) throw new Error('Render frame was disposed')
    this.sent.push([channel, payload])
  }

  /**
   * Asks as the page's top frame, which has no parent; the hub answers no other frame.
   */
  ask(channel: string, ...args: unknown[]) {
    return this.askFrom({ url: this.url, parent: null }, channel, ...args)
  }

  /**
   * Takes the frame apart from the page, so that a test can pass a nested frame, or null for one
   * that has closed.
   */
  askFrom(senderFrame: object | null, channel: string, ...args: unknown[]) {
    const answer = electron.handlers.get(channel)
    if (!answer) throw new Error(`No handler registered for '${channel}'`)
    return answer({ sender: this, senderFrame }, ...args)
  }
}

/**
 * Vitest moves vi.mock above the imports, so what its factory uses has to be hoisted as well.
 */
const electron = vi.hoisted(() => ({
  handlers: new Map<string, (event: object, ...args: unknown[]) => Promise<unknown>>(),
  windows: [] as object[],
}))
vi.mock('electron', () => ({
  ipcMain: {
    handle(channel: string, handler: never) {
      // Electron throws here too, so registering twice without the hub's own guard would fail the
      // test.
      if (electron.handlers.has(channel)) throw new Error('Attempted to register a second handler')
      electron.handlers.set(channel, handler)
    },
    removeHandler: (channel: string) => electron.handlers.delete(channel),
  },
  BrowserWindow: { getAllWindows: () => electron.windows },
}))

/**
 * Puts the page into a window that getAllWindows returns. A page made without this belongs to no
 * window.
 */
function windowWith(page: FakePage): FakePage {
  electron.windows.push({ isDestroyed: () => false, webContents: page })
  return page
}

let lines: string[]
let hub: IpcHub
/**
 * Sits in no window and counts as the program's own only through ownViews.
 */
let strip: FakePage

beforeEach(() => {
  lines = []
  // Handlers left by the test before would make register() throw.
  electron.handlers.clear()
  electron.windows = []
  strip = new FakePage(`${appPage}?view=stream`)
  // Rises with each snapshot built, so an answer shows which one it carries.
  let revision = 0
  hub = new IpcHub({
    api: {
      follows: {
        names: ['data'],
        followTeam: async (id: string) => `followed ${id}`,
        fail: () => {
          throw new Error('Tallyfin refused an id.')
        },
        // Rejects instead of throwing; the hub awaits the call inside its try, so both become an
        // answer with ok false.
        load: () => Promise.reject(APIError.http(503)),
      },
    },
    appPage: () => appPage,
    system: () => ({ theme: 'dark' }) as SystemInfo,
    snapshot: (details) => ({ revision: ++revision, details }) as unknown as AppSnapshot,
    ownViews: () => [strip as never],
    log: (line) => lines.push(line),
  })
  hub.register()
})

it('answers a page of the program, failures with their bare message', async () => {
  const page = windowWith(new FakePage())
  expect(await page.ask('system:get')).toEqual({ ok: true, value: { theme: 'dark' } })
  // The revision and the details travel beside the text. Nothing else is in this snapshot, so its
  // JSON is an empty object.
  const value = { revision: 1, details: 'now', text: '{}' }
  expect(await page.ask('snapshot:get', 'now')).toEqual({ ok: true, value })
  expect(await strip.ask('snapshot:get')).toMatchObject({ ok: true, value: { revision: 2 } })
  expect(await page.ask('api:call', 'follows.followTeam', ['fb:1'])).toEqual({
    ok: true,
    value: 'followed fb:1',
  })
  // Each path has to lead to a function of the area's own: names is a list, while toString and
  // constructor are merely inherited. A path that isn't a string is not repeated in the message.
  const failures = [
    ['follows.fail', [], 'Tallyfin refused an id.'],
    ['follows.load', [], 'Server error 503'],
    ['follows.followTeam', 'fb:1', 'The arguments of an API call must be a list.'],
    ['follows.names', [], 'Tallyfin has no function follows.names.'],
    ['follows.toString', [], 'Tallyfin has no function follows.toString.'],
    ['constructor.name', [], 'Tallyfin has no function constructor.name.'],
    ['follows', [], 'Tallyfin has no function follows.'],
    [7, [], 'Tallyfin has no function of that name.'],
  ]
  for (const [path, args, message] of failures) {
    expect(await page.ask('api:call', path, args)).toEqual({ ok: false, message })
  }
})

it('refuses everyone else', async () => {
  const refused = { ok: false, message: 'Refused.' }
  const page = windowWith(new FakePage())
  // Shows the right address, but has a parent and is refused for that.
  const frame = { url: appPage, parent: { url: appPage } }
  expect(await page.askFrom(frame, 'snapshot:get')).toEqual(refused)
  expect(await page.askFrom(null, 'snapshot:get')).toEqual(refused)
  const away = windowWith(new FakePage(`https://example.com/${'a'.repeat(300)}?secret=1`))
  expect(await away.ask('api:call', 'follows.followTeam', ['a'])).toEqual(refused)
  // Has the right address too, but no window holds it.
  expect(await new FakePage().ask('system:get')).toEqual(refused)
  expect(lines).toEqual([
    `Refused an IPC request from ${appPage}`,
    'Refused an IPC request from a closed frame',
    `Refused an IPC request from https://example.com/${'a'.repeat(180)}`,
    `Refused an IPC request from ${appPage}`,
  ])
})

it('tells every page that listens, and goes on where one fails', async () => {
  // Comes first in the list of windows, so the pages after it get the message only if the loop
  // survives the failure.
  const broken = windowWith(new FakePage())
  const away = windowWith(new FakePage('https://example.com/'))
  const loading = windowWith(new FakePage())
  const page = windowWith(new FakePage())
  loading.loading = true
  broken.send = () => {
    throw new Error('gone')
  }
  hub.broadcastSystem({ theme: 'light' } as SystemInfo)
  const message = ['system:changed', { theme: 'light' }]
  // The page that is away shows another address, and the loading one has not asked for anything
  // yet.
  expect([away.sent, loading.sent, page.sent, strip.sent]).toEqual([[], [], [message], [message]])
  expect(lines).toEqual(['Sending system:changed failed'])

  // Once it has asked, what changes before it has loaded would otherwise never reach it.
  await loading.ask('snapshot:get')
  hub.broadcastSnapshot({ revision: 9, state: { isStale: true }, entries: {} } as SnapshotChange)
  // Compared as a string, so the order of the keys counts. The revision stays outside the text.
  const text = '{"state":{"isStale":true},"entries":{}}'
  expect(loading.sent).toEqual([['snapshot:changed', { revision: 9, text }]])
})

// The hub is registered already, so the second call has to return before it reaches ipcMain.
it('answers nobody once disposed, and registers and disposes once', () => {
  hub.register()
  hub.dispose()
  hub.dispose()
  expect(electron.handlers.size).toBe(0)
})
