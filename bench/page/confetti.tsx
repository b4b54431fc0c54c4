/*
 * Plays the same confetti with the program's own scene and with lottie-web, and times every frame
 * of both. `race`, set on the window for a caller outside the page, prepares the two players and
 * lets them draw each frame in turn. `confetti` samples the scene's own formula to build the
 * animation that lottie-web gets. Both players end a frame with `readBack`, so that painting falls
 * within the measured time.
 */
import lottie, { type AnimationItem } from 'lottie-web'
import { previewPresentation, sceneDuration } from '../../src/renderer/src/gallery/previewPresentation'
import { loadSceneFaces } from '../../src/renderer/src/scenes/kit/text/sceneFonts'
import { MoodMath } from '../../src/renderer/src/scenes/mood/MoodMath'
import { frameRate, playScene, readBack, size } from './playScene'

// The words of a goal under confetti, as the largest score bar shows it, and the same confetti in another player.

const goal = previewPresentation({ recipeId: 'football.goal.v1', mood: 'celebrate' })!
/**
 * Only the recipe's id changes. The durations and the seed, which `confetti` reads too, remain
 * those of the goal.
 */
const scene = { ...goal, recipe: { ...goal.recipe, id: 'football.update.v1' } }
/** Rounds in which the browser learns what runs often. */
const warmUp = 8
/**
 * Rounded down, so that no frame lies past the end: 4.21 seconds would give 252 frames, numbered 0
 * to 251.
 */
const frames = Math.floor(sceneDuration(scene) * frameRate)

/** The milliseconds that each player takes for each frame of the scene, the painting included. */
async function race(rounds: number): Promise<{ scene: number[]; lottie: number[] }> {
  // The faces are loaded before the scene is first drawn, so that no measured frame waits for
  // them.
  await loadSceneFaces()
  const players = { scene: playScene(scene).show, lottie: await playLottie() }
  const times = { scene: [] as number[], lottie: [] as number[] }
  // Rounds below zero are played but not kept. With 20 rounds there are 28 passes, and each list
  // gets 20 times `frames` values, in the order of the frames.
  for (let round = -warmUp; round < rounds; round++) {
    for (let frame = 0; frame < frames; frame++) {
      for (const name of ['scene', 'lottie'] as const) {
        const start = performance.now()
        players[name](frame)
        if (round >= 0) times[name].push(performance.now() - start)
      }
    }
    // Lets the browser show what was drawn.
    await new Promise((shown) => requestAnimationFrame(shown))
  }
  return times
}

async function playLottie(): Promise<(frame: number) => void> {
  const container = document.getElementById('lottie')!
  Object.assign(container.style, { width: `${size.width}px`, height: `${size.height}px` })
  const animation: AnimationItem = lottie.loadAnimation({
    container,
    renderer: 'canvas',
    loop: false,
    autoplay: false,
    animationData: confetti(),
  })
  // The event does not come again for an animation that is loaded already, so waiting without this
  // check could last forever.
  if (!animation.isLoaded) await new Promise((loaded) => animation.addEventListener('DOMLoaded', loaded))
  return (frame) => {
    // `true` makes the first argument a frame number instead of a time.
    animation.goToAndStop(frame, true)
    readBack(container)
  }
}

/** The scene's own pieces: each from its launch to its end, turning as it falls. */
function confetti() {
  // The pieces are computed in a region of 480 by 88 and doubled, which fills the 960 by 176
  // pixels of `size`.
  const scale = size.width / 480
  const region = { width: 480, height: 88 }
  const { notchAction } = scene.recipe.durations
  const layers = Array.from({ length: MoodMath.pieces }, (_, index) => {
    // The launches are spread evenly over the action: with 40 pieces in 4 seconds, one would start
    // every tenth of a second.
    const start = (index / MoodMath.pieces) * notchAction
    const at = (seconds: number) => MoodMath.piece(index, scene.seed, start + seconds, notchAction, region)!
    // Sampled a thousandth of a second inside both ends, where the piece has to exist: the result
    // is used without a check for a missing one.
    const [first, last] = [at(0.001), at(MoodMath.fall - 0.001)]
    const [from, to] = [start * frameRate, (start + MoodMath.fall) * frameRate]
    // Two keyframes with linear easing, so between the two samples the value changes at an even
    // rate.
    const moving = (a: number[], b: number[]) => ({
      a: 1,
      k: [
        { t: from, s: a, i: { x: [1], y: [1] }, o: { x: [0], y: [0] } },
        { t: to, s: b },
      ],
    })
    const place = ({ point }: typeof first) => [point.x * scale, point.y * scale, 0]
    return {
      ty: 4,
      ind: index + 1,
      ip: from,
      op: to,
      st: 0,
      ks: {
        p: moving(place(first), place(last)),
        r: moving([first.rotation], [last.rotation]),
        o: { a: 0, k: 100 },
        a: { a: 0, k: [0, 0, 0] },
        s: { a: 0, k: [100, 100, 100] },
      },
      shapes: [
        {
          ty: 'gr',
          it: [
            { ty: 'rc', p: { a: 0, k: [0, 0] }, s: { a: 0, k: [3 * scale, 6 * scale] }, r: { a: 0, k: 0 } },
            { ty: 'fl', c: { a: 0, k: [1, 0.69, 0, 1] }, o: { a: 0, k: 100 } },
            {
              ty: 'tr',
              p: { a: 0, k: [0, 0] },
              a: { a: 0, k: [0, 0] },
              s: { a: 0, k: [100, 100] },
              r: { a: 0, k: 0 },
              o: { a: 0, k: 100 },
            },
          ],
        },
      ],
    }
  })
  return { v: '5.7.0', fr: frameRate, ip: 0, op: frames, w: size.width, h: size.height, layers, assets: [] }
}

Object.assign(window, { race })
