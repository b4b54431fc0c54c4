/*
 * Shows one alarm and hands each press to the caller as the name of an action. It neither stops
 * nor snoozes anything itself, and stays until the caller takes it away. The title and the line
 * also name and describe the dialog for screen readers, through generated ids.
 */
import { Button } from '@fluentui/react-components'
import { Alert16Filled } from '@fluentui/react-icons/svg/alert'
import { useEffect, useId, useRef } from 'react'
import type { AlarmView } from '../../../../shared/AlarmView'
import type { AlarmAction } from '../../../../shared/RemoteApi'
import '../../theme/board.css'
import { AlarmCopy } from './AlarmCopy'
import styles from './AlarmPanel.module.css'

interface AlarmPanelProps {
  view: AlarmView
  /**
   * Without it the panel is drawn the same, but its buttons do nothing.
   */
  onAct?: ((action: AlarmAction) => void) | undefined
}

/** A ringing alarm on its black board, over the buttons that answer it. */
export function AlarmPanel({ view, onAct }: AlarmPanelProps) {
  const { title, line, also, watch, openInTallyfin, snoozeEnabled } = view
  const titleId = useId()
  const lineId = useId()
  const dismiss = useRef<HTMLButtonElement>(null)
  // Puts the focus on Dismiss when the panel appears, so that the keyboard can answer at once. It
  // runs once: a new `view` in the same panel leaves the focus where the person has moved it.
  useEffect(() => dismiss.current?.focus(), [])

  // Returns the click handler for an action, so `act('snooze')` in the markup calls nothing until
  // the press.
  const act = (action: AlarmAction) => () => onAct?.(action)
  // The watch label is split before each opening bracket, so that a line can break there: "Watch
  // on One (Two)" becomes "Watch on One" and "(Two)". The split eats the space, which each piece
  // gets back at its end. Snooze is disabled rather than removed, so the row keeps its two
  // buttons.
  return (
    <div className={styles.panel} role="alertdialog" aria-labelledby={titleId} aria-describedby={lineId}>
      <div className={styles.plate}>
        <span className={styles.label}>
          <Alert16Filled aria-hidden="true" />
          {AlarmCopy.alarm}
        </span>
        <h1 className={styles.title} id={titleId} title={title}>
          {title}
        </h1>
        <p className={styles.line} id={lineId} title={line}>
          {line}
        </p>
        {also && (
          <p className={styles.also} title={also}>
            {also}
          </p>
        )}
      </div>
      <div className={styles.commands}>
        {(watch || openInTallyfin) && (
          <div className={styles.row}>
            {watch && (
              <Button className={styles.button} title={watch} onClick={act('watch')}>
                <span className={styles.words}>
                  {watch.split(/ (?=\()/).map((words) => (
                    <span key={words}>{words} </span>
                  ))}
                </span>
              </Button>
            )}
            {openInTallyfin && (
              <Button className={styles.button} onClick={act('openInTallyfin')}>
                {AlarmCopy.open}
              </Button>
            )}
          </div>
        )}
        <div className={styles.row}>
          <Button className={styles.button} disabled={!snoozeEnabled} onClick={act('snooze')}>
            {AlarmCopy.snooze}
          </Button>
          <Button ref={dismiss} className={styles.button} appearance="primary" onClick={act('dismiss')}>
            {AlarmCopy.dismiss}
          </Button>
        </div>
      </div>
    </div>
  )
}
