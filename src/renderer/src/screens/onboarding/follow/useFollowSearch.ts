import { useEffect, useState } from 'react'
import type { Sport } from '../../../../../core/model/Sport'
import { SearchQuery } from '../../../../../core/nicknames/SearchQuery'
import { SECOND } from '../../../../../core/time/iso'
import type { FollowAnswer } from '../../../../../core/ui/onboarding/FollowSearch'
import { api } from '../../../app/bridge'
import { useTries } from '../../../app/remote/useTries'

/** Asks the service once the person has paused typing. The answer held may be that of an earlier search. */
export function useFollowSearch(query: string, sport: Sport): FollowAnswer | undefined {
  const [answer, setAnswer] = useState<FollowAnswer>()
  const key = SearchQuery.taskKey(query, sport)
  const tries = useTries(answer?.key === key && !answer.found ? answer : undefined)

  // biome-ignore lint/correctness/useExhaustiveDependencies: texts of the same key ask for the same.
  useEffect(() => {
    const text = SearchQuery.remote(query, sport)
    if (text === undefined) return setAnswer(undefined)
    let isCurrent = true
    const take = (answer: FollowAnswer) => {
      if (isCurrent) setAnswer(answer)
    }
    const timer = setTimeout(() => {
      api.onboarding.search(text, sport).then(
        (found) => take({ key, found }),
        () => take({ key }),
      )
    }, SearchQuery.debounce * SECOND)
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [key, tries])

  return answer
}
