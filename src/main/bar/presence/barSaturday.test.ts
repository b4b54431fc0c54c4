/*
 * Plays a match day through the real gate and the real full-screen watch, against a simulated
 * screen and a clock moved by hand. `Saturday` stands in for the core: its draws go to the gate,
 * the gate's `show` and `hide` reach the screen, and the screen reports back through `appeared`.
 * Most tests then step the clock with `later` and compare what is seen. The last one plays random
 * events from a seed and checks rules that must hold in whatever order they come.
 */
import { beforeEach, expect, test } from 'vitest'
import { BarScreen, firstDisplay, secondDisplay } from '../../../testing/BarScreen'
import { HandClock } from '../../../testing/HandClock'
import { kickOff } from '../../../testing/match'
import { clampInto } from '../../windows/rectangles'
import type { BarShows } from '../../windows/WindowStateStore'
import { type BarDrawInput, BarPresence } from './BarPresence'
import { FullScreenWatch } from './FullScreenWatch'

/** One live match, its scenes, the person and their other applications. */
class Saturday {
  readonly clock = new HandClock(kickOff)
  readonly screen = new BarScreen(this.clock)
  /**
   * Flipping this tells nobody: the gate learns of it when it next looks, which the watch brings
   * about within two seconds.
   */
  isFullScreen = false
  hidesOverFullScreen = true
  /** What the gate last asked for, and when. */
  asked = { isShown: false, at: kickOff }
  sceneId?: string
  private isDrawn = false
  /**
   * Gives each goal an id of its own, by which the gate tells a new scene from a redraw of the
   * same one.
   */
  private scenes = 0

  readonly gate: BarPresence
  readonly watch: FullScreenWatch

  constructor(mode: BarShows = 'moments') {
    const { clock, screen } = this
    this.gate = new BarPresence({
      mode,
      now: clock.now,
      schedule: clock.schedule,
      fullScreen: () => this.hidesOverFullScreen && this.isFullScreen,
      offerAllowed: () => true,
      effects: {
        // False means that the window is still on its way, and the gate's clock then stands still
        // until `appeared`.
        show: () => {
          this.asked = { isShown: true, at: clock.now() }
          screen.show()
          return screen.seesBar
        },
        hide: () => {
          this.asked = { isShown: false, at: clock.now() }
          screen.hide()
        },
        pointerLeft: () => {},
        changed: () => {},
      },
    })
    screen.onAppeared = () => this.gate.appeared()
    this.watch = new FullScreenWatch({
      schedule: clock.schedule,
      enabled: () => this.hidesOverFullScreen,
      tick: () => this.gate.fullScreenChanged(),
      // The looks go on after the bar has nothing to show, as long as a spell is remembered or in
      // its grace; otherwise its end would go unnoticed.
      wanted: () => this.isDrawn || this.gate.spellRemembered || this.gate.spellWaiting,
    })
  }

  draw(kind: BarDrawInput['kind'] = 'collapsed'): void {
    // Set before the watch starts, because `start` takes its first turn at once and would stop
    // again if nobody wanted it.
    this.isDrawn = true
    this.gate.draw({
      kind,
      eventId: 'm1',
      phase: 'live',
      floorAllowed: true,
      liveEventIds: ['m1'],
      sceneId: this.sceneId,
    })
    this.watch.start()
  }

  nothingToShow(): void {
    this.endScene()
    // Must come before `settle`, which would otherwise find the watch still wanted and leave its
    // timer running.
    this.isDrawn = false
    this.gate.coreHide()
    this.watch.settle()
  }

  /** As the core does it: the scene goes to its window before the bar is drawn with it. */
  goal(): string {
    this.scenes += 1
    this.sceneId = `goal ${this.scenes}`
    this.screen.play(this.sceneId)
    this.draw('scene')
    return this.sceneId
  }

  /**
   * The ordinary draw after the scene is what makes the gate start the timed hold that keeps the
   * bar a while longer.
   */
  sceneEnds(): void {
    if (!this.sceneId) return
    this.endScene()
    this.draw()
  }

  private endScene(): void {
    if (this.sceneId) this.screen.sequence.end()
    this.sceneId = undefined
  }

  /** The bar's page reports the gesture to both. */
  drag(x: number, y: number): void {
    const { screen, gate } = this
    screen.pointer = { x: 1700, y: 990 }
    screen.sequence.dragStart()
    gate.busy('drag', true)
    screen.pointer = { x: 1700 + x, y: 990 + y }
    screen.sequence.dragMove()
  }

  drop(): void {
    this.screen.sequence.dragEnd()
    this.gate.busy('drag', false)
  }

  /** What the bar's window and the one over it show. */
  get seen(): [bar?: string, scene?: string] {
    const { screen, gate } = this
    const bar = gate.offering ? 'offer' : 'match'
    return [screen.seesBar ? bar : undefined, screen.seenScene]
  }
}

