/*
 * Shows a question with a button for each action and one to cancel. The parent owns the open
 * state, and every way out, by an action, by cancel or by the dialog itself, goes through close.
 */
import { Button, Dialog, DialogActions, DialogContent, DialogTitle } from '@fluentui/react-components'
import { ModalSurface } from '../../../components/ModalSurface'

interface ConfirmAction {
  /**
   * Also the key of its button, so no two actions of a dialog may share a label.
   */
  label: string
  primary?: boolean
  onClick: () => void
}

interface ConfirmDialogProps {
  open: boolean
  /** Told of every close. */
  onOpenChange: (open: false) => void
  title: string
  message: string
  actions: readonly ConfirmAction[]
  cancelLabel: string
}

/** Asks before something that can't be taken back. */
export function ConfirmDialog(props: ConfirmDialogProps) {
  const { open, onOpenChange, title, message, actions, cancelLabel } = props
  const close = () => onOpenChange(false)
  return (
    <Dialog modalType="alert" open={open} onOpenChange={close}>
      <ModalSurface>
        <DialogTitle>{title}</DialogTitle>
        <DialogContent>{message}</DialogContent>
        <DialogActions>
          {actions.map(({ label, primary, onClick }) => (
            <Button
              key={label}
              appearance={primary ? 'primary' : 'secondary'}
              onClick={() => {
                // Closes before it acts, so if the action sets the same open state again, the
                // action has the last word.
                close()
                onClick()
              }}
            >
              {label}
            </Button>
          ))}
          <Button onClick={close}>{cancelLabel}</Button>
        </DialogActions>
      </ModalSurface>
    </Dialog>
  )
}
