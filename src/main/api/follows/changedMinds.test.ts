/*
 * Random presses are played through an `ApiStage` to check that no notification gives away a score
 * the person has hidden. Each life is one seed: `fixtures` makes four matches whose state follows
 * from the clock, and `live` runs thirty rounds of serving fresh copies, ticking, reading what was
 * delivered and perhaps pressing a button. Two sets kept beside the stage, `watchedLater` and
 * `missed`, say what must stay hidden. They have to change together with the calls, because the
 * notifications are judged against them and not against the settings.
 */
import { expect, it } from 'vitest'
import { Random } from '../../../../service/season/Random'
import { type Event, Phase } from '../../../core/model/Event'
import { ClashPlanner } from '../../../core/shield/ClashPlanner'
import { ShieldControls } from '../../../core/shield/ShieldControls'
import { HOUR, MINUTE } from '../../../core/time/iso'
import { ApiStage } from '../../../testing/ApiStage'
import { kickOff, match, side } from '../../../testing/match'

/** An evening of four matches. One may be put off or brought forward, and each ends with a score of its own. */
function fixtures(random: Random) {
  // The score is also the end of the id: `fb:m:31` finishes 31–0, so a text with that score points
  // to that match alone.
  return [31, 32, 33, 34].map((score) => {
    const planned = kickOff + random.whole(4, 12) * 15 * MINUTE
    // The change comes at least 75 minutes before the planned start. A match brought forward by an
    // hour therefore still has 15 minutes to go when the news arrives, and does not jump straight
    // into play.
    const changedAt = planned - random.whole(5, 12) * 15 * MINUTE
    const change = random.pick(['none', 'postponed', 'earlier'])
    return (now: number): Event => {
      const isChanged = now >= changedAt
      const startTime = isChanged && change === 'earlier' ? planned - HOUR : planned
      const played = now < startTime ? 'scheduled' : now < startTime + 2 * HOUR ? 'live' : 'finished'
      const phase = isChanged && change === 'postponed' ? 'postponed' : played
      const sides = { home: side(`fb:tm:${score}`, `Home ${score}`), away: side('fb:tm:1', 'Away') }
      const result = phase === 'finished' && { score: { home: score, away: 0 } }
      return match('football', phase, { id: `fb:m:${score}`, startTime, ...sides, ...result })
    }
  })
}

/** Somebody presses "Watch later", "Watch this" and "Follow" in any order, and closes the lid in between. */
async function live(seed: number): Promise<string[]> {
  const random = new Random('changed minds', seed)
  const stage = new ApiStage()
  const { clock, service, notifier } = stage.seams
  const { state, syncEngine } = stage.environment
  const matches = fixtures(random)
  /** By their own press, until they take it back. */
  const watchedLater = new Set<string>()
  /** For the sake of another match, when they began. */
  const missed = new Set<string>()
  const given: string[] = []

  const press = async (copy: Event) => {
    const { id } = copy
    const { settings, follows } = stage
    const button = random.pick(['watch later', 'watch this', 'watch this', 'follow'])
    if (button === 'follow') {
      const isFollowed = follows.events.some((followed) => followed.id === id)
      await stage.call(isFollowed ? 'follows.unfollowEvent' : 'follows.followEvent', id)
    } else if (button === 'watch later') {
      // Read before the call, because the toggle turns it round. Switching off takes the match out
      // of both sets, since its score may be told from then on.
      const isOn = ShieldControls.isOn({ kind: 'event', id }, settings)
      for (const ids of isOn ? [watchedLater, missed] : []) ids.delete(id)
      if (!isOn) watchedLater.add(id)
      await stage.call('following.toggleWatchLater', id)
    } else {
      const candidates = ClashPlanner.candidates(Object.values(state.knownEvents), follows, [])
      const clash = ShieldControls.clashGroups(candidates, settings.clashPicks, clock.now())[id]
      if (!clash || clash.picked === id) return
      // A pick releases a match that only waited for another one. It stays in `watchedLater` if
      // the person hid it by their own press.
      missed.delete(id)
      await stage.call('following.watchThis', clash, id)
    }
  }

  for (let round = 0; round < 30; round++) {
    const copies = matches.map((at) => at(clock.now()))
    Object.assign(service, { updatedAt: clock.now(), matches: copies })
    service.live = copies.filter(({ status }) => Phase.isInPlay(status.phase))
    if (round === 0) {
      state.liveEvents = copies
      for (const { id } of copies) await stage.call('follows.followEvent', id)
      // A match that is followed by itself tells nothing.
      await stage.call('follows.followTeam', copies[0]!.away, 'football')
    }
    for (const { id, status } of copies) {
      // This runs before the tick, so whether a match that has begun counts as missed depends on
      // the settings as they stood before the new copies were synced.
      if (!Phase.isPreMatch(status.phase) && stage.settings.shield.events.has(id)) missed.add(id)
    }
    await syncEngine.tick()
    // Taking the list out empties it, so each round judges only its own notifications, against
    // what was hidden before this round's press.
    const told = notifier.delivered.splice(0).map(({ title, body }) => `${title} | ${body}`)
    const hidden = [...watchedLater, ...missed].map((id) => `${id.slice(-2)}–0`)
    given.push(...told.filter((text) => hidden.some((score) => text.includes(score))))
    const known = Object.values(state.knownEvents)
    if (known.length > 0 && random.chance(0.5)) await press(random.pick(known))
    clock.advance(random.chance(0.15) ? random.whole(1, 4) * 3600 : 300)
  }
  return given
}

it.each(Array.from({ length: 30 }, (_, seed) => seed))(
  'tells nobody what they hid, whatever they press: life %i',
  async (seed) => expect(await live(seed)).toEqual([]),
)
