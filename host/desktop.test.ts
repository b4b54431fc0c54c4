/*
 * Runs the host's windows on an X display and checks what a person would meet there. Input is
 * faked through the XTEST extension, and results are read back as pixels, window geometry or the
 * state of pages. The test has an X connection of its own beside that of the windows, so steps
 * that depend on each other across the two are ordered by a round trip or polled with
 * `eventually`. Two tests play the window manager themselves, on a root window they create.
 */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { afterEach, expect, test } from 'vitest'
import type { XEvent, XTestExtension } from 'x11'
import { BaseWindow } from './BaseWindow'
import { BrowserWindow } from './BrowserWindow'
import { clipboard } from './clipboard'
import { answer, type Desktop } from './desktop/Desktop'
import { TopWindow } from './desktop/TopWindow'
import { WindowCatcher } from './desktop/WindowCatcher'
import { Menu } from './Menu'
import { nativeTheme } from './nativeTheme'
import { platform } from './platform'
import { records } from './records'
import { eventually } from './testing/eventually'
import { onDisplay } from './testing/onDisplay'
import { WebContentsView } from './View'

const world = onDisplay()

afterEach(() => {
  // A window left standing would cover the places where the next test clicks and looks.
  for (const window of BaseWindow.getAllWindows()) window.destroy()
})

/** Moves the pointer and strikes keys as a person does. */
function handOf(): Promise<XTestExtension> {
  return new Promise((resolve, reject) => {
    world.screen.X.require('xtest', (error, found) => (error ? reject(error) : resolve(found)))
  })
}

async function click(x: number, y: number): Promise<void> {
  const hand = await handOf()
  // With detail 0 the motion is absolute, to x and y on the screen. The button events that follow
  // happen wherever the pointer then is.
  hand.FakeInput(hand.MotionNotify, 0, 0, 0, x, y)
  hand.FakeInput(hand.ButtonPress, 1, 0, 0, 0, 0)
  hand.FakeInput(hand.ButtonRelease, 1, 0, 0, 0, 0)
}

/** Holds the button down from one place to another until the window stands there as it should. */
async function drag(
  from: [number, number],
  [x, y]: [number, number],
  window: BaseWindow,
  bounds: object,
): Promise<void> {
  const hand = await handOf()
  const { X, root } = world.screen
  // Who was dragged last may hold the pointer for a moment after the release.
  await eventually(async () =>
    expect(await answer((reply) => X.GrabPointer(root, 0, 0, 1, 1, 0, 0, 0, reply))).toBe(0),
  )
  // The grab was a probe: status 0 means that nobody else held the pointer. Kept, it would draw
  // the coming press away from the window.
  X.UngrabPointer(0)
  hand.FakeInput(hand.MotionNotify, 0, 0, 0, ...from)
  hand.FakeInput(hand.ButtonPress, 1, 0, 0, 0, 0)
  // Each try moves one pixel past the goal and back, so there is real motion even when the pointer
  // already stands there. The button is released on failure too, or it would stay down for the
  // tests that follow.
  await eventually(async () => {
    // Who takes the pointer over may have missed the first steps.
    for (const step of [1, 0]) hand.FakeInput(hand.MotionNotify, 0, 0, 0, x + step, y)
    // The second part of the media source id is the window's X id, by which it is found in the
    // screen's list.
    const id = Number(window.getMediaSourceId().split(':')[1])
    expect((await world.screen.windows()).find((one) => one.id === id)?.bounds).toEqual(bounds)
  }).finally(() => hand.FakeInput(hand.ButtonRelease, 1, 0, 0, 0, 0))
}

/** The test and the windows speak to the X server apart: by this answer it has heard all that was asked for before. */
function serverHasHeard(): Promise<unknown> {
  // It must be the connection of the windows, as the server keeps the order of requests only
  // within one connection.
  const { X, root } = platform().desktop
  return answer((reply) => X.GetGeometry(root, reply))
}

/** The colours at some places of the screen, as "#rrggbb". */
async function coloursAt(...places: [number, number][]): Promise<string[]> {
  const { X, root } = world.screen
  return Promise.all(
    places.map(
      ([x, y]) =>
        new Promise<string>((resolve, reject) => {
          // Format 2 is ZPixmap, and the mask takes all planes. The pixel's bytes come as blue,
          // green, red, so 00 00 ff is turned round into "#ff0000".
          X.GetImage(2, root, x, y, 1, 1, 0xffffffff, (error, image) => {
            if (error) reject(error)
            else resolve(`#${Buffer.from(image.data.subarray(0, 3)).reverse().toString('hex')}`)
          })
        }),
    ),
  )
}

