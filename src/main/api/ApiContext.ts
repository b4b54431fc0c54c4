import type { CrashOffer } from '../../core/app/CrashOffer'
import type { IslandScreen } from '../../core/island/IslandScreens'
import type { AlarmView } from '../../shared/AlarmView'
import type { Navigation } from '../../shared/Navigation'
import type { AlarmAction } from '../../shared/RemoteApi'
import type { ShareCardJob } from '../../shared/ShareCardJob'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { DisplayChoice } from '../linux/display'
import type { TrayMenuItem } from '../menus/TrayMenuItem'

/** Everything that the remote API works with. */
export interface ApiContext {
  readonly env: AppEnvironment
  readonly shell: ApiShell
  readonly log: (line: string) => void
  /** The displays as they are now. */
  readonly screens?: () => readonly IslandScreen[]
  readonly dialogs?: FollowsFileDialogs
  readonly crashOffer?: Pick<CrashOffer, 'offer' | 'settle'>
  readonly shareCards?: ShareCardCopier
  /** Linux only. */
  readonly display?: {
    save(choice: DisplayChoice): void
    /** Starts the program again under the saved choice. */
    relaunch(): void
  }
}

export interface ShareCardCopier {
  /** Draws the card and puts it on the clipboard; answers whether it is there. */
  copy(job: ShareCardJob): Promise<boolean>
}

/** The dialogs in which the person chooses a follows file. Without a choice there is no path. */
export interface FollowsFileDialogs {
  save(defaultName: string, title: string): Promise<string | undefined>
  open(title: string): Promise<string | undefined>
}

/** What pages may have done with the windows, the sounds and the browser. */
export interface ApiShell {
  /** Brings the main window forward, and takes it somewhere if asked. */
  openApp(navigation?: Navigation): void
  showFlyout(): void
  hideFlyout(): void
  /** The flyout's page says how high it is, in CSS pixels. */
  flyoutHeight(height: number): void

  barDragStart(): void
  barDragMove(): void
  barDragEnd(): void
  barPageReady(): void
  barSceneReady(generation: number): void
  barSceneClosed(cycle: number): void
  /** Gives the id back when it is the scene that the window shows. */
  barSceneStarted(cycle: number, presentationId: string): string | undefined
  barResizeStart(): void
  barResizeMove(): void
  barResizeEnd(): void
  barSetScale(scale: number): void
  barReset(): void
  /** Pops the menu up at the pointer. `closed` runs once it is gone. */
  barMenu(items: readonly TrayMenuItem[], closed: () => void): void

  /** Whether the system took the link. */
  openExternal(link: string): Promise<boolean>
  playSound(name: string): void

  /** What the alarm window shows, while an alarm rings. */
  alarmView(): AlarmView | undefined
  alarmAct(action: AlarmAction): void
}
