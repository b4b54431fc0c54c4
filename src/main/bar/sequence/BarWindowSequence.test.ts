/*
 * Drives the score bar's window sequence on a simulated screen, with a clock that moves only when
 * a test advances it. Each test starts with the bar shown and the messages of that showing already
 * taken away. Calls go to the sequence or through the screen, then time is advanced, and the
 * messages to the pages, the log and the bar's bounds are compared. Taking the messages empties
 * their list, so the order of the checks matters: each sees just what came since the last.
 */
import { beforeEach, describe, expect, it, test } from 'vitest'
import { BarScreen, firstDisplay, sceneNamed, secondDisplay } from '../../../testing/BarScreen'
import { HandClock } from '../../../testing/HandClock'
import { BarWindowSequence } from './BarWindowSequence'

let clock: HandClock
let screen: BarScreen
let sequence: BarWindowSequence

beforeEach(() => {
  clock = new HandClock(0)
  screen = new BarScreen(clock)
  sequence = screen.sequence
  screen.show()
  clock.advance(1)
  screen.takeSent()
})

/**
 * Goes straight to the sequence. The tests of a hide also use screen.play, which has another
 * effect there.
 */
const play = (id: string) => sequence.play(sceneNamed(id))

/** What the pages were sent, that many seconds later. */
function sent(seconds = 0): string[] {
  clock.advance(seconds)
  return screen.takeSent()
}

describe('a scene', () => {
  it.each([
    ['barShown', 'sceneShown', 'pageReady'],
    ['pageReady', 'barShown', 'sceneShown'],
    ['sceneShown', 'pageReady', 'barShown'],
  ] as const)('waits for its windows, the last of them %3$s', (...events) => {
    // The shared sequence has its windows already, so the order of their events needs one that has
    // heard none of them.
    const fresh = new BarWindowSequence(screen.effects)
    fresh.play(sceneNamed('a'))
    fresh.windowsCreated()
    for (const event of events) {
      expect(sent()).toEqual([])
      fresh[event]()
    }
    expect(sent()).toEqual(['covered', 'play 1 a'])
  })

  it('is replaced in place while it plays, opens again while it closes, and waits while it clears', () => {
    play('a')
    play('b')
    expect(sent(1)).toEqual(['covered', 'play 1 a', 'play 1 b'])
    sequence.end()
    // After 0.1 seconds the first scene is still closing, so 'c' opens under number 2, while 'b'
    // took the place of 'a' under number 1.
    clock.advance(0.1)
    play('c')
    expect(sent(2)).toEqual(['end 1', 'play 2 c'])
    sequence.displaysChanged()
    play('d')
    expect(sent()).toEqual(['end 2 at once'])
    expect(sent(1)).toEqual(['uncovered', 'grip topLeft', 'covered', 'play 3 d'])
    // A start counts only if both number and scene are the current ones: 2 is over, and 3 belongs
    // to 'd', not 'c'.
    expect([sequence.started(2, 'd'), sequence.started(3, 'c'), sequence.started(3, 'd')]).toEqual([
      undefined,
      undefined,
      'd',
    ])
  })

  it('is refreshed only while it plays or waits', () => {
    play('a')
    sequence.refresh(sceneNamed('b'))
    sequence.refresh(sceneNamed('a'))
    sequence.end()
    sequence.refresh(sceneNamed('a'))
    expect(sent(1)).toEqual(['covered', 'play 1 a', 'refresh 1 a', 'end 1', 'uncovered'])
    // With its page loading anew, 'b' can only wait. The refresh of 'a' doesn't touch it, and the
    // end drops it before anything is sent.
    screen.reloadScenePage()
    play('b')
    sequence.refresh(sceneNamed('a'))
    sequence.end()
    expect(sent(1)).toEqual([])
  })

  it('never plays beside the bar', () => {
    // The scene window lands one pixel off. Bar and scene should share their right edge, 1604 +
    // 300 = 1424 + 480 = 1904, but the window's is at 1905.
    screen.sceneOffset = 1
    sequence.keepOnTopChanged()
    // Emptied after the placing, so that the log compared below begins with the play.
    screen.log.length = 0
    play('a')
    expect(sent(1)).toEqual(['grip topLeft'])
    expect(screen.log).toEqual([
      "The score bar's scene window is not on the bar's bottomRight corner (bar 1604,968 300x56, asked 1424,880 480x144, got 1425,880 480x144): no scene plays until it is placed again.",
    ])
    screen.sceneOffset = 0
    play('b')
    expect(sent(1)).toEqual(['covered', 'play 1 b'])
  })
})

