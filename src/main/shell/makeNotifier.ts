import { app } from 'electron'
import type { AppEnvironment } from '../environment/AppEnvironment'
import { identityFor, runningFlavour } from '../launch/flavour'
import type { SoundPlayer } from '../sound/SoundPlayer'
import { registerToastIdentity } from '../toast/registerToastIdentity'
import { type CrestFetch, ToastNotifier } from '../toast/ToastNotifier'
import { toastCrests } from '../toast/toastCrests'
import { heldBack } from './heldBack'

interface Parts {
  readonly icon: string
  readonly sounds: Pick<SoundPlayer, 'play'>
  readonly cacheFolder: string
  readonly environment: () => AppEnvironment
  readonly log: (line: string) => void
}

/** How late a notification may be shown after the computer slept through its time. */
const toastGraceSeconds = 300

/**
 * What shows the program's notifications. On Windows the click that started the program comes while it is still being
 * built: clicks wait until they are let go.
 */
export function makeNotifier({ icon, sounds, cacheFolder, environment, log }: Parts) {
  const { isPackaged } = app
  void registerToastIdentity({
    identity: identityFor(isPackaged),
    iconPath: icon,
    isPackaged,
    flavour: runningFlavour,
    log,
  })
  const clicks = heldBack<Parameters<AppEnvironment['handleToast']>>(
    (...click) => environment().handleToast(...click),
    log,
  )
  let crests: CrestFetch | undefined
  const notifier = new ToastNotifier({
    graceSeconds: toastGraceSeconds,
    icon,
    playSound: (fileName) => sounds.play(fileName),
    crestFetch(alert) {
      crests ??= toastCrests(environment(), cacheFolder, log)
      return crests(alert)
    },
    onActivate: clicks.call,
    // Whatever becomes of the program then, nobody is told twice.
    beforeShow: () => environment().saves.save(),
    onShown: (identifier) => environment().syncEngine.noteShown(identifier),
    onMiss: (alerts) => environment().syncEngine.noteMissed(alerts.map(({ identifier }) => identifier)),
    log,
  })
  notifier.start()
  return { notifier, letClicksGo: () => clicks.letGo() }
}
