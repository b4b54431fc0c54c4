/*
 * Draws a string in one font and colour, and enters it in the layout of the stacks around it. What
 * its size depends on goes to `useLayoutNode`, whose reference ties that entry to the drawn
 * element. The styles are merged from the general to the particular, so the caller's `style` wins.
 */
import type { CSSProperties } from 'react'
import type { FontStyle } from '../../../../../core/theme/Typography'
import type { Color } from '../Color'
import { useLayoutNode } from '../stacks/useLayoutNode'
import { cssFont, cssLineHeight } from './sceneType'

/** Words in one style. On one line they may be drawn smaller, down to `minimumScaleFactor` of their size. */
export function Text(props: {
  font: FontStyle
  color: Color
  /** Letter spacing, in points. */
  tracking?: number
  /** Any number of lines when absent. */
  lineLimit?: number
  minimumScaleFactor?: number
  style?: CSSProperties
  children: string
}) {
  const { font, color, tracking = 0, lineLimit, minimumScaleFactor: factor = 1, style } = props
  // `pre` in `linesStyle` would keep a line break, and one line would become two.
  const words = lineLimit === 1 ? props.children.replaceAll('\n', ' ') : props.children
  const { box } = useLayoutNode({ kind: 'text', font, tracking, lineLimit, factor, words })
  const textStyle: CSSProperties = {
    ...boxStyle,
    ...linesStyle(lineLimit),
    ...cssFont(font),
    lineHeight: `${cssLineHeight(font)}px`,
    letterSpacing: tracking || undefined,
    color: color.css,
    ...style,
  }
  return (
    <div ref={box} style={textStyle}>
      {words}
    </div>
  )
}

/**
 * `minWidth` lets a flex row make the text narrower than its words.
 */
const boxStyle: CSSProperties = { boxSizing: 'border-box', minWidth: 0, maxWidth: '100%' }

function linesStyle(lineLimit?: number): CSSProperties {
  // `clip` can cut one axis and leave the other visible, so tall glyphs may pass the line's
  // height; `hidden` could not.
  if (lineLimit === 1) return { whiteSpace: 'pre', overflow: 'clip visible', textOverflow: 'ellipsis' }
  const wrapping: CSSProperties = { whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' }
  if (lineLimit === undefined) return wrapping
  return {
    ...wrapping,
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: lineLimit,
    overflow: 'clip',
  }
}
