/*
 * Shows the coming week during onboarding, or a sentence in its place while there is none to show.
 * WeekPreviewStep reads the page once, and previewOf boils its sources down to one of five kinds,
 * which Preview turns into markup. Only the ready kind reaches Week, which builds the board and
 * the environment for the rows.
 */
import { Button } from '@fluentui/react-components'
import { useEffect, useMemo } from 'react'
import { WeekAgenda } from '../../../../../core/calendar/WeekAgenda'
import { ClockStyle } from '../../../../../core/time/ClockStyle'
import { Attribution } from '../../../../../core/ui/match/Attribution'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { WeekPreviewState } from '../../../../../core/ui/onboarding/WeekPreviewState'
import { api, send } from '../../../app/bridge'
import type { FollowingSources } from '../../../app/FollowingSources'
import { type PageReads, usePage } from '../../../app/remote/usePage'
import { StepHeading } from '../StepHeading'
import styles from './WeekPreviewStep.module.css'
import { WeekRows } from './WeekRows'
import { ZoneLine } from './ZoneLine'

/** The next seven days of what the person has just followed, as the Following tab will show them. */
export function WeekPreviewStep() {
  const page = usePage()
  const { sources, now } = page
  // Worked out again only when the sources or the time change, not at every render.
  const preview = useMemo(() => previewOf(sources, now), [sources, now])
  // Recorded once when the step appears, whichever kind of preview it then shows.
  useEffect(() => send(api.following.recordWeekViewed()), [])
  return (
    <>
      <StepHeading title={OnboardingCopy.weekTitle} />
      <ZoneLine settings={page.snapshot.settings} />
      <p className={styles.moves}>{OnboardingCopy.weekMovesLine}</p>
      <Preview preview={preview} page={page} />
    </>
  )
}

function Preview({ preview, page }: { preview: WeekPreviewState; page: PageReads }) {
  switch (preview.kind) {
    case 'ready':
      return <Week agenda={preview.agenda} page={page} />
    case 'loading':
      return (
        <p className={styles.note} role="status">
          {OnboardingCopy.weekLoading}
        </p>
      )
    case 'empty':
      return <p className={styles.note}>{OnboardingCopy.weekEmpty}</p>
    case 'unavailable':
      return <p className={styles.note}>{OnboardingCopy.weekUnavailable}</p>
    // The only kind with a way out of its own: without follows no week can come, so the button
    // asks to go back.
    case 'nothingFollowed':
      return (
        <div className={styles.note}>
          <p>{OnboardingCopy.weekNothing}</p>
          <Button onClick={() => send(api.onboarding.back())}>{OnboardingCopy.backToFollow}</Button>
        </div>
      )
  }
}

function Week({ agenda, page }: { agenda: WeekAgenda; page: PageReads }) {
  const { sources, now, locale, base } = page
  // The rows come from the same board as the Following tab's, while the agenda is used only for
  // the credit line.
  const board = useMemo(() => sources.board(now), [sources, now])
  // Kept as one object between renders, because WeekRows is memoised and a fresh environment would
  // draw every row again.
  const environment = useMemo(() => {
    const context = sources.rowContext(board.week, now)
    return { sources, context, now, clock: ClockStyle.forLocale(locale), base }
  }, [sources, board, now, locale, base])
  // Credit is given only for sports that occur in this week; with no text the line is left out.
  const sports = [...WeekAgenda.sports(agenda)]
  const credit = Attribution.text(Attribution.sources(sports, sources.state.footballGeneration))
  return (
    <>
      <WeekRows items={board.items} environment={environment} />
      {credit && <p className={styles.credit}>{credit}</p>}
    </>
  )
}

/**
 * Something counts as loaded once its id is a key in the details, whatever the entry holds. The
 * follows and these three sets go in together, so that a week still being fetched can be told from
 * one with no matches.
 */
function previewOf(sources: FollowingSources, now: number): WeekPreviewState {
  const { teamDetails, competitionDetails, playerDetails, referenceError, isOffline } = sources.state
  return WeekPreviewState.make({
    follows: sources.follows.all,
    agenda: sources.week(now),
    loadedTeamIds: new Set(Object.keys(teamDetails)),
    loadedCompetitionIds: new Set(Object.keys(competitionDetails)),
    loadedPlayerIds: new Set(Object.keys(playerDetails)),
    referenceError,
    isOffline,
  })
}