describe('a hide during a scene', () => {
  beforeEach(() => {
    play('a')
    clock.advance(1)
    screen.takeSent()
    screen.hide()
  })

  it('waits for the scene to close, and the numbers rise on with the next windows', () => {
    // The bar has to outlast its scene: 0.1 seconds after the hide it is still seen, and it goes
    // once the scene has closed.
    expect(sent(0.1)).toEqual(['end 1'])
    expect(screen.seesBar).toBe(true)
    expect(sent(0.2)).toEqual(['uncovered'])
    expect(screen.bar).toBeUndefined()
    play('b')
    screen.show()
    expect(sent(1)).toContain('play 2 b')
  })

  it.each([
    ['a show', () => screen.show(), ['end 1', 'uncovered']],
    ['a scene', () => play('b'), ['end 1', 'play 2 b']],
    [
      'a show for a scene of the core',
      () => {
        // A scene that comes this way doesn't keep the bar by itself, as the test below shows.
        // With the show after it, the bar stays and the scene plays.
        screen.play('b')
        screen.show()
      },
      ['end 1', 'play 2 b'],
    ],
  ])('is called off by %s', (_what, act, messages) => {
    act()
    expect(sent(1)).toEqual(messages)
    expect(screen.seesBar).toBe(true)
  })

  it('is not called off by a scene of the core alone', () => {
    screen.play('b')
    expect(sent(1)).toEqual(['end 1', 'uncovered'])
    expect(screen.bar).toBeUndefined()
  })
})

describe('a scene window that fails', () => {
  const failToClose = () => {
    play('a')
    clock.advance(0.5)
    sequence.end()
    // Half a second more than the 5000 ms that the page has to answer the end of a scene.
    clock.advance(5.5)
  }

  it('is made again three times, and then there are no scenes until the bar is', () => {
    screen.isScenePageSilent = true
    for (let i = 0; i < 4; i++) failToClose()
    const reason = '(no answer to the end of a scene within 5000 ms)'
    const renewed = `The score bar's scene window was lost ${reason}: making a new one.`
    const last = `The score bar's scene window was lost ${reason} after 3 new ones: no more scenes for this bar.`
    expect(screen.log).toEqual([renewed, renewed, renewed, last])
    screen.takeSent()
    play('b')
    expect(sent(1)).toEqual([])
    expect(screen.seesBar).toBe(true)
    screen.hide()
    screen.show()
    // The four failed scenes used up the numbers 1 to 4, and 'b' got none. New windows don't start
    // the count again, so this is 5.
    play('c')
    expect(sent(1)).toContain('play 5 c')
  })

  it('may take its time on a busy machine', () => {
    // Slow, but within the 5 seconds allowed. Five rounds are more than the three renewals, so
    // answers wrongly taken for losses would show in the log.
    screen.delay = 4.5
    for (let i = 0; i < 5; i++) {
      failToClose()
      play('b')
      sequence.displaysChanged()
      clock.advance(5)
    }
    play('c')
    clock.advance(1)
    expect([screen.log, screen.seenScene]).toEqual([[], 'c'])
  })

  it('counts as sound again once it answers', () => {
    // The one answer in the middle sets the count of failures back. Without that the fourth silent
    // round would end the scenes, and there would be three new windows, not six.
    for (const isSilent of [true, true, true, false, true, true, true]) {
      screen.isScenePageSilent = isSilent
      failToClose()
    }
    expect(screen.log.filter((line) => line.endsWith('making a new one.'))).toHaveLength(6)
  })

  it('plays a scene again after its page loaded anew, but not after the window is lost too', () => {
    play('a')
    clock.advance(1)
    screen.takeSent()
    // A reload alone brings the scene back under a new number. The second time the window is lost
    // as well, and 'a' is not played again.
    screen.reloadScenePage()
    expect(sent(1)).toEqual(['uncovered', 'covered', 'play 2 a'])
    screen.reloadScenePage()
    screen.loseSceneWindow()
    expect(sent(1)).toEqual(['uncovered', 'uncovered'])
  })
})

