import { Emitter } from '../base/Emitter'
import { DecodingError } from '../json/DecodingError'
import { JSONCoding } from '../json/JSONCoding'
import { LenientArray } from '../model/lists'
import type { JSONFileStore } from '../store/JSONFileStore'
import { AliasRow, type AliasTable } from './AliasRow'

/** The nickname table in use: the shipped one until the service sends a newer version. */
export class AliasStore {
  private shown: AliasTable
  private readonly changes = new Emitter()

  constructor(
    private readonly file: Pick<JSONFileStore<AliasTable>, 'load' | 'saveLogged'>,
    bundled: AliasTable,
    now: number,
  ) {
    this.shown = file.load(now) ?? bundled
  }

  /** The table that ships with the program, a bare list of rows. `text` is absent where the file is missing. */
  static bundled(text: string | undefined, log: (line: string) => void): AliasTable {
    if (text === undefined) {
      log('aliases.json is missing from the app bundle')
      return { version: '', rows: [] }
    }
    try {
      return { version: '', rows: JSONCoding.decode(text, LenientArray.codec(AliasRow.codec)) }
    } catch (error) {
      if (!(error instanceof DecodingError)) throw error
      log(`The bundled aliases.json is unreadable: ${error.message}`)
      return { version: '', rows: [] }
    }
  }

  get table(): AliasTable {
    return this.shown
  }

  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  /** Takes the service's table, unless it is of the version that is shown. */
  apply(table: AliasTable): void {
    if (table.version === this.shown.version) return
    this.file.saveLogged(table)
    this.shown = table
    this.changes.emit()
  }
}
