/*
 * Runs the coordinator on a staged clock, with a recorder as its presenter, and compares what that
 * recorder was told with the exact second at which each scene should end. Moments go in through
 * the stage, the coordinator picks and times a scene, and the recorder writes down each call as a
 * short line. A scene lasts 5 seconds here unless a test changes the settings or the kind of scene
 * has its own length. The stage and the recorder are shared by the tests and made anew before each
 * one, so the order of steps matters only within a test.
 */
import { beforeEach, describe, expect, it, test } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { moment } from '../../testing/moment'
import { SceneStage } from '../../testing/SceneStage'
import type { Score } from '../model/Event'
import type { MomentKind } from '../moments/MomentKind'
import type { SportsMoment } from '../moments/SportsMoment'
import { SECOND } from '../time/iso'
import type { MomentPresenter } from './MomentPresenter'
import type { ScenePresentation } from './ScenePresentation'

let stage: SceneStage
let presenter: Recorder

/** Notes what it is told, with the seconds at which a scene will end. */
class Recorder implements MomentPresenter {
  activePresentationId: string | undefined
  told: string[] = []
  shown?: ScenePresentation
  /** Answers each scene at once that it is over. */
  endsAtOnce = false

  get isPlaying(): boolean {
    return this.activePresentationId !== undefined
  }
  play(presentation: ScenePresentation, deadline: number): void {
    const { id } = presentation.entry
    this.activePresentationId = id
    this.note('play', presentation, deadline)
    // The end is reported from inside this call, before the coordinator has got its answer. This
    // is how the tests reach the case in which one scene ends while it is still being handed over.
    if (!this.endsAtOnce) return
    this.activePresentationId = undefined
    stage.coordinator.surfaceFinished('notch', id, stage.clock.now())
    this.told.push('played')
  }
  refresh(presentation: ScenePresentation, deadline: number): void {
    this.note('refresh', presentation, deadline)
  }
  stop(): void {
    this.activePresentationId = undefined
    this.told.push('stop')
  }
  setBacklog(badge?: { count: number }): void {
    // No badge counts as nothing waiting, so an empty backlog is noted as "0 wait".
    this.told.push(`${badge?.count ?? 0} wait`)
  }

  /** What it was told since the last look. */
  get news(): string[] {
    // Reading empties the list, so a second look gives only what came in between. Even a look at
    // just the last line throws the earlier ones away.
    return this.told.splice(0)
  }

  private note(verb: string, presentation: ScenePresentation, deadline: number): void {
    // It stays set after the scene has ended, so it tells what was drawn last and not whether
    // anything still plays.
    this.shown = presentation
    this.told.push(`${verb} ${presentation.entry.id} to ${seconds(deadline)}`)
  }
}

/**
 * Seconds count from kick-off, where the staged clock starts. The recorder above may use this
 * constant because its methods run only after the whole module has been evaluated.
 */
const seconds = (instant: number) => (instant - kickOff) / SECOND
const at = (second: number) => kickOff + second * SECOND
/** A moment whose id is its kind, unless told otherwise. */
const of = (kind: MomentKind, fields: Partial<SportsMoment> = {}) => moment(kind, { id: kind, ...fields })
const live = (home: number, away = 0, id = 'fb:m:1') =>
  match('football', 'live', { id, score: { home, away } })
/**
 * Takes a point in time, whereas the clock takes a distance: at second 5, turning to 11 advances
 * it by 6.
 */
const turnTo = (second: number) => stage.clock.advance(second - seconds(stage.clock.now()))

beforeEach(() => {
  stage = new SceneStage()
  presenter = new Recorder()
  stage.coordinator.setPresenter(presenter)
  for (const id of ['fb:m:1', 'fb:m:2']) stage.follows.followEvent(live(0, 0, id))
  // The first match stands at 1–0 and the second at 0–0. The scores that later tests expect are
  // counted from here.
  stage.know(live(1), live(0, 0, 'fb:m:2'))
  stage.change({ defaultAlertLevel: 'everyMoment', compactUnderLoad: false })
})

