import type { AppEnvironment } from '../environment/AppEnvironment'
import type { IpcHub } from '../IpcHub'
import type { SoundPlayer } from '../sound/SoundPlayer'
import type { PowerBlockerActivity } from '../system/power/PowerBlockerActivity'
import type { PowerBlockerKeepAwake } from '../system/power/PowerBlockerKeepAwake'
import type { WindowStateStore } from '../windows/WindowStateStore'

interface Stops {
  stop(): void
}

interface Running {
  readonly hub: Pick<IpcHub, 'dispose'>
  readonly trayUpkeep: Stops
  /** Each ends somebody's listening. */
  readonly forget: readonly (() => void)[]
  readonly publisher: Stops
  readonly environment: Pick<AppEnvironment, 'stop'>
  readonly notifier: Stops
  readonly updater: Stops
  readonly system: Stops
  readonly keepAwake: Pick<PowerBlockerKeepAwake, 'end'>
  readonly activity: Pick<PowerBlockerActivity, 'setLivePolling' | 'setHeld'>
  readonly sounds: Pick<SoundPlayer, 'dispose'>
  /** The main window last. */
  readonly windows: readonly { destroy(): void }[]
  readonly windowState: Pick<WindowStateStore, 'flush'>
  readonly tray: { destroy(): void }
}

/** What ends together, and the words for its being done. */
type Stage = readonly [done: string, ends: readonly (() => void)[]]

/** In which order the program goes down: nothing is told to what has ended already. */
export function quitPath(running: Running): Stage[] {
  const { hub, trayUpkeep, forget, publisher, environment, tray } = running
  const { notifier, updater, system, keepAwake, activity } = running
  const { sounds, windows, windowState } = running
  return [
    ['nothing new comes in', [() => hub.dispose(), () => trayUpkeep.stop(), ...forget]],
    ['the snapshot publisher has stopped', [() => publisher.stop()]],
    ['the environment has stopped', [() => environment.stop()]],
    [
      "the shell's services have stopped",
      [
        () => notifier.stop(),
        () => updater.stop(),
        () => system.stop(),
        () => keepAwake.end(),
        () => activity.setLivePolling(false),
        () => activity.setHeld(false),
      ],
    ],
    [
      'the windows are destroyed',
      [
        () => sounds.dispose(),
        ...windows.map((window) => () => window.destroy()),
        // They have told it where they were.
        () => windowState.flush(),
      ],
    ],
    ['the tray is destroyed', [() => tray.destroy()]],
  ]
}

/** What fails to end keeps nothing else from it: there are files to be written. */
export function takeDown(stages: readonly Stage[], log: (line: string) => void): void {
  for (const [done, ends] of stages) {
    for (const end of ends) {
      try {
        end()
      } catch (error) {
        log(`Quitting: something failed to end: ${error}`)
      }
    }
    log(`Quitting: ${done}`)
  }
}
