/*
 * Draws the feedback form as a modal dialog over the state that useFeedbackForm holds. The phase
 * decides what is seen: the fields until the message is sent, a thank-you text after that, and at
 * each step the words and the act of the primary button. Typing, sending and copying go back to
 * the form, while closing goes to onClose, and the dialog disappears only when its owner changes
 * open.
 */
import {
  Button,
  Dialog,
  DialogActions,
  DialogContent,
  DialogTitle,
  Field,
  Input,
  Textarea,
} from '@fluentui/react-components'
import { useId } from 'react'
import { FeedbackCopy } from '../../../../../core/ui/settings/FeedbackCopy'
import type { FeedbackKind } from '../../../../../core/ui/settings/FeedbackKind'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { InfoBar } from '../../../components/InfoBar'
import { ModalSurface } from '../../../components/ModalSurface'
import styles from './FeedbackDialog.module.css'
import { useFeedbackForm } from './useFeedbackForm'

/**
 * Made once out here, so that the default is the same object at each drawing.
 */
const plain: FeedbackKind = { kind: 'feedback' }

/**
 * One label for each phase. After a failure the button reads as a retry but calls the same send.
 */
const sendWords = {
  editing: FeedbackCopy.send,
  sending: FeedbackCopy.sending,
  failed: FeedbackCopy.tryAgain,
  sent: FeedbackCopy.done,
}

interface FeedbackDialogProps {
  open: boolean
  onClose: () => void
  kind?: FeedbackKind
}

export function FeedbackDialog({ open, onClose, kind = plain }: FeedbackDialogProps) {
  // The fields and the copied mail need a string, so a build without an address gives an empty
  // one.
  const support = useSnapshot(({ build }) => build.supportEmail ?? '')
  const form = useFeedbackForm(open, kind)
  const { phase } = form
  // Guards the closing as well: Escape or a click outside does nothing while the answer is
  // awaited. The primary button is then only disabledFocusable, because a plain disabled would
  // take the keyboard's focus away.
  const isSending = phase === 'sending'
  // Once sent, the primary button closes the dialog and stays enabled, even where the emptied
  // message makes canSend false.
  const isSent = phase === 'sent'
  return (
    <Dialog open={open} onOpenChange={() => !isSending && onClose()}>
      <ModalSurface label={FeedbackCopy.windowTitle}>
        <DialogTitle>{isSent ? FeedbackCopy.sentTitle : FeedbackCopy.headline(kind)}</DialogTitle>
        <DialogContent className={styles.content}>
          {isSent ? <p role="status">{FeedbackCopy.sentText}</p> : <Fields {...{ form, kind, support }} />}
        </DialogContent>
        <DialogActions className={styles.actions}>
          {phase === 'failed' && (
            <Button onClick={() => form.copy(support)}>{FeedbackCopy.copyMessage}</Button>
          )}
          {!isSent && (
            <Button disabled={isSending} onClick={onClose}>
              {FeedbackCopy.cancel}
            </Button>
          )}
          {/* One button in all phases, so that the keyboard's focus stays on it. */}
          <Button
            key="primary"
            appearance="primary"
            disabled={!isSent && !isSending && !form.canSend}
            disabledFocusable={isSending}
            onClick={isSent ? onClose : form.send}
          >
            {sendWords[phase]}
          </Button>
        </DialogActions>
      </ModalSurface>
    </Dialog>
  )
}

interface FieldsProps {
  form: ReturnType<typeof useFeedbackForm>
  kind: FeedbackKind
  support: string
}

/**
 * The boxes show what the form holds, so a text that the form shortens is also shortened on the
 * screen. They are locked while sending, which keeps what is seen equal to what was sent.
 */
function Fields({ form, kind, support }: FieldsProps) {
  const { message, address, phase, details, isAddressUsable, isCopied } = form
  // Names the text box by the paragraph above it, so that a screen reader reads the question out.
  // The id is unique to this instance.
  const prompt = useId()
  const isSending = phase === 'sending'
  return (
    <>
      <p id={prompt}>{FeedbackCopy.prompt(kind)}</p>
      <Textarea
        aria-labelledby={prompt}
        resize="vertical"
        rows={6}
        value={message}
        disabled={isSending}
        onChange={(_, data) => form.write(data.value)}
      />
      <Field
        label={FeedbackCopy.emailLabel}
        validationState={isAddressUsable ? 'none' : 'error'}
        validationMessage={isAddressUsable ? undefined : FeedbackCopy.emailHint}
      >
        <Input
          type="email"
          placeholder={FeedbackCopy.emailPlaceholder}
          value={address}
          disabled={isSending}
          onChange={(_, data) => form.writeAddress(data.value)}
        />
      </Field>
      {details && <p className={styles.note}>{FeedbackCopy.note(kind, details)}</p>}
      {phase === 'failed' && (
        <div ref={bringIntoView}>
          <InfoBar severity="error" message={FeedbackCopy.failed(support)} />
        </div>
      )}
      {isCopied && (
        <div ref={bringIntoView}>
          <InfoBar
            severity="success"
            message={`${FeedbackCopy.copiedTitle}. ${FeedbackCopy.copiedText(support)}`}
          />
        </div>
      )}
    </>
  )
}

/** In a low window, what became of the message would come below the edge. */
function bringIntoView(news: Element | null): void {
  // React calls this as a ref, with the element when the bar appears and with null when it goes.
  // It is one function of the module and not made at each drawing, or React would call it again,
  // and scroll, at every keystroke. With 'nearest' a bar that is already in view does not move.
  news?.scrollIntoView({ block: 'nearest' })
}