/**
 * Without the encoding, the "#" of a colour would begin the URL's fragment and cut the page off
 * there.
 */
const filled = (colour: string, more = '') =>
  `data:text/html,${encodeURIComponent(`<body style="margin:0;background:${colour}">${more}`)}`

test('a window stands nowhere new until the window manager has put it there', async () => {
  // A desktop inside a window, on which the test is the window manager.
  const { X, root: screenRoot } = world.screen
  const { desktop } = platform()
  const [root, frame] = [X.AllocID(), X.AllocID()]
  // With this mask on the root, the server hands the test what other clients ask for its children,
  // such as mapping or moving them, instead of doing it. `overrideRedirect` keeps a window manager
  // of the outer screen away from the root itself.
  const eventMask = desktop.mask.SubstructureRedirect!
  X.CreateWindow(root, screenRoot, 0, 0, 1440, 900, 0, 0, 0, 0, { overrideRedirect: true, eventMask })
  X.CreateWindow(frame, root, 0, 0, 800, 600, 0, 0, 0, 0, {})
  const managerIsDone = () => answer((reply) => X.GetGeometry(frame, reply))
  // The next window is made over the other connection, for which this root must already exist.
  await managerIsDone()

  const bounds = { x: 120, y: 64, width: 800, height: 600 }
  // `Object.create` gives a desktop that differs in its root alone; connection, atoms and handlers
  // are still those of the real one.
  const window = new TopWindow(Object.create(desktop, { root: { value: root } }) as Desktop, {
    bounds,
    placed: true,
    frame: false,
    managed: true,
    background: 0,
    kind: '_NET_WM_WINDOW_TYPE_NORMAL',
    appName: 'Tallyfin',
    parent: undefined,
  })
  const places: object[] = []
  // Every reported place is kept, so that a passing wrong one shows up in the comparison at the
  // end.
  window.on('configured', () => places.push(window.bounds))
  /** By the first answer it has heard of all that has happened, by the second it has looked. */
  const windowHasLooked = async () => {
    for (let look = 0; look < 2; look++) await answer((reply) => desktop.X.GetGeometry(window.id, reply))
  }
  window.show(false)
  await windowHasLooked()
  // The frame still stands at 0, 0, so for now the window does as well. This place must not be
  // reported.
  X.ReparentWindow(window.id, frame, 0, 0)
  await managerIsDone()
  await windowHasLooked()
  // The manager chooses y 80 where 64 was asked for, so the expected bounds can't simply be the
  // requested ones.
  X.ConfigureWindow(frame, { x: 120, y: 80 })
  X.MapWindow(window.id)
  await managerIsDone()
  await windowHasLooked()
  await eventually(() => expect(places).toEqual([{ ...bounds, y: 80 }]))
  window.destroy()
  X.DestroyWindow(root)
})

