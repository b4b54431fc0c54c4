import { useEffect, useState } from 'react'
import { Emitter } from '../../../core/base/Emitter'
import { SceneText } from '../../../core/ui/scenes/SceneText'
import { type BarAnnouncement, BarScene } from '../../../shared/BarScene'
import { VisuallyHidden } from '../components/VisuallyHidden'
import { bridge } from './bridge'

/** How long a spoken sentence stays to be read. Then it may no longer be told: its score may be hidden by now. */
const spokenMs = 5000

interface Saying {
  text: string
  /** Rises with each, so that the same sentence twice is read twice. */
  number: number
}

const sayings = new Emitter<string>()

/** Has a screen reader say what a person who sees the page needn't be told. */
export function announce(text: string): void {
  sayings.emit(text)
}

/** Where a page's sentences are read from, the scenes' among them: readers heed only the window in front. */
export function Announcer() {
  const [saying, setSaying] = useState<Saying>()

  useEffect(() => {
    const stops = [
      sayings.on((text) => setSaying((last) => ({ text, number: (last?.number ?? 0) + 1 }))),
      bridge()?.onBarAnnounce((scene) => announce(wordsOf(scene))),
    ]
    return () => {
      for (const stop of stops) stop?.()
    }
  }, [])

  useEffect(() => {
    if (!saying) return
    const timer = setTimeout(() => setSaying(undefined), spokenMs)
    return () => clearTimeout(timer)
  }, [saying])

  // A role of its own would be read where there is nothing to say.
  return (
    <VisuallyHidden>
      <span aria-live="polite">{saying && <span key={saying.number}>{saying.text}</span>}</span>
    </VisuallyHidden>
  )
}

function wordsOf({ entry: wire, spoilerSafe }: BarAnnouncement): string {
  const entry = BarScene.entry(wire)
  return spoilerSafe ? SceneText.spoilerSafeAnnouncement(entry) : SceneText.announcement(entry)
}
