import type { AppEnvironment } from '../environment/AppEnvironment'
import { describeArguments, type LaunchTarget } from '../launch/LaunchTarget'
import { quickViewToggles } from '../tray/trayHabits'
import type { AppWindow } from '../windows/AppWindow'
import type { FlyoutWindow } from '../windows/FlyoutWindow'

type Flyout = Pick<FlyoutWindow, 'show' | 'toggle'>

interface Parts {
  readonly appWindow: Pick<AppWindow, 'show'>
  readonly flyout: Flyout
  readonly environment: Pick<AppEnvironment, 'handle'>
  readonly log: (line: string) => void
}

/** Opens what a command line or a second start asks for. */
export function openTarget(target: LaunchTarget, { appWindow, flyout, environment, log }: Parts): void {
  if (target.kind === 'link') {
    log(`Opening a link: ${describeArguments([target.url])}`)
    // Where to is for the link to say, once it is read.
    appWindow.show()
    void environment.handle(target.url)
  } else if (target.route === 'flyout') {
    quickView(flyout)
  } else {
    appWindow.show({ how: 'show', route: { kind: target.route } })
  }
}

export function quickView(flyout: Flyout): void {
  if (quickViewToggles(process.platform)) flyout.toggle()
  else flyout.show()
}
