/*
 * Loads one match and shows it, or a loading or failure page as long as there is nothing to show.
 * The loaded event, the app's snapshot, the system and the clock are combined into one model,
 * which the head and the sections below it are drawn from. The same model drives two reports to
 * the main program, a search for a recording and a count of shown estimates. A failed read after a
 * good one only adds its message, as the envelope is kept.
 */
import { Warning48Regular } from '@fluentui/react-icons/svg/warning'
import { useEffect, useMemo } from 'react'
import { StaleText } from '../../../../core/health/StaleText'
import { MatchViewLogic } from '../../../../core/stream/MatchViewLogic'
import { MatchPageCopy } from '../../../../core/ui/match/MatchPageCopy'
import { api, send } from '../../app/bridge'
import { nav } from '../../app/navigation/nav'
import type { ScreenProps } from '../../app/navigation/screenFor'
import { useScreenLabel } from '../../app/navigation/useScreenLabel'
import { Footer } from '../../app/remote/Footer'
import { Loading } from '../../app/remote/Loading'
import { ReadNews } from '../../app/remote/ReadNews'
import { useStillTold } from '../../app/remote/useStillTold'
import { appStateOf } from '../../app/snapshot/rebuild'
import { useSnapshot, whole } from '../../app/snapshot/useSnapshot'
import { useSystem } from '../../app/system/systemInfo'
import { useNow } from '../../app/system/useNow'
import { EmptyState } from '../../components/EmptyState'
import { Hero } from './hero/Hero'
import styles from './MatchScreen.module.css'
import { type MatchModel, matchModel } from './matchModel'
import { MatchSectionsFor } from './sections/MatchSectionsFor'
import { useMatchLoad } from './useMatchLoad'

/** One match: its score, what can be done with it, and all that is known of it. */
export function MatchScreen({ route, covered }: ScreenProps<'event'>) {
  const { envelope, error } = useMatchLoad(route.id, covered)
  const snapshot = useSnapshot(whole)
  const system = useSystem()
  // A covered page gets by with a coarser clock, since each new time rebuilds the model.
  const now = useNow(covered ? 3600 : 60)
  const event = envelope?.data
  const model = useMemo(
    () => event && matchModel(snapshot, event, system, now),
    [snapshot, event, system, now],
  )
  // These hooks stand above the early return, as React needs them in the same order at each
  // render, and so they must accept a model that is still undefined.
  useReplayOf(model)
  useEstimateRecord(model)
  useScreenLabel(route, model?.renderer.fixtureText(model.event), error)
  const { updatedAt: lastUpdate, isStale, isOffline } = appStateOf(snapshot.state)
  const isOutageTold = useStillTold(StaleText.make(lastUpdate, isStale, isOffline, now) !== undefined)

  if (!model || !envelope) return <NoMatch error={error} />
  const { updatedAt, stale, sources } = envelope
  // While the app's own outage is told, or was until just now, the page keeps quiet about the age
  // of its data.
  const staleText = !isOutageTold && StaleText.make(updatedAt, stale, isOffline, now)
  return (
    <>
      <ReadNews stale={staleText} error={error} />
      <div className={styles.page}>
        <Hero model={model} />
        <MatchSectionsFor model={model} />
        <Footer sources={sources} />
      </div>
    </>
  )
}

function NoMatch({ error }: { error: string | undefined }) {
  // No envelope and no error means that the first read is still open.
  if (error === undefined) return <Loading label={MatchPageCopy.loading} />
  return (
    <EmptyState
      icon={<Warning48Regular />}
      title={MatchPageCopy.loadFailed}
      description={error}
      action={{ label: MatchPageCopy.back, onClick: nav.back }}
    />
  )
}

/** Has the recording looked for of a match that the person still wants to watch. */
function useReplayOf(model: MatchModel | undefined): void {
  // An id and not an object, so the effect runs again only when the id itself changes, not with
  // each new model.
  const wanted = model && MatchViewLogic.replayAsk(model.event, model.effective, model.follows.all, model.now)
  useEffect(() => {
    if (wanted !== undefined) send(api.detail.askReplays([wanted]))
  }, [wanted])
}

function useEstimateRecord(model: MatchModel | undefined): void {
  const shownFor = model?.estimate === undefined ? undefined : model.event.id
  useEffect(() => {
    if (shownFor !== undefined) send(api.match.recordEstimateShown())
  }, [shownFor])
}
