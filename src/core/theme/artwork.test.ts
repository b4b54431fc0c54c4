/*
 * Checks how artwork is let through: announced names become a set of kinds, and that set decides
 * both whether an image path is handed on and whether a flag's file is named.
 */
import { expect, it } from 'vitest'
import type { ArtworkKind } from '../model/Artwork'
import { ArtworkPolicy } from './ArtworkPolicy'
import { ArtworkSlot } from './ArtworkSlot'
import { FlagAsset } from './FlagAsset'

it('shows the kinds that the service announced, unless the person turned artwork off', () => {
  // Case is ignored, the unknown `logos` is dropped and the second `teams` adds nothing, so four
  // names leave two kinds.
  const announced = ['Teams', 'FLAGS', 'logos', 'teams']
  expect(ArtworkPolicy.kinds(announced, true)).toEqual(new Set(['teams', 'flags']))
  expect(ArtworkPolicy.kinds(announced, false)).toEqual(new Set())
})

it('hands on only the paths of images of a kind in force', () => {
  const kinds = new Set<ArtworkKind>(['teams'])
  const badge = '/v1/img/team/fb:tm:42'
  expect(ArtworkSlot.path(badge, 'teams', kinds)).toBe(badge)
  expect(ArtworkSlot.path(badge, 'players', kinds)).toBeUndefined()
  for (const path of [undefined, badge.toUpperCase(), `https://images.example${badge}`])
    expect(ArtworkSlot.path(path, 'teams', kinds)).toBeUndefined()
})

it('finds the flags of countries and home nations', () => {
  expect(['DE', 'gb-SCT', 'zz'].map(FlagAsset.name)).toEqual(['de.svg', 'gb-sct.svg', 'zz.svg'])
  // A region after the hyphen isn't enough: `es-ct` is refused where `gb-SCT` above passes.
  for (const code of [undefined, '', 'World', 'deu', 'd1', 'es-ct', 'dé'])
    expect(FlagAsset.name(code)).toBeUndefined()
  expect(FlagAsset.visibleName('FR', new Set(['flags']))).toBe('fr.svg')
  expect(FlagAsset.visibleName('FR', new Set(['teams', 'titles']))).toBeUndefined()
})
