/*
 * Draws the suggested follows as headed sections, each shaped by its group's kind. PopularGroups
 * splits off the groups and hands the remaining props through Group, which picks rows, chips or a
 * plain note, and on to Chip. Pressing a team or competition sends a toggle over the bridge, while
 * a search chip calls onSearch and follows nothing itself. What is followed is read from reads and
 * followedTeams; no state is kept here.
 */
import { memo } from 'react'
import type { Sport } from '../../../../../core/model/Sport'
import type { ClubChip, SearchChip } from '../../../../../core/ui/browse/popular/PopularList'
import { PopularFollows, type PopularGroup } from '../../../../../core/ui/onboarding/PopularFollows'
import { api, send } from '../../../app/bridge'
import { crestPath } from '../../../app/followable/crestPath'
import { teamColours } from '../../../app/plates/sideColours'
import type { ListReads } from '../../../app/remote/usePage'
import { RowGroup } from '../../../components/rows/RowGroup'
import { SectionHeader } from '../../../components/SectionHeader'
import { FollowChip } from './FollowChip'
import { FollowRow } from './FollowRow'
import styles from './PopularGroups.module.css'
import { clubRow, competitionRow } from './rows'

interface PopularGroupsProps {
  groups: readonly PopularGroup[]
  sport: Sport
  reads: ListReads
  followedTeams: readonly { name: string }[]
  onSearch: (chip: SearchChip) => void
}

/** Well-known names to start from. It stays as it is while the person types. */
export const PopularGroups = memo(function PopularGroups({ groups, ...shared }: PopularGroupsProps) {
  // memo compares props one by one by identity, so groups, reads, followedTeams and onSearch must
  // stay the same objects between keystrokes for a render to be skipped. The header is the key, so
  // no two groups may share one.
  return groups.map((group) => (
    <section key={group.header} className={styles.group}>
      <SectionHeader title={group.header} size="body" level={3} />
      <Group group={group} {...shared} />
    </section>
  ))
})

type GroupProps = Omit<PopularGroupsProps, 'groups'> & { group: PopularGroup }

function Group({ group, ...shared }: GroupProps) {
  const { sport, reads } = shared
  switch (group.kind) {
    case 'teams':
      return (
        <RowGroup label={group.header}>
          {group.teams.map((team) => (
            <FollowRow key={team.id} row={clubRow(team, sport, reads)} />
          ))}
        </RowGroup>
      )
    case 'competitions':
      return (
        <>
          {group.line && <p className={styles.note}>{group.line}</p>}
          <RowGroup label={group.header}>
            {group.competitions.map((competition) => (
              <FollowRow key={competition.id} row={competitionRow(competition, reads)} />
            ))}
          </RowGroup>
        </>
      )
    case 'chips':
      return (
        <div className={styles.chips}>
          {group.chips.map((chip) => (
            <Chip key={chip.kind === 'follow' ? chip.label : chip.chip.label} chip={chip} {...shared} />
          ))}
        </div>
      )
    case 'note':
      return <p className={styles.note}>{group.note}</p>
  }
}

function Chip({
  chip,
  sport,
  reads,
  followedTeams,
  onSearch,
}: Omit<GroupProps, 'group'> & { chip: ClubChip }) {
  const { info, artwork } = reads
  // A follow chip stands for one team with an id: its mark is looked up by that id, and a press
  // toggles that very team.
  if (chip.kind === 'follow') {
    // The artwork stays out of what toggleTeam is sent; the crest is found from the id instead.
    const { artwork: _, ...team } = chip.team
    return (
      <FollowChip
        label={chip.label}
        crest={artwork(crestPath(team.id), 'teams')}
        {...teamColours(team.id, team.name, sport)}
        following={info.team(team.id)}
        onPress={() => send(api.onboarding.toggleTeam(team, sport))}
      />
    )
  }
  const { label } = chip.chip
  // A search chip has a label but no id. With a logo team, that team gives the crest and seeds the
  // colours; without one there is no crest and the label seeds them. The mark is worked out from
  // the label and the followed teams' names.
  const logoTeam = PopularFollows.logoTeam(label)
  return (
    <FollowChip
      label={label}
      crest={logoTeam && artwork(crestPath(logoTeam), 'teams')}
      {...teamColours(logoTeam ?? label, label, sport)}
      following={PopularFollows.followsOrganisation(label, followedTeams)}
      searches
      onPress={() => onSearch(chip.chip)}
    />
  )
}
