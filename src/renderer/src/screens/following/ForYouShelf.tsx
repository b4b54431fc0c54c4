import { Add16Regular } from '@fluentui/react-icons/svg/add'
import { memo } from 'react'
import { lookUp } from '../../../../core/base/lookUp'
import type { FollowedTeam } from '../../../../core/follows/FollowedTeam'
import type { Sport } from '../../../../core/model/Sport'
import { ForYouBoard, type ForYouGroup } from '../../../../core/ui/following/ForYouBoard'
import type { FollowingSources } from '../../app/FollowingSources'
import { nav } from '../../app/navigation/nav'
import { teamColours } from '../../app/plates/sideColours'
import { imageURL } from '../../app/snapshot/rebuild'
import { sportName } from '../../app/sportName'
import { Crest } from '../../components/identity/Crest'
import { SectionHeader } from '../../components/SectionHeader'
import { searchInputId } from '../../components/shell/TitleBar'
import { ChipButton } from './Chips'
import styles from './ForYouShelf.module.css'

interface ForYouShelfProps {
  groups: readonly ForYouGroup[]
  sources: FollowingSources
  /** The service's address. */
  base: string
}

/** With more teams than these, a narrow window has room for their crests alone. */
const teamsWithNames = 8

/** With more teams than these every sport keeps to one line, which scrolls sideways: the week must not be far. */
const fewTeams = 24

/** With more sports than these, a narrow window too has their names beside the chips. */
const fewSports = 4

/** The followed teams, a row for each sport. */
export function ForYouShelf({ groups, sources, base }: ForYouShelfProps) {
  const { state, follows } = sources
  const followed = new Set(follows.all.teams.map(({ id }) => id))
  const live = ForYouBoard.liveTeamIds(followed, state.liveEvents)
  const crest = (id: string) => sources.crest(lookUp(state.teamDetails, id)?.team.artwork?.badge)
  const isCrowded = followed.size > teamsWithNames
  const mates = new Set(
    isCrowded ? groups.flatMap(({ teams }) => [...ForYouBoard.crestmates(teams, crest)]) : [],
  )
  return (
    <section aria-label={ForYouBoard.title}>
      <SectionHeader title={ForYouBoard.title} />
      <div
        className={styles.groups}
        data-many={followed.size > fewTeams || undefined}
        data-stacks={groups.length <= fewSports || undefined}
      >
        {groups.map((group) => (
          <div key={group.sport} className={styles.group}>
            <h3 className={styles.sport}>{sportName(group.sport, state)}</h3>
            <div className={styles.teams}>
              {group.teams.map((team) => (
                <TeamChip
                  key={team.id}
                  team={team}
                  label={ForYouBoard.chipTitle(team, group)}
                  crest={imageURL(base, crest(team.id))}
                  brief={isCrowded && !mates.has(team.id)}
                  isLive={live.has(team.id)}
                  isKnown={sources.hasDetails}
                />
              ))}
              {group.isServed && (
                <ChipButton
                  label={ForYouBoard.addTitle(group)}
                  icon={<Add16Regular />}
                  quiet
                  brief={isCrowded && group.teams.length > 0}
                  onClick={() => findTeams(group.sport)}
                />
              )}
            </div>
          </div>
        ))}
      </div>
    </section>
  )
}

/** Browse shows no team before a name is typed. */
function findTeams(sport: Sport): void {
  nav.router.findTeams(sport)
  document.getElementById(searchInputId)?.focus()
}

interface TeamChipProps {
  team: FollowedTeam
  label: string
  crest: string | undefined
  brief: boolean
  isLive: boolean
  /** Until it is known whether there is a crest, no letter stands in for it. */
  isKnown: boolean
}

const unseen = { fill: 'transparent', ink: 'transparent' }

const TeamChip = memo(function TeamChip({ team, label, crest, brief, isLive, isKnown }: TeamChipProps) {
  const { id, name, sport } = team
  const { fill, ink } = isKnown ? teamColours(id, name, sport) : unseen
  return (
    <ChipButton
      label={label}
      icon={<Crest name={name} src={crest} fill={fill} text={ink} size={16} />}
      live={isLive}
      brief={brief}
      data-unseen={!isKnown || undefined}
      onClick={() => nav.push({ kind: 'team', id })}
    />
  )
})
