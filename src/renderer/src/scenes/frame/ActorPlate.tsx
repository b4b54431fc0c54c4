/*
 * Shows who acted in a scene: a round photo, initials while there is none to show, and a small
 * crest on the corner. `Plate` gives this its column at the scene's edge, and `ActorPlate` turns
 * the brand's paths into addresses through the function from `SceneImageURL`. Sizes come from
 * `SceneFrameMetrics`, so column, plate and crest stay in proportion when edited together.
 */
import { type CSSProperties, useContext } from 'react'
import type { SceneBrand } from '../../../../core/animations/SceneBrand'
import { BlockTextColour } from '../../../../core/theme/BlockTextColour'
import { RGB } from '../../../../core/theme/RGB'
import { Theme } from '../../../../core/theme/Theme'
import { ScorebugFont } from '../../../../core/theme/Typography'
import { Initials } from '../../../../core/ui/match/Initials'
import { color } from '../kit/Color'
import { ArtworkImage } from '../kit/layout/ArtworkImage'
import { SceneImageURL } from '../kit/layout/SceneImageURL'
import { cssFont } from '../kit/text/sceneType'

/** In points. */
export const SceneFrameMetrics = {
  /** What the plate takes of the scene's width. */
  margin: 36,
  plate: 24,
  photoCrest: 12,
}

/** The column at a scene's edge that holds the acting player. */
export function Plate({ brand }: { brand: SceneBrand }) {
  return (
    <div style={columnStyle}>
      <ActorPlate brand={brand} />
    </div>
  )
}

/** The player's photo with the side's crest on it; initials in the side's colour until it has loaded. */
export function ActorPlate({ brand }: { brand: SceneBrand }) {
  const { actorPhoto, actorCrest } = brand
  const addressOf = useContext(SceneImageURL)
  // Without a photo the image gets no address and the initials stand in. The crest has no such
  // fallback and is left out when the brand has none.
  return (
    <div aria-hidden style={plateStyle}>
      <ArtworkImage
        round
        url={actorPhoto === undefined ? undefined : addressOf(actorPhoto)}
        size={SceneFrameMetrics.plate}
        fallback={<InitialsCircle brand={brand} />}
      />
      {actorCrest !== undefined && (
        <div style={crestStyle}>
          <ArtworkImage url={addressOf(actorCrest)} size={SceneFrameMetrics.photoCrest} />
        </div>
      )}
    </div>
  )
}

/**
 * A brand without a colour gets the muted one, and the text colour is chosen to suit whichever
 * fill results.
 */
function InitialsCircle({ brand: { actorName, colour: fill = Theme.muted } }: { brand: SceneBrand }) {
  const style: CSSProperties = {
    ...circleStyle,
    background: color(fill).css,
    color: color(BlockTextColour.on(fill)).css,
    // On the black bar an ink circle would have no edge.
    boxShadow: RGB.equals(fill, Theme.ink) ? outline : undefined,
  }
  return <div style={style}>{actorName && Initials.make(actorName)}</div>
}

/**
 * An inset shadow takes no room, so the circle keeps its size with or without it.
 */
const outline = `inset 0 0 0 1px ${color(Theme.paper, Theme.style(false).hairline).css}`

/**
 * Keeps its 36 points when the row is tight; the plate of 24 is centred, with 6 free on either
 * side.
 */
const columnStyle: CSSProperties = {
  display: 'flex',
  flex: 'none',
  alignItems: 'center',
  justifyContent: 'center',
  width: SceneFrameMetrics.margin,
  height: '100%',
}

/**
 * Positioned so that the crest's absolute corner is the plate's own.
 */
const plateStyle: CSSProperties = {
  position: 'relative',
  width: SceneFrameMetrics.plate,
  height: SceneFrameMetrics.plate,
}

const crestStyle: CSSProperties = { position: 'absolute', right: 0, bottom: 0 }

const circleStyle: CSSProperties = {
  ...cssFont({ family: ScorebugFont.boldName, size: 9, tabularDigits: false }),
  position: 'absolute',
  inset: 0,
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: '50%',
  lineHeight: 'normal',
  whiteSpace: 'nowrap',
}
