import { useEffect, useState } from 'react'
import { SceneText } from '../../../../core/ui/scenes/SceneText'
import { type BarAnnouncement, type BarChrome, BarScene } from '../../../../shared/BarScene'
import { api, bridge, send } from '../bridge'

/** How long a spoken sentence stays to be read. Then it may no longer be told: its score may be hidden by now. */
const spokenMs = 5000

/** How long a newcomer is shown the grip without pointing at the bar. */
export const barIntroMs = 8000

interface Announcement {
  text: string
  /** Rises with each, so that the same sentence twice is read twice. */
  number: number
}

/** What the main process tells the bar's page beside the snapshot. */
export function useBarMessages() {
  const [covered, setCovered] = useState(false)
  const [chrome, setChrome] = useState<BarChrome>()
  const [announcement, setAnnouncement] = useState<Announcement>()

  useEffect(() => {
    const road = bridge()
    if (!road) return
    const stops = [
      road.onBarCovered(setCovered),
      road.onBarChrome((next) => setChrome({ ...next })),
      road.onBarAnnounce((next) =>
        setAnnouncement((last) => ({ text: spoken(next), number: (last?.number ?? 0) + 1 })),
      ),
    ]
    // Only now is nothing lost of what it answers.
    send(api.bar.pageReady())
    return () => {
      for (const stop of stops) stop()
    }
  }, [])

  useEffect(() => {
    if (!announcement) return
    const timer = setTimeout(() => setAnnouncement(undefined), spokenMs)
    return () => clearTimeout(timer)
  }, [announcement])

  return { covered, chrome, announcement }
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

function spoken({ entry: wire, spoilerSafe }: BarAnnouncement): string {
  const entry = BarScene.entry(wire)
  return spoilerSafe ? SceneText.spoilerSafeAnnouncement(entry) : SceneText.announcement(entry)
}
