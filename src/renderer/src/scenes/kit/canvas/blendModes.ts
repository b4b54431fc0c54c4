import type { BooleanOperation } from '../path/PathRegion'

/** The operator that each blend mode paints with. */
export const blendOperators = {
  normal: 'source-over',
  multiply: 'multiply',
  screen: 'screen',
  overlay: 'overlay',
  darken: 'darken',
  lighten: 'lighten',
  colorDodge: 'color-dodge',
  colorBurn: 'color-burn',
  softLight: 'soft-light',
  hardLight: 'hard-light',
  difference: 'difference',
  exclusion: 'exclusion',
  hue: 'hue',
  saturation: 'saturation',
  color: 'color',
  luminosity: 'luminosity',
  /** Erases at full strength, whatever the colour's opacity. */
  clear: 'destination-out',
  copy: 'copy',
  sourceIn: 'source-in',
  sourceOut: 'source-out',
  sourceAtop: 'source-atop',
  destinationOver: 'destination-over',
  destinationIn: 'destination-in',
  destinationOut: 'destination-out',
  destinationAtop: 'destination-atop',
  xor: 'xor',
  plusDarker: 'darken',
  plusLighter: 'lighter',
} as const satisfies Record<string, GlobalCompositeOperation>

export type BlendMode = keyof typeof blendOperators

/** The operator that lays the second path's area over the first one's. */
export const areaOperators: Record<BooleanOperation, GlobalCompositeOperation> = {
  union: 'source-over',
  subtracting: 'destination-out',
  intersection: 'destination-in',
  symmetricDifference: 'xor',
}
