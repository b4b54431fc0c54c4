/*
 * Shows the version, feedback, legal pages, acknowledgements and the choice to share usage data,
 * with a card that resets the anonymous id. Build facts and settings come from the snapshot, and
 * actions go out through the bridge. The feedback and reset cards each keep their own dialog's
 * open state, so opening one doesn't render the whole group again.
 */
import { ArrowResetRegular } from '@fluentui/react-icons/svg/arrow-reset'
import { DataUsageRegular } from '@fluentui/react-icons/svg/data-usage'
import { DocumentTextRegular } from '@fluentui/react-icons/svg/document-text'
import { InfoRegular } from '@fluentui/react-icons/svg/info'
import { Open16Regular } from '@fluentui/react-icons/svg/open'
import { PersonFeedbackRegular } from '@fluentui/react-icons/svg/person-feedback'
import { useEffect, useState } from 'react'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { AboutCopy } from '../../../../../core/ui/settings/AboutCopy'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { SiteLinks } from '../../../../../core/ui/settings/SiteLinks'
import { UsageDataCopy } from '../../../../../core/ui/settings/UsageDataCopy'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { ConfirmDialog } from '../controls/ConfirmDialog'
import { useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'
import { FeedbackDialog } from '../feedback/FeedbackDialog'
import { Acknowledgements } from './Acknowledgements'

/** What runs here, who made what is in it, and what it tells its makers. */
export function AboutGroup() {
  const { appVersion, supportEmail } = useSnapshot(({ build }) => build)
  const { usageNoticeSeen } = useSettings()
  // Mounting the group is enough to mark the notice as seen, without scrolling to the switch. Once
  // the setting comes back as true, the effect runs again and sends nothing.
  useEffect(() => {
    // The switch that the notice speaks of is on the screen.
    if (!usageNoticeSeen) send(api.settings.markUsageNoticeSeen())
  }, [usageNoticeSeen])
  return (
    <>
      <SettingsCard
        icon={<InfoRegular />}
        title={AboutCopy.version(appVersion, '1')}
        description={AboutCopy.notAffiliated}
      />
      {supportEmail && <FeedbackCard />}
      <LegalPages />
      <Acknowledgements />
      <SettingsCard
        icon={<DataUsageRegular />}
        title={OnboardingCopy.shareUsageTitle}
        description={OnboardingCopy.shareUsageLine}
        control={settingSwitch('shareUsageData')}
      />
      <ResetCard />
    </>
  )
}

/**
 * Stands in the group only when the build has a support address. The dialog stays mounted while
 * closed and is told by its open prop when to show.
 */
function FeedbackCard() {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <SettingsCard
        icon={<PersonFeedbackRegular />}
        title={AboutCopy.sendFeedback}
        description={SettingsCopy.feedbackLine}
        onClick={() => setIsOpen(true)}
      />
      <FeedbackDialog open={isOpen} onClose={() => setIsOpen(false)} />
    </>
  )
}

function LegalPages() {
  const base = useSnapshot(({ build }) => build.serverBaseURL)
  // The links are made from the server's base address. When none can be made, the three cards are
  // left out together.
  const links = SiteLinks.make(base)
  if (!links) return null
  // Each name serves as the key, the title in the copy and the link, so all three must have an
  // entry for a page added here. The pages open outside the app.
  return (['privacy', 'terms', 'refunds'] as const).map((page) => (
    <SettingsCard
      key={page}
      icon={<DocumentTextRegular />}
      title={AboutCopy[page]}
      actionIcon={<Open16Regular />}
      onClick={() => send(api.shell.openExternal(links[page]))}
    />
  ))
}

/**
 * A click on the card only asks. The reset itself hangs on the dialog's confirming action, so
 * cancelling sends nothing.
 */
function ResetCard() {
  const [isAsking, setIsAsking] = useState(false)
  const reset = () => send(api.settings.resetAnonymousId())
  return (
    <>
      <SettingsCard
        icon={<ArrowResetRegular />}
        title={UsageDataCopy.resetButton}
        onClick={() => setIsAsking(true)}
      />
      <ConfirmDialog
        open={isAsking}
        onOpenChange={setIsAsking}
        title={UsageDataCopy.resetTitle}
        message={UsageDataCopy.resetMessage}
        actions={[{ label: UsageDataCopy.resetConfirm, primary: true, onClick: reset }]}
        cancelLabel={UsageDataCopy.resetCancel}
      />
    </>
  )
}
