/*
 * Holds the status text of an image copy as a small state machine: idle, copying, then a result
 * that passes back to idle by a timer.
 */
import { useEffect, useState } from 'react'
import { SECOND } from '../../../../../core/time/iso'
import { MatchPageCopy } from '../../../../../core/ui/match/MatchPageCopy'
import { copyMatchImage } from '../../../app/match/matchSharing'

const idle = { text: '', passes: false }
const copying = { text: MatchPageCopy.copyingImage, passes: false }

/** Copies a match's picture, and says how it goes until 4 seconds after it is done. */
export function useImageCopy() {
  const [status, setStatus] = useState(idle)

  useEffect(() => {
    // Only a result passes; idle and copying set no timer, however long the copy takes.
    if (!status.passes) return
    const timer = setTimeout(() => setStatus(idle), 4 * SECOND)
    // A new copy or an unmount clears the running timer, so an old one can't wipe a newer status.
    return () => clearTimeout(timer)
  }, [status])

  const copyImage = async (eventId: string) => {
    setStatus(copying)
    const isCopied = await copyMatchImage(eventId)
    setStatus({ text: isCopied ? MatchPageCopy.copiedImage : MatchPageCopy.copyImageFailed, passes: true })
  }
  return { status: status.text, copyImage }
}
