/*
 * Turns a presentation that came in as JSON back into the form that scenes are drawn from. JSON
 * has no sets and no bigints, so these are rebuilt, and the loosely typed members are forced to
 * their types. What the record may leave out falls to the defaults.
 */
import type { SceneBrand } from '../../../../core/animations/SceneBrand'
import { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { withoutUndefined } from '../../../../core/base/values'
import type { RGB } from '../../../../core/theme/RGB'
import type { WirePresentation } from '../../../../shared/BarScene'

type Defaulted = 'brand' | 'mood' | 'spoilerSafe'

/** A presentation as JSON, much as it travels to the score bar. The program that reviews scenes hands it in. */
export type PresentationRecord = Omit<WirePresentation, Defaulted | 'seed'> &
  Partial<Pick<WirePresentation, Defaulted>> & { readonly seed: string | number }

/**
 * Throws when the seed is not made of digits, and when there is no entry, since its reasons are
 * read at once.
 */
export function presentationFromJSON(record: PresentationRecord): ScenePresentation {
  const { entry, recipe, variant, currentScore, startedAt, brand, mood, moodSide } = record
  // Brand and mood are spread in only when present, so that an absent one leaves the default of
  // `make` in place instead of overwriting it with undefined.
  return ScenePresentation.make({
    entry: { ...entry, reasons: new Set(entry.reasons) },
    recipe: {
      id: String(recipe.id),
      key: recipe.key,
      family: String(recipe.family),
      identity: recipe.identity,
      durations: recipe.durations,
      enabled: recipe.enabled === true,
    },
    variant,
    seed: seedOf(record.seed),
    currentScore,
    startedAt,
    homeColour: colourOf(record.homeColour),
    awayColour: colourOf(record.awayColour),
    homeBlock: colourOf(record.homeBlock),
    awayBlock: colourOf(record.awayBlock),
    homeCrest: textOf(record.homeCrest),
    awayCrest: textOf(record.awayCrest),
    spoilerSafe: record.spoilerSafe === true,
    ...(brand && { brand: brandOf(brand) }),
    ...(mood && { mood }),
    moodSide,
  })
}

function seedOf(seed: unknown): bigint {
  // An absent seed becomes the text "undefined", which fails here. A seed beyond 2^53 has to come
  // as text, because a JSON number of that size is rounded when it is parsed.
  if (!/^\d+$/.test(String(seed))) throw new Error('The record has no seed.')
  return BigInt(String(seed))
}

function colourOf(colour: RGB | undefined): RGB | undefined {
  // An absent colour stays absent.
  return colour && { r: Number(colour.r), g: Number(colour.g), b: Number(colour.b) }
}

function brandOf(brand: SceneBrand): SceneBrand {
  return withoutUndefined({ ...brand, colour: colourOf(brand.colour) })
}

function textOf(value: unknown): string | undefined {
  return typeof value === 'string' ? value : undefined
}
