/*
 * Tries windows on a real display and compares two views of them: what a window says of itself,
 * and what the screen lists. Calls on a window take effect in the program at once, but the screen
 * and the window manager follow later, so whatever depends on those is polled with `eventually` or
 * awaited as an event. All tests share one display, which is why each has to leave it empty.
 */
import { once } from 'node:events'
import { afterEach, expect, test, vi } from 'vitest'
import { BrowserWindow } from './BrowserWindow'
import { eventually } from './testing/eventually'
import { onDisplay } from './testing/onDisplay'

const world = onDisplay()

// `destroy` rather than `close`, since a listener left by a test could refuse the latter.
afterEach(() => {
  for (const window of BrowserWindow.getAllWindows()) window.destroy()
})

const page = 'data:text/html,<title>Page</title><h1>Here</h1>'

/**
 * Finds a window on the screen by the middle part of `window:<id>:0`, and waits until it is
 * listed.
 */
function seen(window: BrowserWindow) {
  const id = Number(window.getMediaSourceId().split(':')[1])
  return eventually(async () => {
    const found = (await world.screen.windows()).find((other) => other.id === id)
    expect(found).toBeDefined()
    return found!
  })
}

// First: the end of any other window would put them in order.
test('a child window lies over its parent and goes with it', async () => {
  // A window that can't take the focus is created with `managed` false, so the order has to hold
  // for both kinds.
  for (const focusable of [false, true]) {
    const size = { x: 50, y: 50, width: 300, height: 200, focusable }
    const parent = new BrowserWindow(size)
    const child = new BrowserWindow({ ...size, show: false, parent: parent as never })
    // Also one that is shown when its parent has been raised.
    for (const show of [() => child.showInactive(), () => {}]) {
      // In the second round the child is already up and nothing shows it again: raising the parent
      // alone must not cover it.
      parent.moveTop()
      show()
      const order = [(await seen(parent)).id, (await seen(child)).id]
      await eventually(async () => {
        expect((await world.screen.windows()).map(({ id }) => id)).toEqual(order)
      })
    }
    // Checked without waiting, because children are destroyed within the same call.
    parent.destroy()
    expect(child.isDestroyed()).toBe(true)
  }
})

test('bounds are read back as they were set, and stand so on the screen', async () => {
  const window = new BrowserWindow({ x: 40, y: 50, width: 300, height: 200, frame: false })
  for (const bounds of [
    { x: 120, y: 90, width: 420, height: 310 },
    { x: 60, y: 70, width: 360, height: 240 },
  ]) {
    window.setBounds(bounds)
    expect(window.getBounds()).toEqual(bounds)
  }
  await eventually(async () => expect((await seen(window)).bounds).toEqual(window.getBounds()))
  // Asked again after the screen has caught up, to show that late news of the first bounds hasn't
  // overwritten the second.
  expect(window.getBounds()).toEqual({ x: 60, y: 70, width: 360, height: 240 })
})

test('destroy closes without asking; close may be refused', async () => {
  const events: string[] = []
  const window = new BrowserWindow({ show: false })
  window.on('close', (event) => {
    events.push('close')
    // Only the first request is refused, as the list then holds one entry. The second goes
    // through.
    if (events.length === 1) event.preventDefault()
  })
  window.on('closed', () => events.push('closed'))
  window.close()
  expect(window.isDestroyed()).toBe(false)
  window.close()
  // Listening after `close` is early enough, since the window goes in a later turn.
  await once(window, 'closed')
  expect(events).toEqual(['close', 'close', 'closed'])

  const other = new BrowserWindow({ show: false })
  // Taken while the window lives, because the property itself throws afterwards.
  const { webContents } = other
  other.on('close', () => events.push('close'))
  other.on('closed', () => events.push('closed'))
  other.destroy()
  // Just one more `closed` and no third `close`, and that before `destroy` has returned.
  expect(events).toEqual(['close', 'close', 'closed', 'closed'])
  expect([other.isDestroyed(), webContents.isDestroyed()]).toEqual([true, true])
  expect(() => other.getBounds()).toThrow('Object has been destroyed')
  expect(() => other.webContents).toThrow('Object has been destroyed')
  expect(() => webContents.send('news')).toThrow('Object has been destroyed')
})

test('ready-to-show comes once, after a hidden window has painted', async () => {
  const window = new BrowserWindow({ show: false })
  const ready = vi.fn()
  window.on('ready-to-show', ready)
  // Both are awaited from the start, as the event might come before the load has ended.
  await Promise.all([window.loadURL(page), once(window, 'ready-to-show')])
  await window.loadURL(`${page}again`)
  const painted = 'new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))'
  // Two frames of the second page give a wrongly repeated event the time to arrive before the
  // calls are counted.
  await window.webContents.executeJavaScript(painted)
  expect(ready).toHaveBeenCalledTimes(1)
  expect(await world.screen.windows()).toEqual([])
})

test('showInactive and moveTop leave the focus where it is', async () => {
  const first = new BrowserWindow({ x: 50, y: 50, width: 300, height: 200 })
  // The first window must have the focus already, or the later check that it kept it would prove
  // nothing.
  await eventually(() => expect(first.isFocused()).toBe(true))
  const second = new BrowserWindow({ x: 80, y: 80, width: 300, height: 200, show: false })
  second.showInactive()
  await seen(second)
  second.moveTop()
  // The screen lists its windows from the bottom up, so the last one is on top.
  await eventually(async () =>
    expect((await world.screen.windows()).at(-1)?.id).toBe((await seen(second)).id),
  )
  expect([first.isFocused(), second.isFocused()]).toEqual([true, false])
  second.focus()
  await eventually(() => expect([first.isFocused(), second.isFocused()]).toEqual([false, true]))
})

test('windows that open together don’t take the focus from each other', async () => {
  const windows = Array.from({ length: 3 }, () => new BrowserWindow({ width: 300, height: 200 }))
  let moves = 0
  for (const window of windows) window.on('focus', () => (moves += 1))
  await Promise.all(windows.map((window) => window.loadURL(page)))
  // Which of them has it is for the window manager to say.
  await eventually(() => expect(windows.filter((window) => window.isFocused())).toHaveLength(1))
  // Some changes of focus are normal while three windows open. A contest between them would go on
  // and pass this bound.
  expect(moves).toBeLessThan(10)
})

test('a page knows whether its window is seen', async () => {
  const window = new BrowserWindow({ width: 300, height: 200 })
  await window.loadURL(page)
  const visibility = () => window.webContents.executeJavaScript('document.visibilityState')
  expect(await visibility()).toBe('visible')
  window.hide()
  await eventually(async () => expect(await visibility()).toBe('hidden'))
  window.show()
  await eventually(async () => expect(await visibility()).toBe('visible'))
  window.minimize()
  // The state comes back from the window manager, so the event follows the call and can still be
  // caught here.
  await once(window, 'minimize')
  await eventually(async () => expect(await visibility()).toBe('hidden'))
  window.restore()
  window.show()
  await eventually(async () => expect(await visibility()).toBe('visible'))
  expect(window.isMinimized()).toBe(false)
})
