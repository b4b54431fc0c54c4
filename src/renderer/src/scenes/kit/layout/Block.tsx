/*
 * Draws one team's tile from the presentation. The side picks the fill, crest and code, and the
 * fill then settles the text colour and whether the tile gets an edge. A crest path goes through
 * the image context to become an address before the picture is asked for.
 */
import { type CSSProperties, useContext } from 'react'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { Side } from '../../../../../core/model/Incident'
import { BlockTextColour } from '../../../../../core/theme/BlockTextColour'
import { RGB } from '../../../../../core/theme/RGB'
import { Theme } from '../../../../../core/theme/Theme'
import { color } from '../Color'
import { cssFont, cssLineHeight } from '../text/sceneType'
import { ArtworkImage } from './ArtworkImage'
import { codeFont, SceneCopyMetrics } from './SceneCopyMetrics'
import { SceneImageURL } from './SceneImageURL'

/** A side as the score bar draws it: its colour, its code, and its crest at the outer end. */
export function Block({ presentation, side }: { presentation: ScenePresentation; side: Side }) {
  const { homeBlock, awayBlock, homeCrest, awayCrest, entry } = presentation
  const isHome = side === 'home'
  // A team without a block colour gets ink, and with it the outline below.
  const fill = (isHome ? homeBlock : awayBlock) ?? Theme.ink
  const crest = isHome ? homeCrest : awayCrest
  const code = isHome ? entry.context.homeCode : entry.context.awayCode
  const blockStyle: CSSProperties = {
    ...rowStyle,
    flexDirection: isHome ? 'row' : 'row-reverse',
    background: color(fill).css,
    color: color(BlockTextColour.on(fill)).css,
    // On the black bar an ink block would have no edge.
    boxShadow: RGB.equals(fill, Theme.ink) ? outline : undefined,
  }
  // The path is the crest's key, so another crest mounts a new picture that starts as loading.
  // Without the key, a failed first crest would keep the next one from showing.
  return (
    <div style={blockStyle}>
      {crest !== undefined && <CrestSlot key={crest} path={crest} />}
      <span style={codeStyle}>{code}</span>
    </div>
  )
}

/**
 * Where the context gives no address, the slot still takes its 16 points and stays empty.
 */
function CrestSlot({ path }: { path: string }) {
  return <ArtworkImage url={useContext(SceneImageURL)(path)} size={SceneCopyMetrics.crest} />
}

const { blockHeight, blockPadding, crestGap } = SceneCopyMetrics

/**
 * An inset shadow takes no room in the layout, so tiles with and without an edge are equally
 * large.
 */
const outline = `inset 0 0 0 1px ${color(Theme.paper, Theme.style(false).hairline).css}`

const rowStyle: CSSProperties = {
  boxSizing: 'border-box',
  display: 'flex',
  flex: 'none',
  alignItems: 'center',
  gap: crestGap,
  height: blockHeight,
  padding: `0 ${blockPadding}px`,
}

const codeStyle: CSSProperties = {
  ...cssFont(codeFont),
  lineHeight: `${cssLineHeight(codeFont)}px`,
  whiteSpace: 'pre',
}
