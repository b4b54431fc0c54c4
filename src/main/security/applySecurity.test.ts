/*
 * Drives the real page, link and stream rules through a fake Electron, and judges them by what the
 * fakes recorded. Before each test applySecurity registers its listener on a new app and its
 * handlers on a new default session. Creating a FakePage then announces it to that app, which
 * locks it as a page of the program or, where its session has a stream rule, as a stream page. The
 * tests emit navigations and call the stored handlers, then compare the addresses opened and the
 * lines logged, which are shared by all parts of a test.
 */
import { EventEmitter } from 'node:events'
import { beforeEach, expect, it, vi } from 'vitest'
import { applySecurity } from './applySecurity'
import { openExternal } from './links'
import { streamSession } from './streamSession'

class FakeSession extends EventEmitter {
  /**
   * Filled in by whoever sets the handler, so asking a session that nobody has locked throws.
   */
  asks!: (contents: unknown, permission: string, answer: (granted: boolean) => void) => void
  requests!: (request: object, answer: (response: { cancel: boolean }) => void) => void
  setPermissionRequestHandler = (handler: FakeSession['asks']) => {
    this.asks = handler
  }
  setPermissionCheckHandler() {}
  setDevicePermissionHandler() {}
  webRequest = {
    onBeforeRequest: (handler: FakeSession['requests']) => {
      this.requests = handler
    },
  }

  /**
   * Needs a handler that answers before it returns: the first answer is read at once.
   */
  grants(permission: string): boolean {
    const answer = vi.fn()
    this.asks({}, permission, answer)
    return answer.mock.calls[0]![0]
  }

  /**
   * Without a webContentsId the request counts as one that no page made.
   */
  sends(url: string, webContentsId?: number): boolean {
    const answer = vi.fn()
    this.requests({ url, webContentsId }, answer)
    return !answer.mock.calls[0]![0].cancel
  }
}

class FakePage extends EventEmitter {
  opens!: (details: { url: string }) => { action: string }
  setWindowOpenHandler = (handler: FakePage['opens']) => {
    this.opens = handler
  }

  constructor(readonly session: FakeSession) {
    super()
    // Listeners judge the page by its session here, so applySecurity must have run and a stream's
    // session must have its rule by now.
    electron.app.emit('web-contents-created', {}, this)
  }

  /** Whether the page may go there. */
  goes(event: string, url: string, depth = 0): boolean {
    let frame: object | null = { parent: null }
    // Each round puts the frame one level deeper: depth 2 gives a frame with two parents above it,
    // which is what depthOf counts.
    for (let i = 0; i < depth; i++) frame = { parent: frame }
    const preventDefault = vi.fn()
    this.emit(event, { url, isMainFrame: depth === 0, frame, preventDefault })
    // An event that nobody listens to counts as allowed too.
    return preventDefault.mock.calls.length === 0
  }
}

/**
 * Hoisted because vi.mock is moved above the imports, and its factory reads this object.
 */
const electron = vi.hoisted(() => ({
  app: undefined as never as EventEmitter & { isPackaged: boolean },
  defaultSession: undefined as never as FakeSession,
  opened: [] as string[],
  /** What the program that opened the last of them was given. */
  environment: {} as NodeJS.ProcessEnv,
}))
vi.mock('electron', () => ({
  // A getter, so that modules which imported electron once still meet the app that beforeEach
  // makes for each test.
  get app() {
    return electron.app
  },
  session: {
    get defaultSession() {
      return electron.defaultSession
    },
    fromPartition: () => new FakeSession(),
  },
  shell: {
    async openExternal(address: string) {
      // Throws before anything is recorded, so a failed opening leaves both the list and the
      // environment as they were.
      if (address.includes('broken')) throw new Error('no browser')
      electron.opened.push(address)
      // A copy, since process.env is expected to have its former values again once the opening is
      // over.
      electron.environment = { ...process.env }
    },
  },
}))

let lines: string[]
const log = (line: string) => lines.push(line)
const page = 'file:///app/index.html'

beforeEach(async () => {
  lines = []
  electron.opened = []
  electron.defaultSession = new FakeSession()
  // A new emitter drops the listeners of the test before. The program counts as packaged because
  // mayRequest lets everything through otherwise.
  electron.app = Object.assign(new EventEmitter(), { isPackaged: true, whenReady: async () => {} })
  applySecurity({ appPage: () => page, serviceAddress: () => 'https://service.example', log })
  // The default session is locked in a callback of whenReady, which gets its turn here.
  await Promise.resolve()
})

it('keeps a page of the program where it is and sends its links to the browser', async () => {
  const contents = new FakePage(electron.defaultSession)
  expect(contents.goes('will-navigate', `${page}?view=bar`)).toBe(true)
  expect(contents.goes('will-navigate', 'https://example.com/a?b=c')).toBe(false)
  // Leaves two log lines: the navigation is refused first, then the browser refuses the same
  // address as a link.
  expect(contents.goes('will-redirect', 'javascript:alert(1)')).toBe(false)
  // Inside a subframe a foreign address is stopped without a log line and without opening the
  // browser, for navigations and redirects alike.
  expect(contents.goes('will-frame-navigate', 'https://example.com/', 1)).toBe(false)
  expect(contents.goes('will-redirect', 'https://example.com/', 1)).toBe(false)
  expect(contents.opens({ url: 'https://example.com/new' })).toEqual({ action: 'deny' })
  // The browser gets the whole address with its query, while the log has it cut off.
  expect(electron.opened).toEqual(['https://example.com/a?b=c', 'https://example.com/new'])
  expect(lines).toEqual([
    'Refused navigation to https://example.com/a',
    'Refused navigation to javascript:alert(1)',
    'Refused to open a link outside the app: javascript:alert(1)',
  ])
})

