// @vitest-environment happy-dom
import { describe, expect, test } from 'vitest'
import { BarScene } from '../../../shared/BarScene'
import { previewPresentation, sceneDuration } from './previewPresentation'
import { differences, plain } from './review/differences'
import { type PresentationRecord, presentationFromJSON } from './review/PresentationRecord'
import { previewDifferences } from './review/previewDifferences'
import { sceneQuery } from './sceneQuery'

test('the address says which scene is shown, and how', () => {
  // Only a missing `scene` means that no scene is asked for. An empty one, as below, still gives a
  // query.
  expect(sceneQuery('?view=gallery')).toBeUndefined()
  const usual = {
    variant: 'full',
    offset: 10,
    mood: 'neutral',
    width: 480,
    height: 88,
    plate: false,
    live: false,
  }
  expect(sceneQuery('?scene=')).toEqual({ recipeId: '', ...usual })
  // Every value here is one that the query doesn't know or allow, so each falls back to its
  // default without an error. The lengths fail because they must be above 0.
  expect(
    sceneQuery('?scene=a&variant=slow&offset=ten&side=left&mood=glad&width=-5&height=0&plate=yes'),
  ).toEqual({
    recipeId: 'a',
    ...usual,
  })
  // The empty offset counts as given: `Number('')` is 0, so the result is 0 and not the default of
  // 10.
  const asked = 'variant=compact&offset=&side=none&mood=celebrate&width=384&height=72&plate=1&live=1'
  expect(sceneQuery(`?scene=a&${asked}`)).toEqual({
    recipeId: 'a',
    variant: 'compact',
    offset: 0,
    side: 'none',
    mood: 'celebrate',
    width: 384,
    height: 72,
    plate: true,
    live: true,
  })
})

test('a sample scene is the same every time, for the side and the mood that are asked for', () => {
  const goal = { recipeId: 'football.goal.v1' }
  expect(previewPresentation(goal)).toEqual(previewPresentation(goal))
  expect(previewPresentation({ recipeId: 'football.tea_break.v1' })).toBeUndefined()
  // Gives the side of the moment and the side whose mood is shown, the two values that depend on
  // each other.
  const sides = (query: object) => {
    const { entry, moodSide } = previewPresentation({ ...goal, ...query })!
    return [entry.side, moodSide]
  }
  expect(sides({})).toEqual(['home', undefined])
  // A moment without a side counts as the home side when the mood is placed.
  expect(sides({ mood: 'celebrate', side: 'none' })).toEqual([undefined, 'home'])
  // Commiserating falls to the opponent: the moment is the away side's, so the mood is the home
  // side's.
  expect(sides({ mood: 'commiserate', side: 'away' })).toEqual(['away', 'home'])
  expect(sceneDuration(previewPresentation({ recipeId: 'football.kickoff.v1' })!)).toBe(1.5)
  expect(sceneDuration(previewPresentation({ ...goal, variant: 'compact' })!)).toBe(0.8)
})

describe('a recorded presentation', () => {
  const own = previewPresentation({ recipeId: 'football.goal.v1' })!
  // The trip through text leaves just what JSON can carry. `JSON.stringify` throws on a bigint, so
  // this also needs `wire` to have converted the seed.
  const record = JSON.parse(JSON.stringify(BarScene.wire(own))) as PresentationRecord

  test('reads as it was written', () => {
    expect(presentationFromJSON(record)).toEqual(own)
    // Takes out the three members that a record may omit. The sample has their default values, so
    // the result has to be equal.
    const { brand, mood, spoilerSafe, ...short } = record
    expect(presentationFromJSON(short)).toEqual(own)
    expect(() => presentationFromJSON({ ...record, seed: undefined as never })).toThrow('seed')
    expect(() => presentationFromJSON({ ...record, entry: undefined as never })).toThrow()
  })

  test('is compared with this system’s own sample', () => {
    const seed = String(own.seed)
    expect(previewDifferences(record)).toEqual([])
    expect(previewDifferences({ ...record, startedAt: record.startedAt + 1e-10 })).toEqual([])
    const changed = { ...record, seed: '7', homeCrest: '/v1/img/a', variant: 'compact' } as const
    // The changed variant gives no line, as it is not among the compared members. The seed stands
    // in quotes because `plain` turns a bigint into text.
    expect(previewDifferences(changed)).toEqual([`seed: "${seed}" / "7"`, 'homeCrest: absent / "/v1/img/a"'])
    const unknown = { ...record, recipe: { ...record.recipe, id: 'x' } }
    expect(previewDifferences(unknown)).toEqual(['recipe x is not in this registry'])
  })

  test('differs wherever a value does', () => {
    const lines: string[] = []
    // The number is off by 1e-8, which is more than the tolerance of 1e-9. The set is written in
    // sorted order, as `plain` gives it.
    const theirs = { b: ['x', 'y'], n: 1 + 1e-8, set: ['a', 'b'], none: null }
    // `gone` is undefined and is dropped by `plain`, so it yields no line, while a null against a
    // missing member does.
    differences(plain({ b: ['x'], n: 1, set: new Set(['b', 'a']), gone: undefined }), theirs, 'it', lines)
    expect(lines).toEqual(['it.b.1: absent / "y"', 'it.n: 1 / 1.00000001', 'it.none: absent / null'])
  })
})
