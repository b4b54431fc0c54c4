/*
 * Checks what the lock's holder does with second starts and with links from the platform, using an
 * event emitter in place of Electron's app. Each test sets a fresh emitter, has the listeners
 * registered on it, then emits the platform's events and compares what was recorded.
 */
import { EventEmitter } from 'node:events'
import { expect, it, vi } from 'vitest'
import { acquireSingleInstance, endingCommand } from './singleInstance'

/**
 * Vitest moves the mock's factory above the imports, so the object it reads must be hoisted too.
 * Only "current" is replaced, which lets a test swap the emitter after the module has been loaded.
 */
const app = vi.hoisted(() => ({ current: undefined as never as EventEmitter & { holdsLock: boolean } }))
vi.mock('electron', () => ({
  app: {
    requestSingleInstanceLock: () => app.current.holdsLock,
    on: (name: string, listener: () => void) => app.current.on(name, listener),
  },
}))

/**
 * Must run before a test emits anything, since it registers the listeners. Handler calls and log
 * lines share one array, so a test also sees their order.
 */
function firstInstance() {
  app.current = Object.assign(new EventEmitter(), { holdsLock: true })
  const told: string[] = []
  acquireSingleInstance(
    {
      activate: () => told.push('activate'),
      target: (target) => told.push(target.kind === 'link' ? target.url : target.route),
      exit: () => told.push('exit'),
    },
    (line) => told.push(line),
  )
  return told
}

// Every target but the flyout brings the window forward first. In the last case the link outweighs
// "--exit", so the program opens it and goes on running.
it.each([
  [[], ['activate']],
  [['--route=settings'], ['activate', 'settings']],
  [['--route=flyout'], ['flyout']],
  [
    ['tallyfin://browse', '--exit'],
    ['activate', 'tallyfin://browse'],
  ],
])('a second start with %j: %j', (args, expected) => {
  const told = firstInstance()
  app.current.emit('second-instance', {}, ['/usr/bin/tallyfin', ...args])
  expect(told).toEqual(expected)
})

it('quits only once the start that asks for it has its answer', async () => {
  const told = firstInstance()
  app.current.emit('second-instance', {}, ['/usr/bin/tallyfin', '--exit'])
  expect(told).toEqual(['Another instance asked Tallyfin to exit'])
  // The handler queued its exit with setImmediate during the emit. Immediates run in the order
  // they were queued, so this one resolves after the exit was recorded.
  await new Promise(setImmediate)
  expect(told.slice(1)).toEqual(['exit'])
})

it('takes the links that the platform hands over, and no others', () => {
  const told = firstInstance()
  const preventDefault = vi.fn()
  app.current.emit('open-url', { preventDefault }, 'tallyfin://match/1')
  app.current.emit('open-url', { preventDefault }, 'https://example.com')
  expect(told).toEqual(['tallyfin://match/1', 'Ignored a link that is not tallyfin://'])
  // The platform's default is prevented for the refused link as well.
  expect(preventDefault).toHaveBeenCalledTimes(2)
})

it('leaves the program to the process that holds the lock', () => {
  app.current = Object.assign(new EventEmitter(), { holdsLock: false })
  expect(acquireSingleInstance({ activate() {}, target() {}, exit() {} }, () => {})).toBe(false)
  expect(app.current.eventNames()).toEqual([])
})

// A single quote can't stand inside single quotes in a shell, so the path closes them, adds an
// escaped quote and opens them again.
it.each([
  [false, undefined, 'npm stop'],
  [true, undefined, 'tallyfin --exit'],
  [true, "/home/o'neil/My apps/T.AppImage", "'/home/o'\\''neil/My apps/T.AppImage' --exit"],
])('packaged %s, as the AppImage %s: "%s" ends it', (isPackaged, appImage, command) => {
  expect(endingCommand(isPackaged, appImage)).toBe(command)
})
