import { useState } from 'react'
import { lookUp } from '../../../../core/base/lookUp'
import type { CompetitionDetail } from '../../../../core/model/CompetitionDetail'
import type { RemoteState } from '../../../../core/ui/remote/RemotePage'
import { api } from '../../app/bridge'
import type { ScreenProps } from '../../app/navigation/screenFor'
import { useScreenLabel } from '../../app/navigation/useScreenLabel'
import { RemoteContent } from '../../app/remote/RemoteContent'
import { usePage } from '../../app/remote/usePage'
import { useRemote } from '../../app/remote/useRemote'
import { CompetitionPage } from './CompetitionPage'
import { SeasonChoices, type SeasonPick } from './SeasonChoices'

/** A competition's page, which reads the service again for each season and stage that the person picks. */
export function CompetitionScreen({ route, covered }: ScreenProps<'competition'>) {
  const { id } = route
  const [pick, setPick] = useState<SeasonPick>(route)
  const { seasonId, stageId } = pick
  const page = usePage()
  const remote = useRemote({
    load: () => api.browse.competition(id, seasonId, stageId),
    key: [id, seasonId ?? '-', stageId ?? '-'].join('|'),
    seed: seasonId || stageId ? undefined : lookUp(page.sources.state.competitionDetails, id),
    covered,
    matchesOf: ({ bracket, upcoming, recent }) => [
      ...bracket.flatMap(({ events }) => events),
      ...upcoming,
      ...recent,
    ],
  })
  useScreenLabel(route, remote.value?.competition.name, remote.error)
  return (
    <RemoteContent remote={remote}>
      {(detail) => (
        <CompetitionPage
          page={page}
          detail={detail}
          sources={remote.sources}
          choices={
            <SeasonChoices detail={detail} pick={pick} isBusy={isBusy(remote, detail)} onPick={setPick} />
          }
        />
      )}
    </RemoteContent>
  )
}

/** A season that failed to load is picked again in place of its stages; where there is only one, a stage is. */
function isBusy({ isLoading, error }: RemoteState<unknown>, { seasons }: CompetitionDetail): boolean {
  return isLoading || (error !== undefined && seasons.length > 1)
}