describe('one scene at a time', () => {
  it('is noted and announced, and plays for the length that the person chose', () => {
    stage.colours = { homeBlock: { r: 1, g: 1, b: 1 } }
    stage.tell(of('goal', { side: 'home' }), of('half_time'))
    // Only the scene that began is marked as started; half_time, which waits, is not in the
    // ledger's list yet.
    expect(stage.snapshot.state.moments.started).toEqual(['goal'])
    expect(stage.announced).toEqual(['goal'])
    expect(presenter.news).toEqual(['1 wait', 'play goal to 5'])
    expect(presenter.shown).toMatchObject({
      recipe: { id: 'football.goal.v1', durations: { notchAction: 1.2, notchHold: 3.8 } },
      variant: 'full',
      currentScore: { home: 1, away: 0 },
      homeBlock: { r: 1, g: 1, b: 1 },
    })
    // The new length doesn't touch the scene that already plays: goal still ends at 5, and
    // half_time, which begins then, gets 8 seconds and ends at 13.
    stage.change({ sceneSeconds: 8 })
    turnTo(4.999)
    expect(presenter.news).toEqual([])
    turnTo(5)
    expect(presenter.news).toEqual(['0 wait', 'play half_time to 13'])
    turnTo(60)
    expect(presenter.news).toEqual(['stop'])
    // One timer for each of the two scenes. The updates in between, such as the changed setting,
    // must not set another for the same deadline.
    expect(stage.clock.timersSet).toBe(2)
  })

  it('gives way to a correction of it, whether that may play or not', () => {
    const correct = (id: string) => stage.tell(of('correction', { id, supersedesMomentId: 'goal' }))
    stage.tell(of('goal'), of('half_time'))
    turnTo(1)
    correct('shown')
    expect(presenter.news.at(-1)).toBe('play shown to 6')
    // half_time followed the correction at 6 and ended at 11, so nothing plays or waits when the
    // second half of the test begins.
    turnTo(11)

    stage.change({ disabledAnimationKeys: new Set(['football.correction']) })
    stage.tell(of('goal'), of('full_time'))
    // The correction has no scene of its own now, yet it still takes the goal away. full_time
    // therefore begins at 11 and not at 16.
    correct('silent')
    expect(presenter.news.at(-1)).toBe('play full_time to 16')
  })

  it('ends with the place it plays in; what waits and can play elsewhere goes on', () => {
    stage.tell(of('goal'), of('kickoff', { eventId: 'fb:m:2' }))
    stage.coordinator.notchHiddenEventIds = new Set(['fb:m:1'])
    expect(presenter.activePresentationId).toBe('kickoff')
    stage.tell(of('half_time', { eventId: 'fb:m:2' }))
    stage.coordinator.notchAvailable = false
    expect(presenter.isPlaying).toBe(false)
    stage.coordinator.notchAvailable = true
    // The return of the score bar revives neither the scene that was cut off nor the one that
    // waited behind it.
    expect(presenter.isPlaying).toBe(false)
  })

  it('becomes a still when motion is turned off, and is over if a still would be', () => {
    // At this setting a still of full_time lasts 3 seconds but the moving scene lasts 4. The test
    // needs that gap to find a moment at which only the still would be over.
    stage.change({ sceneSeconds: 3 })
    stage.tell(of('full_time'), of('kickoff', { eventId: 'fb:m:2' }))
    turnTo(2)
    presenter.told = []
    stage.reduceMotion = true
    // Changing the stage's value alone does nothing; the coordinator reads it again when it is
    // told of the change.
    stage.coordinator.reduceMotionChanged()
    expect(presenter.news).toEqual(['refresh full_time to 3'])
    stage.reduceMotion = false
    stage.coordinator.reduceMotionChanged()
    turnTo(3.5)
    expect(presenter.news).toEqual(['refresh full_time to 4'])
    stage.reduceMotion = true
    stage.coordinator.reduceMotionChanged()
    // At 3.5 a still that began at 0 would have ended at 3, so full_time makes room at once.
    // kickoff begins as a still and ends at 3.5 + 3 = 6.5.
    expect(presenter.news).toEqual(['0 wait', 'play kickoff to 6.5'])
  })

  it('outlives no clock that is set back', () => {
    stage.tell(of('goal'))
    // The deadline at 5 is now an hour away. Without the check against the scene's start, goal
    // would stay on screen for that hour.
    stage.clock.jumpTo(at(-3595))
    stage.coordinator.tick(at(-3595))
    expect(presenter.isPlaying).toBe(false)
  })

  it('may be over before the presenter has answered', () => {
    presenter.endsAtOnce = true
    stage.tell(of('goal'), of('half_time'))
    // "played" comes before "0 wait": the presenter hears of the next scene only after its first
    // call has returned. The clock hasn't moved, so both scenes would have ended at 5.
    expect(presenter.news).toEqual([
      '1 wait',
      'play goal to 5',
      'played',
      '0 wait',
      'play half_time to 5',
      'played',
    ])
    expect(stage.coordinator.active).toBeUndefined()
  })

  it('is handed whole to a presenter that comes later', () => {
    stage.tell(of('goal'))
    const other = new Recorder()
    stage.coordinator.setPresenter(other)
    expect([presenter.news.at(-1), other.news]).toEqual(['stop', ['play goal to 5']])
    stage.coordinator.setPresenter(other)
    // Setting the same presenter again refreshes its scene; it neither stops it nor plays it from
    // the start.
    expect(other.news).toEqual(['refresh goal to 5'])
  })

  it('leaves a presenter for good, even if that one reports its end as it stops', () => {
    stage.tell(of('goal'), of('half_time'))
    // Stopping here ends goal in the middle of the exchange and so starts half_time. That scene
    // must go to the new presenter and never to the one that is leaving.
    presenter.stop = () => {
      presenter.activePresentationId = undefined
      stage.coordinator.surfaceFinished('notch', 'goal', at(0))
    }
    const other = new Recorder()
    stage.coordinator.setPresenter(other)
    expect([presenter.activePresentationId, other.activePresentationId]).toEqual([undefined, 'half_time'])
  })
})

