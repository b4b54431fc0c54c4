/*
 * Checks the shared table of animation recipes from both ends: that it is complete and free of
 * look-alikes, and that a moment's key leads to the expected scene, length and phases. Table-wide
 * checks return lists of offenders, so an empty list means success and a failure names the
 * culprits. Lookups go from a key through the registry to a recipe, whose durations are then
 * measured per variant or handed to a clock. Small recipes built on the spot stand in where a
 * clash has to be provoked.
 */
import { describe, expect, it, test } from 'vitest'
import { allSport } from '../model/Sport'
import { MomentKey } from '../moments/MomentKey'
import { MomentKind } from '../moments/MomentKind'
import { AnimationRecipe, recipe } from './AnimationRecipe'
import { AnimationRegistry } from './AnimationRegistry'
import { SceneClock, type ScenePhase } from './SceneClock'

/**
 * Shared by the tests below, which only read it; tests that need a faulty table build their own
 * recipes instead.
 */
const registry = AnimationRegistry.shared

describe('the table of scenes', () => {
  it('holds each scene once, and no two that could be taken for each other', () => {
    expect(AnimationRegistry.duplicateKeys(registry.recipes)).toEqual([])
    expect(AnimationRegistry.identityViolations(registry.recipes)).toEqual([])
  })

  it('has a scene for every kind of moment of every sport and title', () => {
    for (const sport of allSport) {
      const supported = MomentKind.supported(sport)
      // Comparing as sets fails in both directions, for a supported kind without a scene and for a
      // scene of an unsupported kind. The second argument puts the sport into the failure message.
      expect(new Set(registry.kinds(sport)), sport).toEqual(new Set(supported))
      // Sports other than esports get a list holding one undefined, so flatMap still runs once and
      // yields keys without a title. An empty list would yield no keys and check nothing.
      const titles = sport === 'esports' ? MomentKey.esportsTitles : [undefined]
      const keys = titles.flatMap((title) => supported.map((kind) => ({ sport, title, kind })))
      for (const key of keys) expect(registry.eventKeys).toContain(MomentKey.eventKey(key))
    }
  })

  // Within a family, another silhouette is not enough while trajectory and rhythm agree, but
  // another rhythm is. Across families it turns round: a shared silhouette and trajectory clash
  // despite different rhythms, while a shared rhythm alone is fine.
  test.each([
    ['one family, other silhouettes', ['a', 'x', 'y'], ['b', 'x', 'y'], 'goals', false],
    ['one family, another rhythm', ['a', 'x', 'y'], ['a', 'x', 'z'], 'goals', true],
    ['two families, another rhythm', ['a', 'x', 'y'], ['a', 'x', 'z'], 'cards', false],
    ['two families, one rhythm in common', ['a', 'x', 'y'], ['b', 'z', 'y'], 'cards', true],
  ] as const)('tells scenes apart: %s', (_, one, other, family, areApart) => {
    const goal = recipe({ sport: 'football', kind: 'goal' }, 'goals', one)
    const card = recipe({ sport: 'football', kind: 'red_card' }, family, other)
    const found = areApart ? [] : ['football.goal.v1 vs football.red_card.v1']
    expect(AnimationRegistry.identityViolations([goal, card])).toEqual(found)
  })
})

