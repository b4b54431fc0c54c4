// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MINUTE, SECOND } from '../../../../core/time/iso'
import type { RemotePage } from '../../../../core/ui/remote/RemotePage'
import { kickOff } from '../../../../testing/match'
import { RemoteContent } from './RemoteContent'
import { useRemote } from './useRemote'

interface Read {
  answer: (page: Partial<RemotePage<string>>) => Promise<void>
  refuse: (message: string) => Promise<void>
}

let reads: Read[]

beforeEach(() => {
  vi.useFakeTimers({ now: kickOff })
  reads = []
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

function Page({ season, seed }: { season: string; seed?: string }) {
  const load = () =>
    new Promise<RemotePage<string>>((resolve, reject) => {
      reads.push({
        answer: (page) => act(async () => resolve({ sources: [], isStale: false, ...page })),
        refuse: (message) => act(async () => reject(new Error(message))),
      })
    })
  return <RemoteContent remote={useRemote(load, season, seed)}>{(value) => <p>{value}</p>}</RemoteContent>
}

const shown = () => document.body.textContent

test('a page waits, fails and loads in words', async () => {
  const { unmount } = render(<Page season="1" />)
  expect(shown()).toBe('Loading')
  await reads[0]!.refuse('Tallyfin refused a team it does not know.')
  expect(shown()).toBe("Couldn't loadTallyfin refused a team it does not know.")
  unmount()

  render(<Page season="1" />)
  await reads[1]!.answer({ value: 'Table', isStale: true, updatedAt: kickOff - MINUTE })
  expect(shown()).toBe('Updated 1 min agoTable')
  act(() => void vi.advanceTimersByTime(MINUTE + SECOND))
  expect(shown()).toBe('Updated 2 min agoTable')
  expect(reads).toHaveLength(2)
})

test('what the window holds shows until the answer, and stays when that fails', async () => {
  render(<Page season="1" seed="Held" />)
  expect(screen.getByText('Held').parentElement?.getAttribute('aria-busy')).toBe('true')
  await reads[0]!.answer({ error: 'Server error 500' })
  expect(shown()).toBe('Server error 500Held')
})

test('only the answer to the latest question counts', async () => {
  const { rerender } = render(<Page season="1" />)
  await reads[0]!.answer({ value: 'First season' })
  rerender(<Page season="2" />)
  rerender(<Page season="3" />)
  expect(shown()).toBe('First season')
  await reads[2]!.answer({ value: 'Third season' })
  await reads[1]!.answer({ value: 'Second season' })
  expect(shown()).toBe('Third season')
})