describe('a drag', () => {
  const press = () => {
    screen.pointer = { x: 1700, y: 1000 }
    sequence.dragStart()
  }
  const move = (x: number, y: number) => {
    // Measured from the press, not from the last move: the bar goes from 1604,968 to 1504,768 for
    // -100,-200.
    screen.pointer = { x: 1700 + x, y: 1000 + y }
    sequence.dragMove()
  }

  it('moves the bar, snaps it at the end, and holds scenes back', () => {
    press()
    move(-100, -200)
    play('a')
    expect(screen.bar?.bounds).toMatchObject({ x: 1504, y: 768 })
    // This takes the bar to y 978, and the drop then settles it at 984. The scene held back since
    // the drag plays after that.
    move(-100, 10)
    sequence.dragEnd()
    expect(screen.remembered).toMatchObject({ x: 1504, y: 984 })
    expect(sent()).toEqual(['grip topLeft', 'covered', 'play 1 a'])
  })

  it('ends a scene first, and then takes the bar to the pointer', () => {
    play('a')
    clock.advance(1)
    press()
    move(-100, -200)
    // The bar must not move under a drawn scene. When the scene has gone, the pointer is read
    // afresh, so no further move is needed.
    expect(screen.bar?.bounds.x).toBe(1604)
    clock.advance(0.1)
    expect(screen.bar?.bounds).toMatchObject({ x: 1504, y: 768 })
  })

  it('that is over before the scene has gone leaves the bar where it was', () => {
    play('a')
    clock.advance(1)
    press()
    move(-100, -200)
    // A release during the wait forgets the drag, so nothing is moved or remembered, and the next
    // scene isn't held back.
    sequence.dragEnd()
    play('b')
    clock.advance(1)
    expect([screen.bar?.bounds.x, screen.remembered, screen.seenScene]).toEqual([1604, undefined, 'b'])
  })

  it('keeps its size until the drop, whatever happens to the scene window', () => {
    press()
    screen.storedScale = 1.5
    sequence.scaleChanged(false)
    screen.loseSceneWindow()
    expect(sequence.scale).toBe(1)
    sequence.dragEnd()
    expect(sequence.scale).toBe(1.5)
  })

  it('whose release is lost ends after ten seconds', () => {
    press()
    clock.advance(9)
    // Each move starts the ten seconds anew. The drag is therefore still on 18.9 seconds after the
    // press, and ends 10.1 seconds after this move as a release would end it: the place is
    // remembered and 'a' plays.
    move(-100, -200)
    play('a')
    clock.advance(9.9)
    expect([sequence.dragging, screen.seenScene]).toEqual([true, undefined])
    clock.advance(0.2)
    expect([sequence.dragging, screen.remembered?.x, screen.seenScene]).toEqual([false, 1504, 'a'])
  })
})