let day: Saturday
// A new day for each test, since `later` and the tests share this variable.
beforeEach(() => {
  day = new Saturday()
})

/** That many seconds later, the bar's window and the one over it show this. */
function later(seconds: number, bar?: string, scene?: string): void {
  day.clock.advance(seconds)
  expect(day.seen).toEqual([bar, scene])
}

test('a match on the bar: its start, scenes, the pointer and a larger bar', () => {
  day.draw()
  later(1, 'match')
  later(8)
  day.goal()
  later(1, 'match', 'goal 1')
  day.goal()
  later(1, 'match', 'goal 2')
  day.sceneEnds()
  later(1, 'match')

  day.gate.hover(true)
  day.draw('expanded')
  later(60, 'match')
  day.goal()
  // The wheel counts for nothing during a scene.
  day.screen.sequence.zoom('in')
  later(1, 'match', 'goal 3')
  day.sceneEnds()
  later(1, 'match')
  day.screen.sequence.zoom('in')
  expect(day.screen.storedScale).toBe(1.1)
  day.goal()
  later(1, 'match', 'goal 4')

  day.gate.hover(false)
  later(5, 'match', 'goal 4')
  // The bar now stays for the hold that begins as the scene ends: still there after 7.9 seconds,
  // gone by 8.1.
  day.sceneEnds()
  later(7.9, 'match')
  later(0.2)
})

test('a full-screen application comes and goes during scenes', () => {
  day.goal()
  later(1, 'match', 'goal 1')
  day.isFullScreen = true
  // The watch looks at second 2 and finds the application, so the offer is up at second 3 and ends
  // at 7.
  later(2, 'offer', 'goal 1')
  later(5.5)
  day.goal()
  later(1)
  // Left while the scene plays, and taken up again within the grace: that brings no second offer.
  day.isFullScreen = false
  later(2, 'match', 'goal 2')
  day.isFullScreen = true
  later(2.2)
  day.sceneEnds()
  later(1)

  day.isFullScreen = false
  // The watch notices the leaving within 2 seconds, so the application has been gone for at least
  // 128, more than the 120 of grace. What follows is a new spell with its own offer.
  day.clock.advance(130)
  day.isFullScreen = true
  later(2, 'offer')
  // The peek ends the offer and shows the bar itself. Once it runs out the bar goes, but the next
  // goal may show over the application, as the spell is marked.
  day.gate.peek(8)
  day.gate.showThisTime()
  later(1, 'match')
  later(8)
  day.goal()
  later(1, 'match', 'goal 3')
})

test('a scene that follows within the close of the last leaves a full-screen application alone', () => {
  day.goal()
  later(1, 'match', 'goal 1')
  day.isFullScreen = true
  // The offer began at second 2 and ended at 7. This is 7.05: the gate has let the bar go, while
  // the windows are still closing.
  later(6.05, 'match', 'goal 1')
  expect(day.gate.onScreen).toBe(false)
  day.goal()
  later(0.3)
  // It has waited for the application to go.
  day.isFullScreen = false
  later(2.2, 'match', 'goal 2')
})

test('a display is removed during a scene and during a drag', () => {
  const expectBarOn = ({ x, width }: typeof firstDisplay) => {
    const left = day.screen.bar!.bounds.x
    expect(left >= x && left < x + width).toBe(true)
  }
  day.draw()
  day.gate.keep()
  // Kept, so that no hold running out takes the bar away in the middle of the test.
  later(1, 'match')
  day.drag(800, -300)
  day.drop()
  expectBarOn(secondDisplay)
  day.goal()
  later(1, 'match', 'goal 1')
  // The scene goes first, and then the bar.
  day.screen.setDisplays([firstDisplay])
  later(0.019, 'match', 'goal 1')
  expectBarOn(secondDisplay)
  later(0.1, 'match')
  expectBarOn(firstDisplay)

  day.screen.setDisplays([firstDisplay, secondDisplay])
  day.goal()
  later(1, 'match', 'goal 2')
  day.drag(800, -300)
  later(1, 'match')
  // While the drag lasts the bar stays where the removed display was; it moves back after the
  // drop.
  day.screen.setDisplays([firstDisplay])
  expectBarOn(secondDisplay)
  day.drop()
  later(1, 'match')
  expectBarOn(firstDisplay)
})

test('a quiet hour of one live match sets a timer every two seconds, to look for full-screen applications', () => {
  day.draw()
  // Lets the hold from the match's start run out, so that the watch's timers alone are counted:
  // 3600 seconds at one every 2 make 1800.
  day.clock.advance(10)
  day.clock.timersSet = 0
  day.clock.advance(3600)
  expect(day.clock.timersSet).toBe(1800)
  day.hidesOverFullScreen = false
  day.watch.refresh()
  expect(day.clock.due).toEqual([])
  day.hidesOverFullScreen = true
  day.watch.refresh()
  expect(day.clock.due).toHaveLength(1)
  day.nothingToShow()
  expect(day.clock.due).toEqual([])
})

