/*
 * Drives reads with functions that resolve or reject at once, in place of a network. The first
 * group sends one `RemoteValue` through four reads, each starting from what the last one left, so
 * their order matters. The second turns single reads into plain pages and folds them into a
 * `RemoteState`.
 */
import { describe, expect, it } from 'vitest'
import { APIError } from '../../networking/APIError'
import type { Envelope } from '../../networking/Envelope'
import { RemotePage, RemoteState } from './RemotePage'
import { RemoteValue } from './RemoteValue'

const answer = (data: string, stale = false): Envelope<string> => ({
  data,
  updatedAt: 0,
  stale,
  sources: ['a'],
  artwork: [],
})

describe('a screen’s own read', () => {
  it('keeps the last good answer through failures and tells of every start and end', async () => {
    const remote = new RemoteValue<string>()
    const loading: boolean[] = []
    // Listeners are told after the flag has changed, twice for each read, so four reads leave
    // eight entries.
    remote.onChange(() => loading.push(remote.isLoading))
    await remote.load(undefined, async () => answer('one', true))
    await remote.load(undefined, () => Promise.reject(APIError.http(500)))
    expect(remote).toMatchObject({ value: 'one', sources: ['a'], isStale: true, error: 'Server error 500' })

    // Giving up is recognised by the name `AbortError`. It neither sets an error nor clears the
    // earlier one.
    await remote.load(undefined, () => Promise.reject(new DOMException('', 'AbortError')))
    expect(remote.error).toBe('Server error 500')
    await remote.load(undefined, async () => answer('two'))
    expect(remote).toMatchObject({ value: 'two', isStale: false, error: undefined })
    expect(loading).toEqual([true, false, true, false, true, false, true, false])
  })
})

describe('what a page shows of its reads', () => {
  const news = { applyArtwork() {}, applyNotice() {} }

  it('is what the application holds, until an answer comes; a failure stands above it', async () => {
    const good = await RemotePage.load(news, async () => answer('fresh', true))
    const failed = await RemotePage.load<string>(news, () => Promise.reject(new Error('Broken')))
    expect(failed).toEqual({ sources: [], isStale: false, error: 'Broken' })

    const seeded = RemoteState.make('held')
    expect(RemoteState.answered(seeded, failed)).toMatchObject({
      value: 'held',
      error: 'Broken',
      isLoading: false,
    })
    // An answer with a value replaces the whole state, which is how the refusal's message
    // disappears.
    const shown = RemoteState.answered(RemoteState.refused(seeded, 'Tallyfin refused an id.'), good)
    expect(shown).toEqual({ value: 'fresh', sources: ['a'], isStale: true, updatedAt: 0, isLoading: false })

    const next = RemoteState.answered(RemoteState.loading(shown), failed)
    expect(next).toEqual({ ...shown, error: 'Broken' })
  })
})
