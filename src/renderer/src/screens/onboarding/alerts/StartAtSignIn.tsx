/*
 * Draws the switch for the start at sign-in, with a note below it when a change needs approval or
 * fails. The hook reads the state and whether Windows manages the entry, and the card stays away
 * until the second answer says that it doesn't. After a change the state is read again, so the
 * switch shows what the system reports and not what was asked for.
 */
import { useEffect, useState } from 'react'
import type { LaunchOutcome } from '../../../../../core/app/LaunchAtLogin'
import type { LoginStatus } from '../../../../../core/desktop/LoginItemService'
import { onboardingCopyFor } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { api } from '../../../app/bridge'
import { useCopyPlatform } from '../../../app/system/systemInfo'
import { warn } from '../../../app/warn'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import styles from './StartAtSignIn.module.css'

/** The start at sign-in, except where the system alone decides on it. */
export function StartAtSignIn() {
  const copy = onboardingCopyFor(useCopyPlatform())
  const { isOffered, state, outcome, change } = useStartAtSignIn()
  if (!isOffered) return null
  const isMissing = state === 'notFound'
  // The keys are the outcomes that need words. 'applied' has none and is ruled out before the
  // lookup.
  const notes = { needsApproval: copy.startOnSignInNeedsApproval, failed: copy.startOnSignInFailed }
  return (
    <>
      <SettingsCard
        title={copy.startOnSignInTitle}
        description={isMissing ? copy.startOnSignInUnavailable : copy.openAtLoginLine}
        disabled={isMissing}
        control={(ids) => (
          <SettingsSwitch
            {...ids}
            // One that waits for the person's approval is switched on all the same.
            checked={state === 'enabled' || state === 'requiresApproval'}
            disabled={state === undefined || isMissing}
            onChange={change}
          />
        )}
      />
      {outcome && outcome !== 'applied' && (
        <p className={styles.note} role="status">
          {notes[outcome]}
        </p>
      )}
    </>
  )
}

/** The system knows the entry best: it is asked, and asked again after every change. */
function useStartAtSignIn() {
  // False until the answer comes, so the card can't flash up and vanish. If that question fails,
  // it stays hidden.
  const [isOffered, setIsOffered] = useState(false)
  // Undefined means not known yet, and the switch is disabled for as long as that lasts.
  const [state, setState] = useState<LoginStatus>()
  const [outcome, setOutcome] = useState<LaunchOutcome['kind']>()

  useEffect(() => {
    api.startup.state().then(setState, warn)
    api.startup.managedByWindows().then((isManaged) => setIsOffered(!isManaged), warn)
  }, [])

  const change = async (isOn: boolean) => {
    const outcome = await api.startup.setEnabled(isOn).catch(warn)
    // A call that failed is caught above and leaves no outcome. The state isn't touched, so the
    // switch keeps its last known position beside the note.
    if (!outcome) return setOutcome('failed')
    const state = await api.startup.state().catch(warn)
    // Without a fresh state neither value is set, so the switch and the note never tell of
    // different moments.
    if (!state) return
    setState(state)
    setOutcome(outcome.kind)
  }
  return { isOffered, state, outcome, change }
}
