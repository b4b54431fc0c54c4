import { useMemo, useSyncExternalStore } from 'react'
import { Emitter } from '../../../core/base/Emitter'
import { decodeShareCardJob, type ShareCardJob } from '../../../shared/ShareCardJob'

const changes = new Emitter()
let held: string | undefined

/** Lets the main process hand the page its job, which may come before the page is drawn. */
export function takeShareCardJobs(): void {
  const setShareCardJob = (text: string) => {
    held = text
    changes.emit()
  }
  Object.assign(globalThis, { setShareCardJob })
}

export function useShareCardJob(): ShareCardJob | undefined {
  const text = useSyncExternalStore(
    (listener) => changes.on(listener),
    () => held,
  )
  return useMemo(() => decodeShareCardJob(text), [text])
}
