import type { AlarmView } from './AlarmView'
import type { AppSnapshot, SnapshotChange } from './AppSnapshot'
import type { BarAnnouncement, BarChrome, BarSceneMessage } from './BarScene'
import type { Navigation } from './Navigation'
import type { SystemInfo } from './SystemInfo'
import type { DetailsNeeded, Sent } from './sentSnapshot'

/** The views whose pages have a bridge. */
export type BridgeView = 'app' | 'flyout' | 'bar' | 'scene' | 'alarm' | 'stream'

/** Adds a listener of a message's payload and gives back the function that removes it. */
export type Subscribe<Message> = (listener: (message: Message) => void) => () => void

/** A page's one road to the main process: the global object `tallyfin` of the program's own windows. */
export interface Bridge {
  view: BridgeView
  system(): Promise<SystemInfo>
  onSystem: Subscribe<SystemInfo>
  snapshot(details: DetailsNeeded): Promise<Sent<AppSnapshot>>
  onSnapshot: Subscribe<Sent<SnapshotChange>>
  /** Calls a function of the remote API by its path, such as "follows.followTeam". */
  call(path: string, args: readonly unknown[]): Promise<unknown>
  onNavigate: Subscribe<Navigation>
  onBarScene: Subscribe<BarSceneMessage>
  onBarCovered: Subscribe<boolean>
  onBarChrome: Subscribe<BarChrome>
  onBarAnnounce: Subscribe<BarAnnouncement>
  onAlarm: Subscribe<AlarmView>
}
