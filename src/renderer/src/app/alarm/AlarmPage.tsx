import { useEffect, useLayoutEffect, useState } from 'react'
import type { AlarmView } from '../../../../shared/AlarmView'
import type { AlarmAction } from '../../../../shared/RemoteApi'
import { AlarmPanel } from '../../components/alarm/AlarmPanel'
import { api, bridge, send } from '../bridge'

const quietMs = 1000

/** The alarm's window. The main process ends it as soon as the alarm is answered. */
export function AlarmPage() {
  const view = useAlarmView()
  // Anew for each alarm that joins, as the window takes the focus again.
  useLayoutEffect(() => view && listenForKeys(), [view])
  return view && <AlarmPanel view={view} onAct={act} />
}

function act(action: AlarmAction): void {
  send(api.alarm.act(action))
}

/**
 * The window takes the focus from whoever types, and the next key would end the alarm unseen. So keys do nothing until a
 * second has passed in which nobody has written anything.
 */
function listenForKeys(): () => void {
  let lastWritten = performance.now()
  let isAnswering = false
  const onKeyDown = (event: KeyboardEvent) => {
    // Space, Enter, Escape and Tab are how people answer, however often they press them.
    if (event.key.length === 1 && event.key !== ' ') lastWritten = event.timeStamp
    // A key that is held does what it did when it was pressed, which may have been before the alarm.
    if (!event.repeat) isAnswering = event.timeStamp - lastWritten >= quietMs
    if (isAnswering) answerByKey(event)
    else event.preventDefault()
  }
  // Space presses a button as it comes up.
  const onKeyUp = (event: KeyboardEvent) => {
    if (!isAnswering) event.preventDefault()
  }
  addEventListener('keydown', onKeyDown, true)
  addEventListener('keyup', onKeyUp, true)
  return () => {
    removeEventListener('keydown', onKeyDown, true)
    removeEventListener('keyup', onKeyUp, true)
  }
}

/** Enter on a button presses that button. */
function answerByKey(event: KeyboardEvent): void {
  const isOnButton = event.target instanceof Element && event.target.closest('button') !== null
  if (event.key === 'Escape') event.preventDefault()
  else if (event.key !== 'Enter' || isOnButton) return
  act('dismiss')
}

function useAlarmView(): AlarmView | undefined {
  const [view, setView] = useState<AlarmView>()
  useEffect(() => {
    const stop = bridge()?.onAlarm(setView)
    // What was told in the meantime is newer than the answer.
    api.alarm.current().then(
      (current) => setView((told) => told ?? current),
      () => {},
    )
    return stop
  }, [])
  return view
}
