/*
 * Lists the contents of a pack in one labelled group, first the entries that can be followed, then
 * the follows that must be found again. Both are brought to the same shape of name, caption and
 * mark, so one row component draws them. Captions and crests are read from the page, and so follow
 * its current follows and artwork.
 */
import type { ReactNode } from 'react'
import { FollowsState } from '../../../../../core/follows/FollowsState'
import { PackCopy } from '../../../../../core/packs/PackCopy'
import type { PackEntry } from '../../../../../core/packs/PackEntry'
import type { PackPreview } from '../../../../../core/packs/PackPreview'
import { BlockColour } from '../../../../../core/theme/BlockColour'
import { IdentityResolver } from '../../../../../core/theme/IdentityResolver'
import { crestPath } from '../../../app/followable/crestPath'
import { PlayerAvatar } from '../../../app/followable/PlayerAvatar'
import { hex, teamColours } from '../../../app/plates/sideColours'
import type { PageReads } from '../../../app/remote/usePage'
import { ColourSwatch } from '../../../components/identity/ColourSwatch'
import { Crest } from '../../../components/identity/Crest'
import { RowGroup } from '../../../components/rows/RowGroup'
import { RowWords } from '../../../components/rows/RowWords'
import frame from '../../../components/rows/row.module.css'
import styles from './PackList.module.css'

interface PackListProps {
  preview: PackPreview
  page: PageReads
}

/** Everything that a pack would add, in its order. */
export function PackList({ preview: { title, entries, refollow }, page }: PackListProps) {
  // Entries of Rovers, Masters and Rovers with Okoro to re-follow make four rows in that order.
  // Repeats are kept, and a row to re-follow has no mark.
  const rows = [
    ...entries.map((entry) => ({
      name: entry.name,
      caption: captionOf(entry, page),
      mark: <Mark entry={entry} page={page} />,
    })),
    ...refollow.map(({ name }) => ({ name, caption: PackCopy.refollowCaption, mark: undefined })),
  ]
  return (
    <RowGroup label={title}>
      {rows.map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list may name a team twice.
        <Row key={`${index} ${row.name}`} {...row} />
      ))}
    </RowGroup>
  )
}

/** "Football, Followed" */
function captionOf(entry: PackEntry, { registry, sources }: PageReads): string {
  const typeName = registry.renderer(entry.sport).typeName(entry.title)
  const isFollowed = FollowsState.isFollowing(sources.follows.all, entry)
  // An entry that is not followed yields false here, which the filter removes, so the caption is
  // the type name alone without a trailing comma.
  return [typeName, isFollowed && PackCopy.followedCaption].filter(Boolean).join(', ')
}

function Row({ name, caption, mark }: { name: string; caption: string; mark: ReactNode }) {
  // The mark's span is drawn even when the mark is undefined.
  return (
    <div className={`${frame.row} ${styles.row}`}>
      <span className={styles.mark}>{mark}</span>
      <RowWords name={name} caption={caption} />
    </div>
  )
}

/**
 * Chooses the picture by kind: an avatar for a player, a colour swatch for a competition, and a
 * crest for what remains, the teams.
 */
function Mark({ entry, page }: { entry: PackEntry; page: PageReads }) {
  const { kind, id, name, sport, title } = entry
  // A pack entry names no teams for its player, so the avatar is given an empty list.
  if (kind === 'player') return <PlayerAvatar player={{ name, sport, teams: [] }} />
  if (kind === 'competition') {
    const { primary } = IdentityResolver.competition(id, name, undefined, sport, title)
    return <ColourSwatch colour={hex(BlockColour.lifted(primary))} />
  }
  const { fill, ink } = teamColours(id, name, sport)
  // Until there is an image, the crest shows the team's letter in the colours worked out above, as
  // "R" for Rovers.
  const crest = page.artwork(crestPath(id), 'teams')
  return <Crest name={name} src={crest} fill={fill} text={ink} size={28} />
}
