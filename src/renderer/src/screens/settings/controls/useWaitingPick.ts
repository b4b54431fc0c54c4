import { useEffect, useState } from 'react'
import type { PickRules, WaitingPick } from '../../../../../core/ui/settings/WaitingPick'

const settlesAfterMs = 500
/** A pick that is refused is never answered. */
const givesUpAfterMs = 5000

/** The pick that waits for its answers, of which each drawing takes what has come. */
export function useWaitingPick<Value>(rules: PickRules<Value>, chosen: Value) {
  const [pick, setPick] = useState<WaitingPick<Value>>()
  const [seen, setSeen] = useState(chosen)
  const isChanged = !rules.isSame(seen, chosen)
  const left = rules.afterChosen(pick, chosen, isChanged)
  if (isChanged) setSeen(chosen)
  if (left !== pick) setPick(left)

  useEffect(() => {
    if (!left) return
    const patience = rules.settles(left, chosen) ? settlesAfterMs : givesUpAfterMs
    const timer = setTimeout(() => setPick(undefined), patience)
    return () => clearTimeout(timer)
  }, [rules, left, chosen])
  return [left, setPick] as const
}
