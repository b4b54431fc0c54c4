/*
 * Fades in one card, slides a second over it from the right and turns that one red, then draws a
 * line beneath. `fuse` alone drives the whole change: the second card's turn, growth and colour,
 * and the first card's lean and dimming, so that none of them can run ahead of the others.
 */
import { RGB } from '../../../../../core/theme/RGB'
import { Theme } from '../../../../../core/theme/Theme'
import { color } from '../../kit/Color'
import { cubic, mix, segment } from '../../kit/motion'
import { stageScene } from '../../stageScene'
import { bar, cardCentred, cardColours, place } from './pieces'

const beats = { appear: [0, 0.15], stack: [0.05, 0.35], fuse: [0.35, 0.75], lock: [0.75, 0.95] } as const

/** A second card slides over the first, stands up and turns red. */
export const FootballSecondYellowScene = stageScene({
  name: 'second yellow panel',
  draw(context, { width, height }, t) {
    const card = Math.min(0.56 * height, 0.4 * width)
    const middle = 0.5 * height

    const appear = cubic.out(segment(t, ...beats.appear))
    const stack = cubic.out(segment(t, ...beats.stack))
    const fuse = cubic.inOut(segment(t, ...beats.fuse))
    const lock = cubic.out(segment(t, ...beats.lock))

    // Placed before the second card, which therefore covers it where they overlap; it dims to 0.55
    // but never goes away.
    place(context, cardCentred(card), cardColours.yellow.opacity(appear * (1 - 0.45 * fuse)), {
      at: { x: width * mix(0.26, 0.36, fuse), y: middle },
      degrees: -8 * fuse,
    })
    // It starts a full card length beyond the right edge; lying on its side, it reaches back only
    // half of that, so nothing shows yet.
    const second = { x: mix(width + card, 0.5 * width, stack), y: middle - 0.04 * height * fuse }
    const scale = mix(1, 1.28, fuse)
    place(context, cardCentred(card), color(RGB.mixed(Theme.cardYellow, Theme.cardRed, fuse)), {
      at: second,
      degrees: 90 * (1 - fuse),
      scale,
    })
    if (lock > 0) {
      const length = card * lock
      // `lock` starts when `fuse` has ended, so the card is upright and fully grown: one of 50
      // reaches 32 below its middle, and the line lies at 37.
      const under = second.y + (scale * card) / 2 + 5
      context.fill(bar(0.5 * width - length / 2, under, length, 3), cardColours.red)
    }
  },
})