test('a page is held also when the window manager was quicker, and the focus goes back to where it was', async () => {
  // On a desktop inside a window, where the test is the window manager and the browser.
  const { X, root: screenRoot } = world.screen
  const { desktop } = platform()
  // No window is ever created for `focused`: its id only has to turn up in a message.
  const [root, frame, first, second, focused] = Array.from({ length: 5 }, () => X.AllocID()) as number[]
  const eventMask = desktop.mask.SubstructureRedirect!
  X.CreateWindow(root!, screenRoot, 0, 0, 800, 600, 0, 0, 0, 0, { overrideRedirect: true, eventMask })
  const asked: number[] = []
  // A request to activate a window reaches the root as a ClientMessage that names this window.
  const hear = (event: XEvent) => event.name === 'ClientMessage' && asked.push(event.wid)
  X.on('event', hear)
  await answer((reply) => X.GetGeometry(root!, reply))
  // The desktop seems to have last offered the focus to `focused`, which is where it should go
  // back to.
  const seen = { root: { value: root }, lastOffered: { value: focused } }
  const catcher = await WindowCatcher.start(Object.create(desktop, seen) as Desktop)
  // The test makes the pages' windows itself, so its own process stands for the browser's.
  catcher.ofProcess = process.pid
  const isHeld = async (window: number) =>
    (await answer<{ parent: number }>((reply) => X.QueryTree(window, reply))).parent === catcher.holder

  // Asked for before the window exists, and awaited only after the manager has interfered.
  const page = catcher.next()
  X.CreateWindow(frame!, root!, 0, 0, 500, 400, 0, 0, 0, 0, { overrideRedirect: true })
  X.CreateWindow(first!, root!, 0, 0, 500, 400, 0, 0, 0, 0, {})
  // Here the manager wins the race: the page's window is already in a frame when it is mapped.
  X.ReparentWindow(first!, frame!, 0, 0)
  X.MapWindow(first!)
  await eventually(async () => expect(await isHeld(first!)).toBe(true))
  // Letting go of a window, a manager unmaps it, puts it back on the root and drops the frame. The
  // catcher has to end up holding it all the same.
  X.UnmapWindow(first!)
  X.ReparentWindow(first!, root!, 0, 0)
  X.DestroyWindow(frame!)
  expect(await page).toBe(first)
  // Not polled, unlike above: once `next` has answered, the window must already be held.
  expect(await isHeld(first!)).toBe(true)
  await eventually(() => expect(asked).toEqual([focused]))

  const next = catcher.next()
  // The second page takes the plain way, without a frame, and is held even before it is mapped.
  X.CreateWindow(second!, root!, 0, 0, 500, 400, 0, 0, 0, 0, {})
  await eventually(async () => expect(await isHeld(second!)).toBe(true))
  X.MapWindow(second!)
  expect(await next).toBe(second)
  // The connection outlives this test, so the handler has to be taken off.
  X.off('event', hear)
  for (const window of [first, second, root]) X.DestroyWindow(window!)
})

test('a window holds several pages, in the order of its views', async () => {
  const window = new BaseWindow({ x: 100, y: 100, width: 400, height: 300, frame: false })
  const [below, above] = [new WebContentsView(), new WebContentsView()]
  window.contentView.addChildView(below)
  window.contentView.addChildView(above)
  below.setBounds({ x: 0, y: 0, width: 400, height: 300 })
  above.setBounds({ x: 50, y: 40, width: 100, height: 30 })
  await Promise.all([
    below.webContents.loadURL(filled('#ff0000')),
    above.webContents.loadURL(filled('#0000ff')),
  ])
  // On the screen the upper view covers x 150 to 249 and y 140 to 169. The first place therefore
  // lies on the lower view alone, the second on both.
  const places: [number, number][] = [
    [110, 110],
    [160, 145],
  ]
  await eventually(async () => expect(await coloursAt(...places)).toEqual(['#ff0000', '#0000ff']))

  const focused = () => [below, above].map((view) => view.webContents.isFocused())
  below.webContents.focus()
  await eventually(() => expect(focused()).toEqual([true, false]))
  await click(160, 145)
  await eventually(() => expect(focused()).toEqual([false, true]))

  // With the upper view hidden, the lower one must show at both places.
  above.setVisible(false)
  await eventually(async () => expect(await coloursAt(...places)).toEqual(['#ff0000', '#ff0000']))
})

test('a page in a window moves it, and the window keeps its shape', async () => {
  const window = new BaseWindow({ x: 100, y: 100, width: 640, height: 360, frame: false })
  const strip = new WebContentsView()
  window.contentView.addChildView(strip)
  strip.setBounds({ x: 0, y: 0, width: 640, height: 34 })
  window.setAspectRatio(16 / 9)
  await strip.webContents.loadURL(
    filled('#444444', '<div style="-webkit-app-region:drag;height:34px"></div>'),
  )
  // The strip can only be dragged once it is drawn.
  await eventually(async () => expect(await coloursAt([200, 110])).toEqual(['#444444']))
  // By proportions of 177 to 100.
  await drag([200, 110], [260, 150], window, { x: 160, y: 140, width: 640, height: 361 })
  // The window ends at 800, 501, so this takes hold of its lower right corner. The 160 pixels to
  // the right make the width 800, and the height follows from it: 800 × 100 / 177 is 451.9, cut to
  // 451. The 23 pixels downwards don't count.
  await drag([797, 497], [957, 520], window, { x: 160, y: 140, width: 800, height: 451 })
})

