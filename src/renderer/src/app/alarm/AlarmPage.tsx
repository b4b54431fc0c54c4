import { useEffect, useState } from 'react'
import type { AlarmView } from '../../../../shared/AlarmView'
import type { AlarmAction } from '../../../../shared/RemoteApi'
import { AlarmPanel } from '../../components/alarm/AlarmPanel'
import { api, bridge, send } from '../bridge'

/** The alarm's window. The main process ends it as soon as the alarm is answered. */
export function AlarmPage() {
  const view = useAlarmView()
  useEffect(() => {
    addEventListener('keydown', answerByKey)
    return () => removeEventListener('keydown', answerByKey)
  }, [])
  return view && <AlarmPanel view={view} onAct={act} />
}

function act(action: AlarmAction): void {
  send(api.alarm.act(action))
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
