/*
 * Checks what Taskbar does to a window and to Electron's task list, with the platform handed to
 * the constructor so that the Windows and Linux branches run on any system. Fake windows record
 * the calls they get, and the tests read those records instead of a real taskbar. setUserTasks is
 * spied on for the jump list, first to see the tasks and then to make it throw.
 */
import { app } from 'electron'
import { expect, it, vi } from 'vitest'
import { jumpListTasks, Taskbar } from './Taskbar'

const badge = 'resources/icons/badge-live.png'

/**
 * Holds just the methods that Taskbar calls, which is why it is passed on with a cast.
 */
function window({ isDestroyed = false } = {}) {
  return { isDestroyed: () => isDestroyed, setOverlayIcon: vi.fn(), setTitle: vi.fn() }
}

it('puts the badge on the window that is there, and takes it off', () => {
  const taskbar = new Taskbar(badge, 'win32')
  const [first, next, gone] = [window(), window(), window({ isDestroyed: true })]
  // No window and a destroyed one both return before the badge is loaded, so the image is first
  // made for the third call and kept for the fourth.
  taskbar.setLive(undefined, true, 'A followed match is live')
  taskbar.setLive(gone as never, true, 'A followed match is live')
  taskbar.setLive(first as never, true, 'A followed match is live')
  taskbar.setLive(next as never, true, 'A followed match is live')
  taskbar.setLive(next as never, false, 'A followed match is live')
  const [image, description] = first.setOverlayIcon.mock.calls[0]!
  expect([image.isEmpty(), description]).toEqual([false, 'A followed match is live'])
  expect(next.setOverlayIcon.mock.calls).toEqual([
    [image, 'A followed match is live'],
    [null, ''],
  ])
  expect(gone.setOverlayIcon).not.toHaveBeenCalled()
})

it('lists the pages, and starts a development run by its folder', () => {
  const setUserTasks = vi.spyOn(app, 'setUserTasks')
  expect(new Taskbar(badge, 'win32').setJumpList()).toBe(true)
  expect(setUserTasks.mock.calls[0]![0].map(({ title }) => title)).toEqual([
    'Following',
    'Browse',
    'Settings',
    'Quick view',
  ])
  // The folder has a space and quotes in it, so it is wrapped in quotes and its own are escaped.
  // Without an appFolder the arguments are the route alone.
  expect(jumpListTasks('C:\\T.exe', 'D:\\my "app"', ['flyout'])).toEqual([
    {
      program: 'C:\\T.exe',
      arguments: '"D:\\my \\"app\\"" --route=flyout',
      title: 'Quick view',
      description: 'Quick view',
      iconPath: 'C:\\T.exe',
      iconIndex: 0,
    },
  ])
  expect(jumpListTasks('C:\\T.exe', undefined, ['browse'])[0]!.arguments).toBe('--route=browse')
  setUserTasks.mockImplementation(() => {
    throw new Error('refused')
  })
  expect(new Taskbar(badge, 'win32').setJumpList()).toBe(false)
})

it('only names the window on Linux', () => {
  const taskbar = new Taskbar(badge, 'linux')
  const main = window()
  taskbar.setLive(main as never, true, 'A followed match is live')
  taskbar.setTitle(main as never, 'Tallyfin')
  taskbar.setTitle(undefined, 'Tallyfin')
  expect(taskbar.setJumpList()).toBe(false)
  expect([main.setOverlayIcon.mock.calls, main.setTitle.mock.calls]).toEqual([[], [['Tallyfin']]])
})