describe('what the score bar reports', () => {
  it('moves a scene once, to where its first frame was drawn', () => {
    stage.tell(of('goal'))
    const { coordinator } = stage
    // A report for a scene that isn't the active one is ignored. The first one for goal moves its
    // end from 5 to 5.4, and the second changes nothing.
    coordinator.notchFirstFrame('other', at(1))
    coordinator.notchFirstFrame('goal', at(0.4))
    coordinator.notchFirstFrame('goal', at(0.8))
    expect(presenter.news).toEqual(['play goal to 5', 'refresh goal to 5.4'])
    turnTo(5.399)
    expect(presenter.isPlaying).toBe(true)
    turnTo(5.4)
    expect(presenter.isPlaying).toBe(false)
  })

  // The goal moves for 1.2 seconds and then holds until 5, so a wish at 1.1 comes too early and
  // one at 1.2 counts. The limit of three seconds is measured from the planned end, not from the
  // wish: 5 + 3 = 8, though the pointer asked at 4.9.
  test.each([
    ['while it moves', 1.1, 9, 5],
    ['for a while', 1.2, 6.5, 6.5],
    ['for no more than three seconds', 4.9, 60, 8],
    ['never shorter', 3, 4.5, 5],
    ['not after its end', 5, 9, undefined],
  ])('the pointer keeps a scene %s', (_, second, until, end) => {
    stage.tell(of('goal'))
    turnTo(second)
    stage.coordinator.extendHold('goal', at(until), stage.clock.now())
    expect(stage.coordinator.active?.deadline).toBe(end === undefined ? undefined : at(end))
  })

  it('the pointer keeps no scene that others wait for, nor a short one', () => {
    stage.tell(of('goal'), of('half_time'))
    turnTo(2)
    stage.coordinator.extendHold('goal', at(7), at(2))
    expect(stage.coordinator.active?.deadline).toBe(at(5))
    turnTo(10)
    stage.tell(of('var_decision', { isDetailUpdate: true }))
    turnTo(10.79)
    stage.coordinator.extendHold('var_decision', at(12), stage.clock.now())
    // This update began at 10 and lasts 0.8 seconds. Even with nothing waiting, a wish just before
    // its end doesn't lengthen it.
    expect(stage.coordinator.active?.deadline).toBe(at(10.8))
  })

  it('a match under the pointer keeps the scenes of others waiting', () => {
    stage.coordinator.holdNotch('fb:m:1', at(0))
    stage.tell(of('goal', { eventId: 'fb:m:2' }))
    expect(stage.coordinator.badgeCount).toBe(1)
    // A scene of the held match overtakes the goal that has waited longer. Letting go of the
    // pointer doesn't interrupt it, so the goal begins only at 5.
    stage.tell(of('half_time'))
    expect(presenter.activePresentationId).toBe('half_time')
    stage.coordinator.holdNotch(undefined, at(1))
    expect(presenter.activePresentationId).toBe('half_time')
    turnTo(5)
    expect(presenter.activePresentationId).toBe('goal')
  })
})

