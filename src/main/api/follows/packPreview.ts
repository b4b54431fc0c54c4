/*
 * Turns an untyped value from a page into a typed pack preview, or refuses it. The title, the
 * lists and the count are checked in turn, and the length of a list is bounded before its rows are
 * read one by one. A single bad row refuses the whole pack, so no half-read preview reaches the
 * importer.
 */
import { UnmatchedFollow } from '../../../core/follows/UnmatchedFollow'
import { isObject } from '../../../core/json/codec'
import { FollowPack } from '../../../core/packs/FollowPack'
import { PackEntry } from '../../../core/packs/PackEntry'
import type { PackPreview } from '../../../core/packs/PackPreview'
import { decoded, isText, refuse, storedForm, text } from '../checks'

const maxRows = 500
const maxSkipped = 1_000_000

/** The preview of a pack as it comes back from a page, read anew before anything is followed. */
export function packPreview(value: unknown): PackPreview {
  if (!isObject(value)) return refuse('a pack it cannot read')
  const title = text(value.title, 200, 'a pack title it cannot read')
  const entries = rows(value.entries, 'pack entries it cannot read')
  const refollow = rows(value.refollow, 'pack follows it cannot read')
  const { skipped } = value
  if (!isCount(skipped)) return refuse('a pack count it cannot read')
  const unresolved = rows(value.unresolved, 'pack ids it cannot read').map((id) =>
    text(id, 200, 'pack ids it cannot read'),
  )
  return {
    title,
    entries: entries.map(packEntry),
    refollow: refollow.map((row) => decoded(UnmatchedFollow, row, 'a pack follow it cannot read')),
    skipped,
    unresolved,
  }
}

/**
 * A list of exactly 500 rows passes and one of 501 is refused. An absent list is refused too, not
 * taken as empty.
 */
function rows(value: unknown, what: string): readonly unknown[] {
  return Array.isArray(value) && value.length <= maxRows ? value : refuse(what)
}

/**
 * Whole numbers from 0 to 1,000,000 pass; 2.5, -1 and the text "3" do not.
 */
function isCount(value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) <= maxSkipped
}

function packEntry(value: unknown): PackEntry {
  const unreadable = 'a pack entry it cannot read'
  const entry = decoded(PackEntry, storedForm(value), unreadable)
  if (!isText(entry.id, 200)) refuse(unreadable)
  // The decoded reminder is not taken over as it came: the entry is made again with what
  // FollowPack.travelling returns for it.
  return PackEntry.make({ ...entry, reminder: FollowPack.travelling(entry.reminder) })
}
