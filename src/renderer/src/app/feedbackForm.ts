import { useSyncExternalStore } from 'react'
import { Emitter } from '../../../core/base/Emitter'
import type { FeedbackKind } from '../../../core/ui/settings/FeedbackKind'

const changes = new Emitter()
let current: FeedbackKind | undefined

/** Opens the feedback form from any screen of the main window. Other windows have no form. */
export function openFeedback(kind: FeedbackKind = { kind: 'feedback' }): void {
  current = kind
  changes.emit()
}

export function closeFeedback(): void {
  current = undefined
  changes.emit()
}

/** What the form is open on, if it is. */
export function useFeedback(): FeedbackKind | undefined {
  return useSyncExternalStore(subscribe, () => current)
}

function subscribe(listener: () => void): () => void {
  return changes.on(listener)
}