it('gives the pages no permission and no port of this computer', () => {
  const asked = ['clipboard-sanitized-write', 'clipboard-read', 'media', 'notifications']
  expect(asked.filter((permission) => electron.defaultSession.grants(permission))).toEqual([])
  expect(electron.defaultSession.sends('http://127.0.0.1:631/?a', 1)).toBe(false)
  // The same port is open to the main process, whose requests carry no page id.
  expect(electron.defaultSession.sends('http://127.0.0.1:631/')).toBe(true)
  // The four refused permissions leave no line: the default session turns them down silently.
  expect(lines).toEqual(['Refused a request to a local port: http://127.0.0.1:631/'])
})

it('holds the stream player on its match', () => {
  const rule = (address: string) => address === 'https://service.example/embed'
  // Comes before the page, because making the session stores the rule by which the page is
  // recognised as a stream's.
  const session = streamSession(rule, () => 'https://service.example', log) as unknown as FakeSession
  const contents = new FakePage(session)
  expect(contents.goes('will-navigate', 'https://service.example/embed')).toBe(true)
  expect(contents.goes('will-navigate', 'https://login.example/')).toBe(false)
  // At depth 1 the address must be of a listed player origin. At depth 2 any https host outside
  // the local network will do, so ads.example is refused in the one and allowed in the other.
  expect(contents.goes('will-frame-navigate', 'https://player.twitch.tv/', 1)).toBe(true)
  expect(contents.goes('will-frame-navigate', 'https://ads.example/', 1)).toBe(false)
  expect(contents.goes('will-frame-navigate', 'https://ads.example/', 2)).toBe(true)
  expect(contents.opens({ url: 'https://ads.example/' })).toEqual({ action: 'deny' })
  expect(session.grants('fullscreen')).toBe(true)
  expect(session.grants('media')).toBe(false)
  // Whatever made it.
  expect(session.sends('http://ads.example/')).toBe(false)
  const preventDefault = vi.fn()
  session.emit('will-download', { preventDefault }, { getURL: () => 'https://ads.example/a.exe?id=1' })
  expect(preventDefault).toHaveBeenCalled()
  // Unlike a page of the program, a stream hands no refused address to the browser.
  expect(electron.opened).toEqual([])
  expect(lines).toEqual([
    'Refused a stream navigation to https://login.example/',
    'Refused a stream frame on https://ads.example/',
    'Refused a stream window for https://ads.example/',
    "Refused the stream's request for media",
    'Refused a stream request to http://ads.example/',
    'Refused a stream download of https://ads.example/a.exe',
  ])
})

// Each row is a link, whether it opens, and the line logged. The slash row matters because the URL
// parser would read "path" as the host, so the pattern has to refuse it first. The row with the
// notifications page holds on systems other than Windows, where the address is known but can't be
// opened.
it.each([
  [' HTTPS://Example.com/A ', true, undefined],
  ['https://user@example.com/', false, 'Refused to open a link outside the app: https://user@example.com/'],
  ['https:///path', false, 'Refused to open a link outside the app: https:///path'],
  ['http://example.com/?token=1', false, 'Refused to open a link outside the app: http://example.com/'],
  ['MS-Settings:Notifications', false, 'Windows Settings is not on this system: ms-settings:notifications'],
  ['ms-settings:display', false, 'Refused to open a link outside the app: ms-settings:display'],
  ['https://broken.example/', false, 'Opening https://broken.example/ failed: Error: no browser'],
])('opens "%s": %s', async (link, opens, line) => {
  expect(await openExternal(link, log)).toBe(opens)
  expect(lines).toEqual(line ? [line] : [])
  // Trimmed, with scheme and host in lower case; the path keeps its capital.
  if (opens) expect(electron.opened).toEqual(['https://example.com/A'])
})

it('starts a browser with nothing that belongs to the runtime or to the AppImage', async () => {
  // The mount is /tmp/.mount_a, and /tmp/.mount_abc is a different directory that merely begins
  // alike. PATH therefore goes from four entries to two, and LD_LIBRARY_PATH, left with none, is
  // expected to be gone altogether.
  const paths = {
    LD_LIBRARY_PATH: '/tmp/.mount_a/usr/lib',
    PATH: '/tmp/.mount_a:/tmp/.mount_a/usr/sbin:/tmp/.mount_abc:/usr/bin',
    XDG_DATA_DIRS: '/tmp/.mount_a/usr/share/:/usr/share/',
  }
  // Read before the stubs, as the browser is to get this earlier value and not 'changed'.
  const { GTK_MODULES } = process.env
  const runtime = { GTK_MODULES: 'changed', CHROME_DESKTOP: 'com.tallyfin.Tallyfin.desktop' }
  const inside = { ...paths, ...runtime, APPDIR: '/tmp/.mount_a' }
  for (const [name, value] of Object.entries(inside)) vi.stubEnv(name, value)
  const outside = { PATH: '/tmp/.mount_abc:/usr/bin', XDG_DATA_DIRS: '/usr/share/' }
  for (const link of ['https://example.com/', 'https://broken.example/']) {
    await openExternal(link, log)
    expect(electron.environment).toMatchObject(outside)
    for (const name of ['LD_LIBRARY_PATH', 'APPDIR', 'CHROME_DESKTOP']) {
      expect(electron.environment).not.toHaveProperty(name)
    }
    expect(electron.environment.GTK_MODULES).toBe(GTK_MODULES)
    // Must hold after the failed opening as well, so the second link proves that the environment
    // is put back when the shell throws.
    expect(process.env).toMatchObject(inside)
  }
  vi.unstubAllEnvs()
})
