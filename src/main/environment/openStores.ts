/*
 * Opens the four JSON files in the data folder and builds a store on each. Every file passes
 * through the same save queue, so the stores' writes are gathered and refused ones tried again.
 * isFirstRun() looks for the settings file alone.
 */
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
import type { SaveQueue } from './SaveQueue'

/**
 * Shared, so that isFirstRun() looks for the very file that the settings store writes.
 */
const settingsFile = 'settings.json'

interface Options {
  readonly dataFolder: string
  readonly region: string | undefined
  readonly bundledAliases: string | undefined
  readonly now: number
  readonly saves: SaveQueue
  readonly log: (line: string) => void
}

/** The person's data and what the program remembers, each in a file of its own. */
export function openStores({ dataFolder: directory, region, bundledAliases, now, saves, log }: Options) {
  // A dispensable file is one whose content can be had again. Files are not dispensable unless the
  // caller says so.
  const file = <T>(fileName: string, codec: Pick<CodecApi<T>, 'decode' | 'encode'>, isDispensable = false) =>
    new JSONFileStore<T>({ directory, fileName, codec, log, isDispensable })
  // Only files marked so can make the save queue report that it is stuck. A refused snapshot or
  // nickname table is retried quietly.
  const persons = { isPersons: true }
  const follows = saves.file(file('follows.json', FollowsState), persons)
  const settings = saves.file(file(settingsFile, codecApi(AppSettings.codecIn(region))), persons)
  const snapshot = saves.file(file('snapshot.json', SnapshotState))
  // The service sends the nicknames again.
  const aliases = saves.file(file('aliases.json', AliasTable, true))
  return {
    followStore: new FollowStore(follows, now),
    settingsStore: new SettingsStore(settings, now, region),
    snapshotStore: new SnapshotStore(snapshot, now),
    aliasStore: new AliasStore(aliases, AliasStore.bundled(bundledAliases, log), now),
  }
}

/** Nobody has run the program over this folder. Settings that can't be read are no first run. */
export function isFirstRun(dataFolder: string): boolean {
  // Ask before the settings are first saved: from then on the file exists and the answer is false.
  return !existsSync(join(dataFolder, settingsFile))
}
