import { allSport, type Sport } from '../model/Sport'
import { MomentKind } from '../moments/MomentKind'
import { type AnimationRecipe, recipe } from './AnimationRecipe'

/** The scene without a picture, for whatever has none of its own. */
export const NeutralUpdatePack = {
  recipe: (sport: Sport): AnimationRecipe =>
    recipe({ sport, kind: 'update' }, 'neutral', ['label-only', 'none', 'dissolve']),

  /** One for each sport that has moments. */
  recipes: (): AnimationRecipe[] =>
    allSport.filter((sport) => MomentKind.supported(sport).length > 0).map(NeutralUpdatePack.recipe),
}
