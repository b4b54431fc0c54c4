import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { FollowStore } from '../../core/follows/FollowStore'
import { FollowsState } from '../../core/follows/FollowsState'
import { type CodecApi, codecApi } from '../../core/json/codec'
import { AliasTable } from '../../core/nicknames/AliasRow'
import { AliasStore } from '../../core/nicknames/AliasStore'
import { AppSettings } from '../../core/settings/AppSettings'
import { SettingsStore } from '../../core/settings/SettingsStore'
import { SnapshotState } from '../../core/snapshot/SnapshotState'
import { SnapshotStore } from '../../core/snapshot/SnapshotStore'
import { JSONFileStore } from '../../core/store/JSONFileStore'

const settingsFile = 'settings.json'

interface Options {
  readonly dataFolder: string
  readonly region: string | undefined
  readonly bundledAliases: string | undefined
  readonly now: number
  readonly log: (line: string) => void
}

/** The person's data and what the program remembers, each in a file of its own. */
export function openStores({ dataFolder: directory, region, bundledAliases, now, log }: Options) {
  const file = <T>(fileName: string, codec: Pick<CodecApi<T>, 'decode' | 'encode'>) =>
    new JSONFileStore<T>({ directory, fileName, codec, log })
  const follows = file('follows.json', FollowsState)
  const settings = file(settingsFile, codecApi(AppSettings.codecIn(region)))
  return {
    followStore: new FollowStore(follows, now),
    settingsStore: new SettingsStore(settings, now, region),
    snapshotStore: new SnapshotStore(file('snapshot.json', SnapshotState), now),
    aliasStore: new AliasStore(
      file('aliases.json', AliasTable),
      AliasStore.bundled(bundledAliases, log),
      now,
    ),
    /** The person's own data must not wait for its next change when it could not be written. */
    saveAgain() {
      follows.saveAgain()
      settings.saveAgain()
    },
  }
}

/** Nobody has run the program over this folder. Settings that can't be read are no first run. */
export function isFirstRun(dataFolder: string): boolean {
  return !existsSync(join(dataFolder, settingsFile))
}
