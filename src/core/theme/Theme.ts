import { RGB } from './RGB'

const ink = RGB.fromHex(0x000000)
const paper = RGB.fromHex(0xffffff)
const muted = RGB.fromHex(0xa39f97)
const clock = RGB.fromHex(0xffb000)
const cardRed = RGB.fromHex(0xe5383b)
const cardYellow = RGB.fromHex(0xf7c948)

const ruleOpacity = 0.14
const ruleOpacityHighContrast = 0.24

/** The score plate: the dark board of scores, codes, clocks and team blocks, dark in every window theme. */
export const Theme = {
  ink,
  paper,
  /** Secondary text. */
  muted,
  /** The running clock, countdowns and the live marker; only ever on ink, never on a team's block. */
  clock,
  cardRed,
  cardYellow,

  fg: paper,
  bg: ink,
  surface: ink,
  raised: ink,

  /** The base colours for style sheets. */
  hex: {
    ink: RGB.hexString(ink),
    paper: RGB.hexString(paper),
    muted: RGB.hexString(muted),
    clock: RGB.hexString(clock),
    cardRed: RGB.hexString(cardRed),
    cardYellow: RGB.hexString(cardYellow),
  },

  /** Dividers, outlines and hover washes are paper at these opacities. */
  ruleOpacity,
  ruleOpacityHighContrast,
  hoverOpacity: 0.08,

  /** Corner radii in pixels. */
  controlRadius: 4,
  rowRadius: 10,

  style: (increasedContrast: boolean): { hairline: number } => ({
    hairline: increasedContrast ? ruleOpacityHighContrast : ruleOpacity,
  }),
}
