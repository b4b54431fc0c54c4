/*
 * Frames the first run: a header with progress and skip, the current step, and a footer with back,
 * a summary and the main button. The current step is not kept here. Buttons send a request to the
 * main process, the snapshot comes back with a new step, and this screen draws the component for
 * it. Local state serves only the entry direction, the scroll position and the focus.
 */
import { Button } from '@fluentui/react-components'
import { type ComponentType, useLayoutEffect, useRef, useState } from 'react'
import { APIError } from '../../../../core/networking/APIError'
import { FavouriteSports } from '../../../../core/ui/onboarding/FavouriteSports'
import { OnboardingCopy } from '../../../../core/ui/onboarding/OnboardingCopy'
import { OnboardingRules } from '../../../../core/ui/onboarding/OnboardingRules'
import { OnboardingStep } from '../../../../core/ui/onboarding/OnboardingStep'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { api, send } from '../../app/bridge'
import { appStateOf } from '../../app/snapshot/rebuild'
import { useSnapshot } from '../../app/snapshot/useSnapshot'
import { sportName } from '../../app/sportName'
import { InfoBar } from '../../components/InfoBar'
import { AlertsStep } from './alerts/AlertsStep'
import { CalmStep } from './calm/CalmStep'
import { FollowStep } from './follow/FollowStep'
import styles from './OnboardingScreen.module.css'
import { SportsStep } from './SportsStep'
import { StepProgress } from './StepProgress'
import { useEnter } from './useEnter'
import { WelcomeStep } from './WelcomeStep'
import { WeekPreviewStep } from './week/WeekPreviewStep'

/**
 * A Record, so that a step added to OnboardingStep fails to compile until it has a component here.
 */
const steps: Record<OnboardingStep, ComponentType> = {
  welcome: WelcomeStep,
  sports: SportsStep,
  follow: FollowStep,
  week: WeekPreviewStep,
  calm: CalmStep,
  alerts: AlertsStep,
}

/** The first run: the steps from a bare program to the person's own. The run itself stands in the main process. */
export function OnboardingScreen() {
  const step = useSnapshot(({ onboarding }) => onboarding.step)
  const summary = useSnapshot(summaryOf)
  const body = useRef<HTMLDivElement>(null)
  const entry = useEntry(step)
  // advance is declared further down and hoisted. It is made anew on each render and so closes
  // over the step now shown.
  useEnter(advance)

  // biome-ignore lint/correctness/useExhaustiveDependencies: every step opens at its top.
  useLayoutEffect(() => {
    // The scrolling body stays mounted from step to step and would keep the last step's scroll
    // position. A layout effect runs once the new step is in the DOM but before it is painted, so
    // no jump is seen. Focus goes to the element marked data-step-heading, if the step has one,
    // which takes keyboard and screen reader along.
    if (!body.current) return
    body.current.scrollTop = 0
    body.current.querySelector<HTMLElement>('[data-step-heading]')?.focus({ preventScroll: true })
  }, [step])

  // Needs its capital letter: JSX takes a lower-case name for an HTML element.
  const Step = steps[step]
  function advance() {
    // The last step has no next one, so the same button, or Enter, finishes the run there.
    send(OnboardingStep.next(step) ? api.onboarding.next() : api.onboarding.finish())
  }
  // key={step} mounts each step afresh, so one step's local state does not reach another. In the
  // main button, detail is the click count: 0 for a press from the keyboard, 1 for a single click
  // and 2 for the second press of a double click, which is dropped.
  return (
    <div className={styles.frame}>
      <header className={styles.header}>
        <StepProgress step={step} />
        <Button appearance="subtle" size="small" onClick={() => send(api.onboarding.finish())}>
          {OnboardingCopy.skip}
        </Button>
      </header>
      <SignInNote />
      <div ref={body} className={styles.body}>
        <div key={step} className={styles.step} data-entry={entry}>
          <Step />
        </div>
      </div>
      <footer className={styles.footer}>
        {OnboardingStep.previous(step) && (
          <Button className={styles.button} onClick={() => send(api.onboarding.back())}>
            {OnboardingCopy.back}
          </Button>
        )}
        <p className={styles.summary} aria-live="polite">
          {summary}
        </p>
        {/* The second press of a double click would be the next step's. */}
        <Button
          className={styles.button}
          appearance="primary"
          onClick={({ detail }) => detail <= 1 && advance()}
        >
          {primaryLabels[step] ?? OnboardingCopy.next}
        </Button>
      </footer>
    </div>
  )
}

/** What keeps the steps empty, where a person can do something about it. */
function SignInNote() {
  // The state holds errors as their words, so this compares with the words for that one error.
  // Other errors show no note here.
  const message = APIError.userMessage(APIError.webPage)
  const isSo = useSnapshot(({ state }) => [state.lastError, state.catalogError].includes(message))
  return isSo && <InfoBar severity="warning" message={message} />
}

/**
 * Steps missing here fall back to OnboardingCopy.next.
 */
const primaryLabels: { readonly [Step in OnboardingStep]?: string } = {
  welcome: OnboardingCopy.getStarted,
  alerts: OnboardingCopy.done,
}

/** What has been chosen so far, where a step is about choosing. */
function summaryOf({ onboarding, settings, follows, state }: AppSnapshot): string {
  // Only two steps have a summary. For the others the text is empty, but the aria-live paragraph
  // stays in place, so that later changes are announced.
  if (onboarding.step === 'sports') {
    return FavouriteSports.summary(settings.favouriteSports, (sport) => sportName(sport, appStateOf(state)))
  }
  if (onboarding.step !== 'follow') return ''
  return OnboardingRules.followSummary(follows.teams.length, follows.competitions.length)
}

/** The side from which a step comes in. The one that a window opens with stands there already. */
function useEntry(step: OnboardingStep): 'forward' | 'back' | undefined {
  const movedForward = useSnapshot(({ onboarding }) => onboarding.movedForward)
  // Holds the step the window opened with until the first move, and undefined from then on.
  const [opened, setOpened] = useState<OnboardingStep | undefined>(step)
  // Setting state during render makes React render again at once, before painting. The check for a
  // value keeps this from looping. Opened on welcome, the entry is undefined; moving to sports
  // clears "opened" and gives "forward"; going back to welcome gives "back", as it no longer
  // counts as the opening step.
  if (opened && opened !== step) setOpened(undefined)
  if (opened === step) return undefined
  return movedForward ? 'forward' : 'back'
}