describe('the size', () => {
  // The bar's bottom right corner, which has to stay put while the size changes.
  const corner = () => {
    const { x, y, width, height } = screen.bar!.bounds
    return [x + width, y + height]
  }

  it.each([
    ['in', 2, [firstDisplay]],
    ['out', 0.8, [firstDisplay]],
    ['in', 1.2, [{ ...firstDisplay, width: 600, height: 300 }]],
  ])('zooms %s as far as %d', (direction, scale, displays) => {
    screen.setDisplays(displays)
    // Fifteen steps of 0.1 from 1 would pass either limit, so the scale that is left is the limit
    // itself, and it is the one stored.
    for (let i = 0; i < 15; i++) sequence.zoom(direction)
    expect([sequence.scale, screen.storedScale]).toEqual([scale, scale])
  })

  it('follows the grip around the corner nearest the edges', () => {
    const [right, bottom] = corner()
    screen.pointer = { x: right! - 300, y: bottom! }
    sequence.resizeStart()
    // The pointer goes from 300 to 450 pixels away from the fixed corner, and 450 / 300 gives the
    // scale 1.5. It is stored at the release, not during the pull.
    screen.pointer = { x: right! - 450, y: bottom! }
    sequence.resizeMove()
    expect([sequence.scale, screen.storedScale, corner()]).toEqual([1.5, 1, [right, bottom]])
    sequence.resizeEnd()
    expect([screen.storedScale, screen.remembered]).toEqual([1.5, screen.bar?.bounds])
    play('a')
    expect(sent(1)).toEqual(['grip topLeft', 'covered', 'play 1 a'])
  })

  it('chosen or reset during a scene changes after it', () => {
    sequence.zoom('in')
    screen.sequence.dragStart()
    screen.pointer = { x: -500, y: -500 }
    sequence.dragMove()
    sequence.dragEnd()
    play('a')
    clock.advance(1)
    screen.storedScale = 1
    sequence.scaleChanged(true)
    // The second call must not undo the reset asked for by the first: after the scene the bar has
    // scale 1 and is back at 1604,968.
    sequence.scaleChanged(false)
    expect(sequence.scale).toBe(1.1)
    sequence.end()
    clock.advance(1)
    expect([sequence.scale, screen.bar?.bounds]).toEqual([1, { x: 1604, y: 968, width: 300, height: 56 }])
  })

  it('shrinks on a smaller display, and the chosen one stays', () => {
    screen.storedScale = 2
    sequence.scaleChanged(false)
    expect(sequence.scale).toBe(2)
    // The display has room for 1.6 only. That changes how the bar is drawn, while the chosen 2
    // stays stored for a display with more room.
    screen.setDisplays([{ ...secondDisplay, width: 800, height: 560 }])
    expect([sequence.scale, screen.storedScale]).toEqual([1.6, 2])
  })
})

test('a display chosen during a scene takes the bar there after it', () => {
  play('a')
  clock.advance(1)
  screen.showOn(secondDisplay)
  sequence.scaleChanged(true)
  clock.advance(1)
  expect([screen.seenScene, screen.bar?.bounds.x]).toEqual(['a', 1604])
  sequence.end()
  clock.advance(1)
  expect(screen.bar?.bounds).toMatchObject({ x: 2884, y: 928 })
  // The scene window has to have followed the bar to the other display, or this scene would not
  // play.
  play('b')
  clock.advance(1)
  expect(screen.seenScene).toBe('b')
})

test('the latest announcement waits for the bar page, and is dropped with its scene', () => {
  const announce = (id: string) => sequence.announce({ entry: sceneNamed(id).entry, spoilerSafe: false })
  sequence.barPageLoading()
  announce('a')
  // Takes the place of 'a', since one announcement is held at a time. It is said later because its
  // scene is there when the page is ready.
  announce('b')
  play('b')
  screen.takeSent()
  sequence.barPageReady()
  // No scene 'c' exists, but a listening page is told at once; the scenes are compared just for a
  // held announcement.
  announce('c')
  expect(sent()).toEqual(['covered', 'grip topLeft', 'say b', 'say c'])
  sequence.barPageLoading()
  announce('b')
  sequence.end()
  clock.advance(1)
  screen.takeSent()
  sequence.barPageReady()
  expect(sent()).toEqual(['uncovered', 'grip topLeft'])
})

test('a bar on the taskbar is raised every two seconds, and no timer runs for any other', () => {
  expect(clock.due).toEqual([])
  screen.isOverTaskbar = true
  sequence.keepOnTopChanged()
  // Raises fall at 2 and 4 seconds, each setting the timer for the next.
  clock.advance(5)
  expect(screen.raised).toBe(2)
  screen.isOverTaskbar = false
  sequence.keepOnTopChanged()
  expect(clock.due).toEqual([])
})
