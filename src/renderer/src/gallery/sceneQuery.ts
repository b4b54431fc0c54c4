import type { SceneMood } from '../../../core/animations/MoodRule'
import type { SceneVariant } from '../../../core/animations/RecipeDurations'
import type { Side } from '../../../core/model/Incident'

/** Which scene the gallery shows, and how. */
export interface SceneQuery {
  readonly recipeId: string
  readonly variant: SceneVariant
  /** Seconds into the scene. */
  readonly offset: number
  /** Without one, the sample moment keeps its own. */
  readonly side?: Side | 'none'
  readonly mood: SceneMood
  /** In pixels. */
  readonly width: number
  readonly height: number
  /** Shows an acting player beside the scene. */
  readonly plate: boolean
  /** Plays the scene instead of pinning it. */
  readonly live: boolean
}

/** The scene that a page's address asks for, or nothing when it asks for none. */
export function sceneQuery(search: string): SceneQuery | undefined {
  const query = new URLSearchParams(search)
  const recipeId = query.get('scene')
  if (recipeId === null) return undefined
  const side = oneOf(['home', 'away', 'none'], query.get('side'))
  return {
    recipeId,
    variant: oneOf(['compact', 'reducedMotion'], query.get('variant')) ?? 'full',
    offset: numberIn(query, 'offset') ?? 10,
    ...(side && { side }),
    mood: oneOf(['celebrate', 'commiserate'], query.get('mood')) ?? 'neutral',
    width: lengthIn(query, 'width') ?? 480,
    height: lengthIn(query, 'height') ?? 88,
    plate: query.get('plate') === '1',
    live: query.get('live') === '1',
  }
}

function oneOf<T extends string>(known: readonly T[], value: string | null): T | undefined {
  return known.find((each) => each === value)
}

function numberIn(query: URLSearchParams, key: string): number | undefined {
  const value = query.get(key)
  return value !== null && Number.isFinite(Number(value)) ? Number(value) : undefined
}

function lengthIn(query: URLSearchParams, key: string): number | undefined {
  const value = numberIn(query, key)
  return value !== undefined && value > 0 ? value : undefined
}
