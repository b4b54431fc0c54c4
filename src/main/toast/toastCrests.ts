import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { nativeImage } from 'electron'
import type { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { MoodRule } from '../../core/animations/MoodRule'
import { lookUp } from '../../core/base/lookUp'
import type { FollowsState } from '../../core/follows/FollowsState'
import type { ArtworkKind } from '../../core/model/Artwork'
import type { Event } from '../../core/model/Event'
import { ArtworkPolicy } from '../../core/theme/ArtworkPolicy'
import { ArtworkSlot } from '../../core/theme/ArtworkSlot'
import { SECOND } from '../../core/time/iso'
import type { CoreObjects } from '../environment/CoreObjects'
import { crestFileMaker } from './crestFileMaker'
import { outsidePath } from './outsidePath'
import type { CrestFetch } from './ToastNotifier'

/** What tells whose crest an alert shows. Read afresh for every alert. */
export interface CrestFacts {
  event(id: string): Event | undefined
  follows(): Pick<FollowsState, 'teams' | 'players'>
  kinds(): ReadonlySet<ArtworkKind>
}

interface Options {
  facts: CrestFacts
  toFile: (path: string) => Promise<string | undefined>
  timeoutMs: number
  wait: (ms: number) => Promise<void>
  log: (line: string) => void
}

/** The longest that an alert waits for its crest. */
export const crestTimeoutMs = SECOND

/** The crests of the running program's notifications: that of the side which the person follows. */
export function toastCrests(
  environment: Pick<CoreObjects, 'state' | 'followStore' | 'settingsStore' | 'artworkLoader'>,
  cacheFolder: string,
  log: (line: string) => void,
): CrestFetch {
  const { state, followStore, settingsStore, artworkLoader } = environment
  const toFile = crestFileMaker({
    folder: join(cacheFolder, 'toast-crests'),
    load: (path) => artworkLoader.image(path),
    convert: (data) => {
      const image = nativeImage.createFromBuffer(Buffer.from(data))
      return image.isEmpty() ? undefined : image.toPNG()
    },
    log,
  })
  return crestFetcher({
    facts: {
      event: (id) => state.liveEvents.find((event) => event.id === id) ?? lookUp(state.knownEvents, id),
      follows: () => followStore.state,
      kinds: () => ArtworkPolicy.kinds(state.artworkKinds, settingsStore.settings.showArtwork),
    },
    async toFile(path) {
      const file = await toFile(path)
      const outside = file && outsidePath(file, process.execPath, process.env.LOCALAPPDATA)
      return outside && existsSync(outside) ? outside : file
    },
    timeoutMs: crestTimeoutMs,
    wait: (ms) => new Promise((resolve) => setTimeout(resolve, ms).unref()),
    log,
  })
}

export function crestFetcher({ facts, toFile, timeoutMs, wait, log }: Options): CrestFetch {
  return (alert) => {
    const path = crestArtworkPath(alert, facts)
    if (path === undefined) return undefined
    // A file that comes too late is there for the next alert.
    const file = toFile(path).catch((error) => {
      log(`The crest ${path} could not be fetched: ${error}`)
      return undefined
    })
    return Promise.race([file, wait(timeoutMs).then(() => undefined)])
  }
}

/** Where the service has the crest of the person's side. Who follows both sides, or neither, has none. */
export function crestArtworkPath({ eventId }: ComposedAlert, facts: CrestFacts): string | undefined {
  const event = eventId === undefined ? undefined : facts.event(eventId)
  const side = event && MoodRule.mySide(event, facts.follows())
  return side && ArtworkSlot.path(event[side]?.artwork?.badge, 'teams', facts.kinds())
}
