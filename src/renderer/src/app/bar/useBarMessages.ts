import { useEffect, useState } from 'react'
import type { BarChrome } from '../../../../shared/BarScene'
import { api, bridge, send } from '../bridge'

/** How long a newcomer is shown the grip without pointing at the bar. */
export const barIntroMs = 8000

/** What the main process tells the bar's page beside the snapshot. */
export function useBarMessages() {
  const [covered, setCovered] = useState(false)
  const [chrome, setChrome] = useState<BarChrome>()

  useEffect(() => {
    const road = bridge()
    if (!road) return
    const stops = [road.onBarCovered(setCovered), road.onBarChrome((next) => setChrome({ ...next }))]
    // Only now is nothing lost of what it answers.
    send(api.bar.pageReady())
    return () => {
      for (const stop of stops) stop()
    }
  }, [])

  return { covered, chrome }
}

/** Whether the grip shows itself. What tells only where the grip is doesn't end that. */
export function useIntro(chrome: BarChrome | undefined): boolean {
  const [isOn, setOn] = useState(false)
  const [begun, setBegun] = useState<BarChrome>()
  if (chrome?.intro && chrome !== begun) {
    setBegun(chrome)
    setOn(true)
  }
  useEffect(() => {
    if (!begun) return
    const timer = setTimeout(() => setOn(false), barIntroMs)
    return () => clearTimeout(timer)
  }, [begun])
  return isOn
}
