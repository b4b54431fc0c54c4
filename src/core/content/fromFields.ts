/*
 * Builds a whole island content from fields of which some may be left out, filling those with
 * plain defaults and leaving the fitting of the wings to a later step.
 */
import { withoutUndefined } from '../base/values'
import type { IslandContent } from './IslandContent'
import { IslandMetrics } from './IslandMetrics'

type Defaulted =
  | 'homeKeyLines'
  | 'awayKeyLines'
  | 'reservesKills'
  | 'typeName'
  | 'leftWingWidth'
  | 'rightWingWidth'
  | 'tonight'
export type IslandFields = Omit<IslandContent, Defaulted> & Partial<Pick<IslandContent, Defaulted>>

/** A content of these fields, not fitted yet. */
export function fromFields(fields: IslandFields): IslandContent {
  // The defaults come after the spread so that they win over it, and `??` keeps a given false or
  // empty string.
  return {
    ...withoutUndefined(fields),
    homeKeyLines: fields.homeKeyLines ?? [],
    awayKeyLines: fields.awayKeyLines ?? [],
    reservesKills: fields.reservesKills ?? false,
    typeName: fields.typeName ?? '',
    leftWingWidth: fields.leftWingWidth ?? IslandMetrics.wing,
    rightWingWidth: fields.rightWingWidth ?? IslandMetrics.wing,
    tonight: fields.tonight ?? false,
  }
}
