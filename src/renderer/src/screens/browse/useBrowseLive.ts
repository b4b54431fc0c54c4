import { useEffect, useSyncExternalStore } from 'react'
import { Emitter } from '../../../../core/base/Emitter'
import { SECOND } from '../../../../core/time/iso'
import { type BrowseLiveAnswer, BrowseLiveModel } from '../../../../core/ui/browse/BrowseLiveModel'
import { api } from '../../app/bridge'
import { wordsOf } from '../../app/remote/wordsOf'

const changes = new Emitter()
/** Outlives the screen, so that Back and a return to the tab find the last matches at once. */
let held = BrowseLiveModel.nothing

/** Every match in play, read again a minute after each answer for as long as it is enabled. */
export function useBrowseLive(enabled: boolean): BrowseLiveAnswer {
  useEffect(() => (enabled ? keepReading() : undefined), [enabled])
  return useSyncExternalStore(subscribe, () => held)
}

/** Gives back how to stop. An answer that is then still on its way is dropped. */
function keepReading(): () => void {
  let isOn = true
  let timer: ReturnType<typeof setTimeout>
  void read()
  return () => {
    isOn = false
    clearTimeout(timer)
  }

  async function read(): Promise<void> {
    const answer = await api.browse.liveNow().catch(refused)
    if (!isOn) return
    take(answer)
    timer = setTimeout(read, BrowseLiveModel.refreshInterval * SECOND)
  }
}

function take(answer: BrowseLiveAnswer): void {
  held = BrowseLiveModel.taking(held, answer)
  changes.emit()
}

const subscribe = (listener: () => void): (() => void) => changes.on(listener)

const refused = (refusal: unknown): BrowseLiveAnswer => ({
  ...BrowseLiveModel.nothing,
  error: wordsOf(refusal),
})