describe('goals ahead of the score', () => {
  // Each goal carries the score from before it was counted, 1–0, until the match catches up.
  const pending = (id: string, side: 'home' | 'away', scoreAfter: Score = { home: 1, away: 0 }) =>
    of('goal', { id, side, scoreAfter, scorePending: true })
  const shownScore = () => {
    const { scorePending, scoreAfter } = presenter.shown!.entry
    return scorePending ? 'pending' : `${scoreAfter?.home}–${scoreAfter?.away}`
  }

  it('take the scores they made as the match reaches them', () => {
    stage.tell(pending('first', 'home'), pending('second', 'home'), pending('third', 'away'))
    expect(shownScore()).toBe('pending')
    presenter.told = []
    stage.know(live(2))
    expect([shownScore(), presenter.news]).toEqual(['2–0', ['refresh first to 5']])
    stage.know(live(2))
    expect(presenter.news).toEqual([])
    // The match jumps over 3–0, yet each waiting goal gets its own step: second makes it 3–0 and
    // third 3–1.
    stage.know(live(3, 1))
    const scores = []
    for (const second of [5, 10]) {
      turnTo(second)
      scores.push(shownScore())
    }
    expect(scores).toEqual(['3–0', '3–1'])
  })

  it('stand for a goal less once one before them is taken back', () => {
    stage.tell(pending('first', 'home'), pending('second', 'home'), pending('third', 'away'))
    stage.tell(of('goal_disallowed', { supersedesMomentId: 'first' }))
    // With first gone, second is the next goal after 1–0. Were first still counted, second would
    // show 3–0 and third 3–1.
    stage.know(live(2, 1))
    turnTo(5)
    expect(shownScore()).toBe('2–0')
    turnTo(10)
    expect(shownScore()).toBe('2–1')
  })

  it('stay without a score where their order is lost', () => {
    stage.tell(pending('first', 'home'), pending('second', 'home'))
    // A correction of a moment that nobody knows leaves it open which goal was taken back. Goals
    // already held and those that come with it then keep no score rather than a wrong one.
    stage.tell(of('correction', { supersedesMomentId: 'unknown' }), pending('third', 'home'))
    stage.know(live(9))
    expect(shownScore()).toBe('pending')
    stage.coordinator.dismissActive(at(0))
    turnTo(5)
    stage.coordinator.dismissActive(at(5))
    expect([presenter.shown?.entry.id, shownScore()]).toEqual(['third', 'pending'])

    // Once the last of those goals is gone, counting starts afresh from the known score, so an
    // away goal after 1–0 settles at 1–1.
    stage.coordinator.dismissActive(at(5))
    stage.know(live(1))
    stage.tell(pending('fourth', 'away'))
    stage.know(live(1, 1))
    expect(shownScore()).toBe('1–1')
  })

  it('stay one goal when credited to another player', () => {
    stage.tell(of('half_time'), pending('first', 'home'))
    stage.tell({ ...pending('again', 'home'), isDetailUpdate: true, supersedesMomentId: 'first' })
    // Counted as two goals, the newer credit would stand for 3–0 and still be pending at this
    // score.
    stage.know(live(2))
    turnTo(5)
    expect([presenter.shown?.entry.id, shownScore()]).toEqual(['again', '2–0'])
  })
})