describe('the scene of a moment', () => {
  // A variant without a scene of its own falls back to its kind, as the rugby try does. Where the
  // sport's update scene steps in, the length still follows the kind asked for: esports.update.v1
  // lasts 2.7 seconds for a map result but 4 for a series result.
  test.each([
    [{ sport: 'football', kind: 'goal' }, 'football.goal.v1', 2.7],
    [{ sport: 'football', kind: 'goal', variant: 'assist' }, 'football.assist.v1', 2.7],
    [{ sport: 'rugby', kind: 'try', variant: 'assist' }, 'rugby.try.v1', 2.7],
    [{ sport: 'football', kind: 'shootout_scored' }, 'football.update.v1', 1.5],
    [{ sport: 'esports', title: 'cs-go', kind: 'map_result' }, 'esports.cs-go.map_result.v1', 2.7],
    [{ sport: 'esports', title: 'dota-2', kind: 'map_result' }, 'esports.update.v1', 2.7],
    [{ sport: 'esports', kind: 'series_result' }, 'esports.update.v1', 4],
    [{ sport: 'tennis', kind: 'starting_soon' }, 'tennis.update.v1', 1.5],
  ] as const)('%o plays %s for %d seconds', (key, id, seconds) => {
    const found = registry.recipe(key)
    expect([found.id, AnimationRecipe.duration(found, 'full')]).toEqual([id, seconds])
    // Even a fallback recipe carries the sport and kind that were asked for, not those of the
    // update scene.
    expect(found.key).toMatchObject({ sport: key.sport, kind: key.kind })
  })

  it('is the first of two with one key', () => {
    const twice = ['goals', 'cards'].map((family) =>
      recipe({ sport: 'football', kind: 'goal' }, family, ['a', 'b', 'c']),
    )
    // The order of the list decides: goals comes before cards, so its recipe wins and the later
    // one is unreachable by key.
    expect(new AnimationRegistry(twice).recipe({ sport: 'football', kind: 'goal' }).family).toBe('goals')
    expect(AnimationRegistry.duplicateKeys(twice)).toEqual(['football.goal', 'id football.goal.v1'])
  })

  it('is silenced by its plain name alone', () => {
    const assist = { sport: 'football', kind: 'goal', variant: 'assist' } as const
    expect(AnimationRegistry.isKeyDisabled(assist, new Set(['football.goal']))).toBe(true)
    // Disabling only the variant does not silence the moment; recipeOf in scenes.ts then drops the
    // variant and plays the plain scene.
    expect(AnimationRegistry.isKeyDisabled(assist, new Set(['football.assist']))).toBe(false)
  })
})

// The chosen length acts as a lower limit for full scenes and the still: 3 lifts 1.5 and 2.7 to 3
// but leaves 4 alone. 0 keeps the designed lengths, and the short cut stays at 0.8 throughout.
test.each([
  // chosen length, then the full scene of each priority, the still and the short cut
  [0, 1.5, 2.7, 4, 3, 0.8],
  [3, 3, 3, 4, 3, 0.8],
  [5, 5, 5, 5, 5, 0.8],
  [15, 15, 15, 15, 15, 0.8],
])('scenes of %d seconds', (chosen, routine, important, decisive, still, short) => {
  const lasting = (kind: MomentKind, variant: 'full' | 'compact' | 'reducedMotion') =>
    AnimationRecipe.duration(
      AnimationRecipe.lasting(registry.recipe({ sport: 'football', kind }), chosen),
      variant,
    )
  const full = (['kickoff', 'goal', 'full_time'] as const).map((kind) => lasting(kind, 'full'))
  expect(full).toEqual([routine, important, decisive])
  expect([lasting('goal', 'reducedMotion'), lasting('goal', 'compact')]).toEqual([still, short])
})

// Action begins at a fifth and settle at three quarters of the stretch before the hold, or before
// the end where there is no hold. For the still that is 112.5 of 150 ms, so 113 is the first whole
// millisecond of settle. The -1 shows that an instant before the start already counts as
// anticipation.
test.each([
  // milliseconds at which each phase begins
  ['kickoff', 'full', { anticipation: -1, action: 200, settle: 750, hold: 1000, done: 1500 }],
  ['full_time', 'full', { anticipation: 0, action: 320, settle: 1200, hold: 1600, done: 4000 }],
  ['goal', 'compact', { anticipation: 0, action: 160, settle: 600, done: 800 }],
  ['goal', 'reducedMotion', { anticipation: 0, action: 30, settle: 113, hold: 150, done: 3000 }],
] as const)('the phases of %s, %s', (kind, variant, phases) => {
  const clock = SceneClock.make(1000, registry.recipe({ sport: 'football', kind }).durations, variant)
  // Object.entries keeps the order in which the phases are written, so each row must list them in
  // playing order.
  const begins = Object.entries(phases) as [ScenePhase, number][]
  for (const [i, [phase, from]] of begins.entries()) {
    expect(SceneClock.phase(clock, 1000 + from)).toBe(phase)
    // One millisecond earlier the previous phase must still run, which pins each boundary exactly:
    // action of a kickoff holds at 1200 but not at 1199.
    if (i > 0) expect(SceneClock.phase(clock, 999 + from)).toBe(begins[i - 1]![0])
  }
})
