/*
 * Shows the teams of a competition as pills that are clicked to follow or unfollow them. The teams
 * are gathered from the matches in the competition's detail, which is fetched whenever the id
 * changes. Until they are there, after a failed fetch, or when there are none, nothing is drawn,
 * not even the heading. Whether a pill is pressed is read from the page on each render and not
 * kept here.
 */
import { Checkmark16Regular } from '@fluentui/react-icons/svg/checkmark'
import { useEffect, useState } from 'react'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import type { ParticipantRef } from '../../../../core/model/Participant'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { LeagueTeams } from '../../../../core/ui/detail/LeagueTeams'
import { api } from '../../app/bridge'
import { follow } from '../../app/followable/follow'
import type { ListReads } from '../../app/remote/usePage'
import { warn } from '../../app/warn'
import { SectionHeader } from '../../components/SectionHeader'
import { PillGroup, TogglePill } from '../../components/TogglePill'
import styles from './LeagueTeamChips.module.css'

interface LeagueTeamChipsProps {
  page: ListReads
  competition: CompetitionSummary
}

/** The teams of a league that has no table to name them. */
export function LeagueTeamChips({ page, competition }: LeagueTeamChipsProps) {
  const { id, name, sport, title } = competition
  const teams = useTeamsOf(id)
  if (teams.length === 0) return null
  const label = BrowseCopy.teamsOf(name, sport)
  return (
    <div className={styles.teams}>
      <SectionHeader title={label} size="body" level={3} />
      <PillGroup label={label}>
        {teams.map((team) => {
          const following = page.info.team(team.id)
          return (
            <TogglePill
              key={team.id}
              pressed={following}
              icon={following && <Checkmark16Regular />}
              onClick={() => follow.team(team, sport, title, following)}
            >
              {team.name}
            </TogglePill>
          )
        })}
      </PillGroup>
    </div>
  )
}

function useTeamsOf(competitionId: string): readonly ParticipantRef[] {
  const [found, setFound] = useState<{ competitionId: string; teams: readonly ParticipantRef[] }>()
  useEffect(() => {
    // Cleared by the cleanup, so that a late answer for an earlier id, or one that comes after
    // unmounting, is dropped and can't overwrite a newer one.
    let isCurrent = true
    api.browse.competition(competitionId).then(({ value }) => {
      if (!isCurrent || !value) return
      const { upcoming, recent, bracket } = value
      const matches = [...upcoming, ...recent, ...bracket.flatMap(({ events }) => events)]
      setFound({ competitionId, teams: LeagueTeams.of(matches) })
    }, warn)
    return () => {
      isCurrent = false
    }
  }, [competitionId])
  // Right after the id changes, the state still holds the teams of the previous competition.
  // Comparing the ids gives an empty list until the new answer is in, so the old teams don't stand
  // under the new name.
  return found?.competitionId === competitionId ? found.teams : []
}
