/*
 * Follows a nickname table from the bundled text through updates to a reopened store, using a real
 * file in a temporary folder. A second test covers bundled text that can't be used.
 */
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { JSONFileStore } from '../store/JSONFileStore'
import { AliasTable } from './AliasRow'
import { AliasStore } from './AliasStore'

const row = { id: 'es:tm:1', name: 'Quick Foxes', sport: 'esports', aliases: ['qf'] } as const

it('shows the shipped table until the service sends another version, and that one from then on', () => {
  const directory = temporaryFolder()
  const path = join(directory, 'aliases.json')
  const shipped = AliasStore.bundled(JSON.stringify([row, { ...row, sport: 'padel' }]), () => {})
  // Each call builds a new store on the same file, as a restart would.
  const open = () =>
    new AliasStore(new JSONFileStore({ directory, fileName: 'aliases.json', codec: AliasTable }), shipped, 0)
  const store = open()
  const seen: string[] = []
  // The listener reads the table back, so the store must replace it before it emits.
  store.onChange(() => seen.push(store.table.version))
  store.apply({ version: '', rows: [] })
  expect([store.table, existsSync(path), seen]).toEqual([{ version: '', rows: [row] }, false, []])

  // Both tables are of version 7, so the second is ignored although its rows differ: one change is
  // seen and the file keeps the empty rows.
  for (const rows of [[], [{ ...row, aliases: [] }]]) store.apply({ version: '7', rows })
  expect([seen, readFileSync(path, 'utf8')]).toEqual([['7'], '{"rows":[],"version":"7"}'])
  expect(open().table).toEqual({ version: '7', rows: [] })
})

it('does without a shipped table that is missing or broken, and says so', () => {
  const log: string[] = []
  // In turn: no text, valid JSON that is no array, and broken JSON.
  const tables = [undefined, '{}', '['].map((text) => AliasStore.bundled(text, (line) => log.push(line)))
  expect(tables).toEqual(Array(3).fill({ version: '', rows: [] }))
  expect(log).toEqual([
    'aliases.json is missing from the app bundle',
    'The bundled aliases.json is unreadable: Expected an array, found an object',
    'The bundled aliases.json is unreadable: The data is not valid JSON',
  ])
})
