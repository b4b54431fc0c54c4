/*
 * Tells which notifications to expect and then offers one of two things: a button for a test
 * alert, or the way to the system's settings if permission is denied. The permission is read from
 * the snapshot, which is brought up to date when the section appears and whenever the window gains
 * the focus. A person who allows notifications elsewhere and comes back can so see the button
 * without leaving the step.
 */
import { Button } from '@fluentui/react-components'
import { SendRegular } from '@fluentui/react-icons/svg/send'
import { useEffect, useState } from 'react'
import type { AlertLevel } from '../../../../../core/model/AlertLevel'
import type { ScoresChoice } from '../../../../../core/settings/ScoresChoice'
import { onboardingCopyFor } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { AboutCopy } from '../../../../../core/ui/settings/AboutCopy'
import { SystemSettingsURLs } from '../../../../../shared/SystemSettingsURLs'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { platformRows } from '../../../app/system/platformRows'
import { useCopyPlatform, useSystem } from '../../../app/system/systemInfo'
import styles from './Notifications.module.css'
import { Section } from './Section'

/** A test alert or, where the system shows none, the way to its settings. Nobody is asked for permission here. */
export function Notifications({ scores, level }: { scores: ScoresChoice; level: AlertLevel }) {
  const copy = onboardingCopyFor(useCopyPlatform())
  // Only a plain denial counts as off. With any other value the test button is offered.
  const isOff = useSnapshot(({ onboarding }) => onboarding.permission === 'denied')
  // Held here and not in TestAlert, which is taken away while permission is denied and would lose
  // it.
  const [isSent, setIsSent] = useState(false)
  useFreshPermission()
  return (
    <Section title={copy.notificationsTitle}>
      {(titleId) => (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a form's looks.
        <div className={styles.notifications} role="group" aria-labelledby={titleId}>
          <p>{copy.notificationsLine(scores, level)}</p>
          {isOff ? <WayToSettings /> : <TestAlert isSent={isSent} onSend={() => setIsSent(true)} />}
        </div>
      )}
    </Section>
  )
}

function TestAlert({ isSent, onSend }: { isSent: boolean; onSend: () => void }) {
  const { sendTestAlert, testAlertSent } = onboardingCopyFor(useCopyPlatform())
  // Sent is noted at once, without waiting for an answer: it means that the test was asked for,
  // not that it was seen.
  const sendAlert = () => {
    send(api.onboarding.sendTestAlert())
    onSend()
  }
  // The paragraph is there before it has words, because a live region is announced reliably only
  // if it exists when its text changes.
  return (
    <>
      <Button icon={<SendRegular />} onClick={sendAlert}>
        {sendTestAlert}
      </Button>
      <p className={styles.sent} aria-live="polite" role={isSent ? 'status' : undefined}>
        {isSent && testAlertSent}
      </p>
    </>
  )
}

function WayToSettings() {
  const { notificationsOff, notificationsOffLine } = onboardingCopyFor(useCopyPlatform())
  // Some systems have no such button; then the words stand alone.
  const { notificationSettingsButton } = platformRows(useSystem())
  const open = () => send(api.shell.openExternal(SystemSettingsURLs.notificationsPage))
  return (
    <>
      <strong>{notificationsOff}</strong>
      <p>{notificationsOffLine}</p>
      {notificationSettingsButton && <Button onClick={open}>{AboutCopy.openNotificationSettings}</Button>}
    </>
  )
}

/** The person may come back from the system's settings. */
function useFreshPermission(): void {
  useEffect(() => {
    const refresh = () => send(api.onboarding.refreshPermission())
    refresh()
    window.addEventListener('focus', refresh)
    // Removal needs the very function that was added, so refresh is kept in one constant. Without
    // it, listeners would pile up each time the section came back.
    return () => window.removeEventListener('focus', refresh)
  }, [])
}