test('in no order of events is there an empty bar, a second one, or one over a full-screen application', () => {
  for (let seed = 1; seed <= 500; seed++) {
    try {
      playAnyOrder(seed)
    } catch (error) {
      // The seed in the message is enough to play the failing order again.
      throw new Error(`Seed ${seed}`, { cause: error })
    }
  }
})

/** The screen itself throws when it shows two bars, or a scene without one. */
function playAnyOrder(seed: number): void {
  const random = generator(seed)
  // `random` stays below 1, so the index never reaches the list's length.
  const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!
  day = new Saturday(pick(['moments', 'always']))
  const { screen, gate, clock } = day
  const { sequence } = screen
  let mayStayUntil = 0
  // An event that is listed more than once is picked more often. Further random numbers are drawn
  // as an event runs, so they too follow from the seed.
  const events: (() => void)[] = [
    () => day.draw(),
    () => day.draw('expanded'),
    () => day.goal(),
    () => day.goal(),
    () => day.goal(),
    () => day.sceneEnds(),
    () => day.sceneEnds(),
    () => day.nothingToShow(),
    () => gate.hover(random() < 0.5),
    () => gate.keep(),
    () => gate.letGo(),
    () => {
      gate.peek(8)
      // A peek shows the bar even over a full-screen application, so the check below must wait
      // until its 8 seconds are over.
      mayStayUntil = clock.now() + 8000
    },
    () => gate.showThisTime(),
    () => {
      day.isFullScreen = !day.isFullScreen
    },
    () => {
      day.isFullScreen = !day.isFullScreen
    },
    () => day.drag(Math.round(random() * 2000 - 1000), -Math.round(random() * 900)),
    () => day.drop(),
    () => sequence.resizeStart(),
    () => {
      screen.pointer = { x: Math.round(random() * 1900), y: Math.round(random() * 1000) }
      sequence.resizeMove()
    },
    () => sequence.resizeEnd(),
    () => sequence.zoom(pick(['in', 'out'])),
    () => {
      screen.storedScale = pick([0.8, 1, 1.5, 2])
      sequence.scaleChanged(random() < 0.3)
    },
    () => screen.setDisplays(pick([[firstDisplay], [secondDisplay], [firstDisplay, secondDisplay]])),
    () => sequence.keepOnTopChanged(),
    () => screen.reloadScenePage(),
    () => screen.loseSceneWindow(),
    () => {
      screen.isScenePageSilent = random() < 0.3
    },
  ]
  let fullScreenSince = clock.now()
  let silentUntil = 0
  for (let i = 0; i < 40; i++) {
    const was = day.isFullScreen
    pick(events)()
    if (day.isFullScreen !== was) fullScreenSince = clock.now()
    // A step of 0 puts two events at the same instant; the few milliseconds land in the middle of
    // a window's opening or closing.
    clock.advance(pick([0, 0.003, 0.01, 0.05, 0.1, 0.2, 0.5, 1, 2, 5]))
    const now = clock.now()
    if (screen.isScenePageSilent) silentUntil = now
    // A silent scene page is waited for, and once more if the bar must move meanwhile.
    const isSettled = now - silentUntil > 10_000 && now - day.asked.at > 600
    // Checked when the screen has had time to follow: 10 seconds since its scene page was last
    // silent and 600 milliseconds since the gate last asked for something.
    if (isSettled) expect(screen.seesBar).toBe(day.asked.isShown)
    // The watch may need 2 seconds to notice the application; the other 1.2 are leeway.
    const isOver = day.isFullScreen && now - Math.max(fullScreenSince, mayStayUntil) > 3200
    if (isOver && gate.onScreen) expect(gate.offering || gate.shownThisSpell).toBe(true)
  }
  // Ends whatever is still under way, then waits long enough for a silent page to be given up, so
  // that the final state can be judged.
  screen.isScenePageSilent = false
  day.drop()
  sequence.resizeEnd()
  day.sceneEnds()
  clock.advance(11)
  expect([screen.seenScene, screen.bar?.isCovered ?? false]).toEqual([undefined, false])
  if (screen.bar) {
    const { bounds } = screen.bar
    // Clamping leaves bounds unchanged if they already fit, so one display must hold the whole
    // bar.
    expect(screen.displays.map((area) => clampInto(bounds, area))).toContainEqual(bounds)
  }
}

/** The same numbers between 0 and 1 for the same seed. */
function generator(seed: number): () => number {
  let state = seed
  return () => {
    // `Math.imul` keeps the low 32 bits and `>>> 0` makes them unsigned, so the division gives 0
    // or more and always less than 1.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return state / 2 ** 32
  }
}
