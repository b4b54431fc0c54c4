import { app, type BaseWindow, type NativeImage, nativeImage, type Task } from 'electron'
import { type LaunchRoute, launchRoutes } from '../launch/LaunchTarget'

const taskTitles: Readonly<Record<LaunchRoute, string>> = {
  following: 'Following',
  browse: 'Browse',
  settings: 'Settings',
  flyout: 'Quick view',
}

/** What Windows shows of the program on its taskbar. Elsewhere only the title of a window counts. */
export class Taskbar {
  private badge: NativeImage | undefined

  constructor(
    private readonly badgePath: string,
    private readonly platform: string = process.platform,
  ) {}

  /** The description is read to people who can't see the badge. */
  setLive(window: BaseWindow | undefined, isLive: boolean, description: string): void {
    if (this.platform !== 'win32' || !window || window.isDestroyed()) return
    if (isLive) this.badge ??= nativeImage.createFromPath(this.badgePath)
    window.setOverlayIcon(isLive ? this.badge! : null, isLive ? description : '')
  }

  /** Whether the system took the tasks. */
  setJumpList(): boolean {
    if (this.platform !== 'win32') return false
    try {
      const appFolder = app.isPackaged ? undefined : app.getAppPath()
      return app.setUserTasks(jumpListTasks(process.execPath, appFolder, launchRoutes))
    } catch {
      return false
    }
  }

  setTitle(window: BaseWindow | undefined, title: string): void {
    if (window && !window.isDestroyed()) window.setTitle(title)
  }
}

/** Each opens the program on a page of its own. A development run starts the runtime with the program's folder. */
export function jumpListTasks(
  executable: string,
  appFolder: string | undefined,
  routes: readonly LaunchRoute[],
): Task[] {
  const folder = appFolder === undefined ? '' : `${quoted(appFolder)} `
  return routes.map((route) => ({
    program: executable,
    arguments: `${folder}--route=${route}`,
    title: taskTitles[route],
    description: taskTitles[route],
    iconPath: executable,
    iconIndex: 0,
  }))
}

/** One argument as Windows reads it back from a command line. */
function quoted(argument: string): string {
  return /[\s"]/.test(argument) ? `"${argument.replaceAll('"', '\\"')}"` : argument
}
