/*
 * Shows a warning while a crash is on offer, and nothing otherwise. Either button settles the
 * offer and so removes the bar; the first also opens the feedback form.
 */
import { FeedbackCopy } from '../../../../core/ui/settings/FeedbackCopy'
import { InfoBar } from '../../components/InfoBar'
import { openFeedback } from '../feedbackForm'
import { useCrashOffer } from './useCrashOffer'

/** Offers to tell the makers about the last crash. */
export function CrashBanner() {
  const { crash, settle } = useCrashOffer()
  if (!crash) return null
  const report = () => {
    // The crash below is this render's own constant, so the form still gets it after the state is
    // cleared.
    settle()
    openFeedback({ kind: 'crash', crash })
  }
  return (
    <InfoBar
      severity="warning"
      title={FeedbackCopy.crashTitle}
      message={FeedbackCopy.crashText}
      action={{ label: FeedbackCopy.sendReport, onClick: report }}
      secondaryAction={{ label: FeedbackCopy.notNow, onClick: settle }}
    />
  )
}