test('a window over all others lets clicks through where it is told to, until it changes', async () => {
  const place = { x: 100, y: 100, width: 200, height: 100, frame: false }
  const heard: string[] = []
  const [below, above] = [new BrowserWindow(place), new BrowserWindow({ ...place, focusable: false })]
  for (const [name, { webContents }] of Object.entries({ below, above })) {
    webContents.on('console-message', ({ message }) => heard.push(`${name} ${message}`))
    await webContents.loadURL(filled('white', `<script>onmousedown = () => console.log('pressed')</script>`))
  }
  await eventually(() => expect(below.isFocused()).toBe(true))
  // Even when the lower window is raised, the other one has to stay over it, as the second click
  // shows.
  below.moveTop()
  above.setIgnoreMouseEvents(true)
  // The change goes over the windows' connection and the click over the test's. Without this wait
  // the click could arrive first.
  await serverHasHeard()
  await click(150, 150)
  await eventually(() => expect(heard).toEqual(['below pressed']))
  // The bounds stay the same, yet setting them is enough to end the letting through.
  above.setBounds(above.getBounds())
  await serverHasHeard()
  await click(150, 150)
  await eventually(() => expect(heard).toEqual(['below pressed', 'above pressed']))
  // The upper window has taken a press but can't be focused, so the focus stays below.
  expect([below.isFocused(), above.isFocused()]).toEqual([true, false])
})

test('a menu goes with the focus of its window and by Escape, and a second one opens only after it', async () => {
  // The windows cover x 100 to 299 and 400 to 599, so neither hides the other.
  const [owner, other] = [100, 400].map((x) => new BaseWindow({ x, y: 100, width: 200, height: 100 }))
  const closed: string[] = []
  const popUp = (name: string) => {
    const menu = Menu.buildFromTemplate([{ label: name }])
    menu.popup({ window: owner as never, callback: () => closed.push(name) })
  }
  const focus = async (window: BaseWindow) => {
    window.focus()
    await eventually(() => expect(window.isFocused()).toBe(true))
  }
  const hand = await handOf()
  await focus(owner!)
  popUp('first')
  popUp('second')
  // Asking for a second menu closes the first at once and opens nothing: "second" never shows up
  // among the closed ones.
  expect([closed, records.menus]).toEqual([['first'], []])
  popUp('third')
  await focus(other!)
  expect(closed).toEqual(['first', 'third'])
  popUp('fourth')
  await focus(owner!)
  // What the menu has asked of the server must have arrived before the key is struck over the
  // other connection.
  await serverHasHeard()
  // Key code 9 is Escape on the usual X keyboard maps.
  for (const type of [hand.KeyPress, hand.KeyRelease]) hand.FakeInput(type, 9, 0, 0, 0, 0)
  await eventually(() => expect(closed).toEqual(['first', 'third', 'fourth']))
})

test('a click leaves the focus in the page', async () => {
  const { webContents } = new BrowserWindow({ x: 100, y: 100, width: 300, height: 200 })
  const script = `let heard = []; for (const name of ['blur', 'click']) addEventListener(name, () => heard.push(name))`
  await webContents.loadURL(filled('white', `<script>${script}</script>`))
  await eventually(async () => expect(await webContents.executeJavaScript('document.hasFocus()')).toBe(true))
  // A new page may lose the focus for a moment while its window arrives: that is over once it hears a click.
  await click(200, 150)
  await eventually(async () => expect(await webContents.executeJavaScript('heard')).toContain('click'))
  // Starting from an empty list, a result of just "click" proves that no blur came before it.
  await webContents.executeJavaScript('heard = []')
  await click(200, 150)
  await eventually(async () => expect(await webContents.executeJavaScript('heard')).toEqual(['click']))
})

