import { closeFeedback, useFeedback } from '../../../app/feedbackForm'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { useLastKnown } from '../../../app/useLastKnown'
import { FeedbackDialog } from './FeedbackDialog'

/** The form that any screen of the window can open. Without a support address there is none. */
export function FeedbackHost() {
  const hasSupport = useSnapshot(({ build }) => Boolean(build.supportEmail))
  const current = useFeedback()
  // The form keeps its title while it closes.
  const latest = useLastKnown(current)
  if (!hasSupport) return null
  return <FeedbackDialog open={current !== undefined} onClose={closeFeedback} kind={latest} />
}
