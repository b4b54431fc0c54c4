/*
 * Makes the lists of pictures that the scene sheets show. `sampleOf` builds a presentation for a
 * recipe, `playing` spreads it over several moments, and small helpers copy it with other colours
 * or names. Offsets are in seconds, mostly worked out as parts of the recipe's own `notchAction`,
 * so that short and long scenes are seen at matching points. The presentations are shared between
 * samples, so the helpers return copies and leave the original alone.
 */
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { IdentityResolver } from '../../../../core/theme/IdentityResolver'
import { MatchColours } from '../../../../core/theme/MatchColours'
import { AnimationPreview } from '../../../../core/ui/scenes/preview/AnimationPreview'
import { previewPresentation, sceneDuration } from '../previewPresentation'
import type { SceneQuery } from '../sceneQuery'

/** One picture of a sheet: a scene some seconds after its start. */
export interface Sample {
  /**
   * Also the key of a row in `SceneSheet`, so it has to be unique among the rows of a sheet.
   */
  readonly caption: string
  readonly presentation: ScenePresentation
  readonly offset: number
  /** The scene region of the bar, at its standard size unless told otherwise. */
  readonly width?: number
  readonly height?: number
}

/** Parts of a scene's action: at rest, the first moves, the peak, settling, settled. */
const beats = [0, 0.1, 0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.85, 1]

/** A recipe's scene as it plays, and once settled in everything that it has to stand. */
export function samplesOf(recipeId: string, at?: readonly number[]) {
  const scene = (query: Partial<SceneQuery> = {}) => sampleOf(recipeId, query)
  const full = scene()
  const { notchAction, reducedMotion } = full.recipe.durations
  // Turns parts into seconds: with a `notchAction` of 2, the part 0.85 is 1.7 s.
  const moments = (parts: readonly number[]) => parts.map((part) => part * notchAction)
  // `more` is spread last, so it can replace the offset too, as the won and lost samples do to
  // look a fifth later.
  const settled = (caption: string, presentation: ScenePresentation, more: Partial<Sample> = {}): Sample => ({
    caption,
    presentation,
    offset: notchAction,
    ...more,
  })
  const compact = scene({ variant: 'compact' })
  const still = scene({ variant: 'reducedMotion' })
  // Given times of its own, the sheet shows the full scene at those seconds, both enlarged and in
  // rows, and leaves out the other variants and the settled cases.
  return {
    closeUps: playing('', full, at ?? moments(beats)),
    rows: at
      ? playing('full', full, at)
      : [
          ...playing('full', full, [...moments([0, 0.5]), sceneDuration(full)]),
          ...playing('compact', compact, [0, 0.3, 0.8]),
          ...playing('still', still, [0.08, reducedMotion]),
          settled('smallest bar', full, { width: 384, height: 72 }),
          settled('the other side', scene({ side: full.entry.side === 'home' ? 'away' : 'home' })),
          settled('no side', scene({ side: 'none' })),
          settled('two reds', twoReds(full)),
          settled('no colours', noColours(full)),
          settled('long names', longNames(full)),
          settled('player’s photo', scene({ plate: true })),
          settled('won', scene({ mood: 'celebrate' }), { offset: notchAction * 1.2 }),
          settled('lost', scene({ mood: 'commiserate' }), { offset: notchAction * 1.2 }),
        ],
  }
}

/** Three moments of each scene, to judge them side by side. */
export function overviewOf(recipeIds: readonly string[]): Sample[] {
  // A recipe's three moments stay next to each other, in the order of the ids.
  return recipeIds.flatMap((recipeId) => {
    const full = sampleOf(recipeId)
    const { notchAction } = full.recipe.durations
    return playing(
      recipeId,
      full,
      [0.25, 0.55, 1].map((part) => part * notchAction),
    )
  })
}

/** In the colours of its own sport's sample match. */
function sampleOf(recipeId: string, query: Partial<SceneQuery> = {}): ScenePresentation {
  // The id has to be a known one: for any other there is no presentation, and reading its entry on
  // the next line throws.
  const scene = previewPresentation({ ...query, recipeId })!
  // The colours come last so that they replace the ones that every preview starts with.
  return { ...scene, ...coloursOf(AnimationPreview.colours(scene.entry.key.sport)) }
}

function coloursOf(colours: MatchColours) {
  const { homeBlock, awayBlock } = colours
  // The exclamation marks only assure the compiler. The colours handed in must have both blocks.
  return { homeBlock: homeBlock!, awayBlock: awayBlock!, ...MatchColours.sceneColours(colours) }
}

function playing(name: string, presentation: ScenePresentation, offsets: readonly number[]): Sample[] {
  return offsets.map((offset) => ({
    caption: `${name} ${Number(offset.toFixed(2))} s`.trim(),
    presentation,
    offset,
  }))
}

/**
 * Only the colours change. The moment keeps its own names and score.
 */
function twoReds(scene: ScenePresentation): ScenePresentation {
  const colours = MatchColours.resolve(
    IdentityResolver.team('fb:tm:42', 'Arsenal', 'football'),
    IdentityResolver.team('fb:tm:40', 'Liverpool', 'football'),
  )
  return { ...scene, ...coloursOf(colours) }
}

/**
 * Names the four colours just to leave them out of the rest, so the copy lacks these members
 * altogether.
 */
function noColours({ homeBlock, awayBlock, homeColour, awayColour, ...scene }: ScenePresentation) {
  return scene
}

/**
 * A player's name is lengthened only where the moment has one, so a scene without an actor doesn't
 * gain one. The team names and codes are replaced in any case.
 */
function longNames({ entry, ...scene }: ScenePresentation): ScenePresentation {
  const { context, actorName, assisterName } = entry
  return {
    ...scene,
    entry: {
      ...entry,
      ...(actorName && { actorName: 'Maximiliano Wolkenstein-Rodenegg' }),
      ...(assisterName && { assisterName: 'Jean-Christophe de la Fontaine' }),
      context: {
        ...context,
        homeName: 'Borussia Mönchengladbach',
        homeCode: 'WMWWM',
        awayName: 'Wolverhampton Wanderers',
        awayCode: 'WMWWM',
      },
    },
  }
}