test('through the transparent parts of a window the one below is seen', async () => {
  const place = { x: 100, y: 100, width: 200, height: 100, frame: false }
  const below = new BrowserWindow(place)
  await below.loadURL(filled('#00ff00'))
  const above = new BrowserWindow({ ...place, transparent: true, focusable: false })
  const shape = '<div style="width:50px;height:50px;background:#ff0000">'
  await above.loadURL(filled('transparent', shape))
  // The red square reaches from 100 to 149 both ways, so at first only 110, 110 lies on it. At 100
  // pixels wide it also covers 180, 110, but never 110, 180.
  const places: [number, number][] = [
    [110, 110],
    [180, 110],
    [110, 180],
  ]
  await eventually(async () => expect(await coloursAt(...places)).toEqual(['#ff0000', '#00ff00', '#00ff00']))
  await above.webContents.executeJavaScript(`document.querySelector('div').style.width = '100px'`)
  await eventually(async () => expect(await coloursAt(...places)).toEqual(['#ff0000', '#ff0000', '#00ff00']))

  // A page that fills its window is there also when it is faint; its picture keeps what shows through.
  for (const [colour, seen] of [
    ['#0000ff', '#0000ff'],
    ['rgba(255, 0, 0, 0.2)', '#ffcccc'],
  ] as const) {
    // Red at a share of 0.2 over white leaves 255 × 0.8 = 204, or cc, for green and blue. Over the
    // green window below it would be #33cc00 instead.
    await above.loadURL(filled(colour))
    await eventually(async () => expect(await coloursAt(...places)).toEqual([seen, seen, seen]))
  }
  // In a PNG, 8 bytes of signature, 8 of chunk head, 8 of size and 1 of bit depth come before the
  // colour type at offset 25. Type 6 is colour with alpha.
  const [colourType, withAlpha] = [25, 6]
  expect((await above.capturePage()).toPNG()[colourType]).toBe(withAlpha)
})

test('a see-through window without a page is there only once its own view has a colour', async () => {
  const place = { x: 100, y: 100, width: 200, height: 100, frame: false }
  const below = new BrowserWindow(place)
  await below.loadURL(filled('#00ff00'))
  const above = new BaseWindow({ ...place, transparent: true })
  await eventually(async () => expect(await coloursAt([110, 110])).toEqual(['#00ff00']))
  above.contentView.setBackgroundColor('#0000ff')
  await eventually(async () => expect(await coloursAt([110, 110])).toEqual(['#0000ff']))
})

test('nothing holds on to the page of a closed window once the next one is open', async () => {
  // In a function of its own, so that no variable of the test keeps the window or its page alive.
  const openAndClose = async () => {
    const window = new BrowserWindow({ titleBarStyle: 'hidden', titleBarOverlay: true })
    await window.loadURL(filled('white'))
    const page = new WeakRef(window.webContents)
    window.destroy()
    return page
  }
  const page = await openAndClose()
  // Something may rightly remember the latest page until another takes its place, hence a second
  // window.
  await openAndClose()
  // The flag has to be set first: `gc` appears only in contexts created after it.
  setFlagsFromString('--expose-gc')
  const collectGarbage: () => void = runInNewContext('gc')
  await eventually(() => {
    collectGarbage()
    // A failure would hold on to the page itself.
    expect(page.deref() === undefined).toBe(true)
  })
})

test('pages follow the theme of the desktop', async () => {
  const { webContents } = new BrowserWindow({ show: false })
  await webContents.loadURL(filled('white'))
  const matches = (query: string) => webContents.executeJavaScript(`matchMedia('(${query})').matches`)
  expect(await matches('prefers-color-scheme: dark')).toBe(false)
  nativeTheme.themeSource = 'dark'
  expect(nativeTheme.shouldUseDarkColors).toBe(true)
  // The setting itself changes at once, while the page hears of it later and so has to be polled.
  await eventually(async () => expect(await matches('prefers-color-scheme: dark')).toBe(true))
  // The theme belongs to the whole process, so it is put back for the tests after this one.
  nativeTheme.themeSource = 'system'
})

test('a page reads what the app has put on the clipboard', async () => {
  // A file and not a data: URL, because `navigator.clipboard` exists only in secure contexts.
  const file = join(world.folder, 'page.html')
  writeFileSync(file, '<title>Paste</title>')
  const window = new BrowserWindow({ width: 300, height: 200 })
  await window.loadFile(file)
  // The browser refuses to read the clipboard for a page without the focus.
  await eventually(() => expect(window.isFocused()).toBe(true))
  await clipboard.writeText('Kick-off 20:45 ⚽')
  expect(await window.webContents.executeJavaScript('navigator.clipboard.readText()', true)).toBe(
    'Kick-off 20:45 ⚽',
  )
})
