/*
 * Holds what is typed into the feedback form and takes it through its phases, from editing to
 * sending and then to sent or failed. The raw form state goes out together with what is derived
 * from it at each drawing, such as whether it can be sent. A failed try can be sent again from
 * where it stands, and the address is remembered only after a success.
 */
import { useEffect, useState } from 'react'
import type { FeedbackDetails } from '../../../../../core/ui/settings/FeedbackDetails'
import { FeedbackEmail } from '../../../../../core/ui/settings/FeedbackEmail'
import { FeedbackKind } from '../../../../../core/ui/settings/FeedbackKind'
import { FeedbackRequest } from '../../../../../core/ui/settings/FeedbackRequest'
import { SupportMail } from '../../../../../core/ui/settings/SupportMail'
import { api } from '../../../app/bridge'
import { copyText } from '../../../app/system/copyText'
import { useTimeZone } from '../../../app/system/useTimeZone'
import { warn } from '../../../app/warn'
import { replyAddress } from './replyAddress'

interface Form {
  message: string
  /** As typed. */
  address: string
  phase: 'editing' | 'sending' | 'sent' | 'failed'
  isCopied: boolean
}

const newForm = (): Form => ({
  message: '',
  address: replyAddress.read(),
  phase: 'editing',
  isCopied: false,
})

/** What the person writes and what becomes of it. Every opening starts afresh. */
export function useFeedbackForm(isOpen: boolean, kind: FeedbackKind) {
  const [form, setForm] = useState(newForm)
  const [wasOpen, setWasOpen] = useState(isOpen)
  // Done while drawing and not in an effect, so that the old text is never shown in a new opening.
  // wasOpen has to change in the same step, or the condition would hold at each redraw without
  // end. Closing resets nothing, so the content stays while the dialog goes.
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen)
    if (isOpen) setForm(newForm())
  }
  const details = useDetails(isOpen)
  const timeZone = useTimeZone()

  const { message, phase } = form
  // Edits the current state and not the one of this drawing, because send calls it again after an
  // await.
  const change = (edit: Partial<Form>) => setForm((current) => ({ ...current, ...edit }))
  const address = form.address.trim()
  const isAddressUsable = address === '' || FeedbackEmail.isValid(address)
  // The message is judged after cleaning, so blanks alone count as empty; some kinds can do
  // without one.
  const isComplete = !FeedbackKind.needsMessage(kind) || FeedbackRequest.cleanMessage(message) !== ''
  return {
    ...form,
    details,
    isAddressUsable,
    canSend: details !== undefined && isAddressUsable && isComplete && phase !== 'sending',

    write: (text: string) => change({ message: FeedbackRequest.clamped(text) }),
    writeAddress: (text: string) => change({ address: text }),

    async send() {
      change({ phase: 'sending' })
      const isTaken = await api.settings.sendFeedback(message, address, kind).catch(warn)
      // The message and the address stay in the form, ready for the next try.
      if (!isTaken) return change({ phase: 'failed' })
      replyAddress.write(address)
      change({ phase: 'sent', message: '' })
    },

    copy(to: string) {
      if (!details) return
      const text = SupportMail.clipboardText(to, kind, message, details, timeZone)
      if (copyText(text)) change({ isCopied: true })
    },
  }
}

/** Those of the last opening hold until the new ones have come. */
function useDetails(isOpen: boolean): FeedbackDetails | undefined {
  const [details, setDetails] = useState<FeedbackDetails>()
  useEffect(() => {
    // Until the first answer has come there are no details, which keeps canSend false and makes
    // copy do nothing.
    if (isOpen) api.settings.feedbackDetails().then(setDetails, warn)
  }, [isOpen])
  return details
}