it('shows another scorer in the scene that plays', () => {
  stage.tell(of('goal', { actorName: 'Lund', assisterName: 'Berg' }))
  turnTo(1)
  const update = { id: 'again', isDetailUpdate: true, supersedesMomentId: 'goal', actorName: 'Dahl' }
  stage.tell(of('goal', update))
  expect(presenter.news).toEqual(['play goal to 5', 'refresh goal to 5'])
  expect(presenter.shown?.entry).toMatchObject({ actorName: 'Dahl', momentIds: ['goal', 'again'] })
  // The new credit names no assister, so the old one must go and not be carried over from the
  // first scorer.
  expect(presenter.shown?.entry).not.toHaveProperty('assisterName')
  expect(stage.announced).toEqual(['goal'])
  // The scene kept its first id but also stands for the update, so taking back either moment ends
  // it.
  stage.tell(of('goal_disallowed', { supersedesMomentId: 'again' }))
  expect(presenter.activePresentationId).toBe('goal_disallowed')
})

it('plays a goal without its assist when assists are off', () => {
  stage.change({ disabledAnimationKeys: new Set(['football.assist']) })
  stage.tell(of('goal', { key: { sport: 'football', kind: 'goal', variant: 'assist' } }))
  expect(presenter.shown?.recipe.id).toBe('football.goal.v1')
})

test('an unfollowed match leaves the queue, a muted one waits out of sight', () => {
  stage.tell(of('kickoff', { eventId: 'fb:m:2' }), of('half_time'))
  const { coordinator, follows } = stage
  // Muting only hides the waiting scene from the count, which is why it returns when the mute is
  // lifted. Unfollowing removes it, and following again doesn't bring it back.
  stage.settings.mute('fb:m:1', at(0))
  expect(coordinator.badgeCount).toBe(0)
  stage.change({ mutedUntil: {} })
  expect(coordinator.badgeCount).toBe(1)
  follows.unfollowEvent('fb:m:1')
  follows.followEvent(live(1))
  expect(coordinator.badgeCount).toBe(0)
})

describe('what was missed', () => {
  // Thirty-nine kick-offs in as many matches are more than the queue keeps, and two of them lose
  // their scenes.
  const skipped = () =>
    stage.tell(...Array.from({ length: 39 }, (_, i) => of('kickoff', { id: `${i}`, eventId: `fb:m:${i}` })))

  it('is told in one line, the absence first, each closed by itself', () => {
    const { coordinator } = stage
    let notices = 0
    coordinator.onChange(() => {
      notices += 1
    })
    coordinator.acceptCatchUp(3, at(0))
    coordinator.acceptCatchUp(4, at(1))
    coordinator.acceptCatchUp(4, at(1))
    // The second count replaces the first and isn't added to it. Accepting the same value again
    // notifies nobody, hence two notices for three calls.
    expect([notices, coordinator.summary?.line]).toEqual([2, 'While you were away: 4 events'])
    skipped()
    expect(coordinator.summary?.count).toBe(4)
    coordinator.dismissSummary()
    expect(coordinator.summary?.line).toBe('2 events skipped their scenes (2 matches)')
    coordinator.dismissSummary()
    expect(coordinator.summary).toBeUndefined()
  })

  it('leaves nothing behind when closed while scenes are off', () => {
    const { coordinator } = stage
    coordinator.acceptCatchUp(3, at(0))
    skipped()
    stage.change({ animationsEnabled: false })
    expect(coordinator.summary).toBeUndefined()
    // No line is drawn at this point, so closing clears both the absence and the skipped scenes.
    // Otherwise one of them would appear when scenes are turned on again.
    coordinator.dismissSummary()
    stage.change({ animationsEnabled: true })
    expect(coordinator.summary).toBeUndefined()
  })
})
