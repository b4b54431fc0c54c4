import type { CGSize } from '../CGRect'

const maxStageWidth = 150
const stageInset = 10

/** The row that every scene is, in points. */
export const SceneLayoutMetrics = {
  /** Free at the row's left and right. */
  padding: 14,
  /** Between the stage and the words. */
  gap: 12,
  maxStageWidth,
  /** How much lower the stage is than the region. */
  stageInset,

  /** The stage's box in a scene region of that size. */
  stageSize: (region: CGSize, stageWidth: number): CGSize => ({
    width: Math.max(0, Math.min(stageWidth, maxStageWidth)),
    height: Math.max(0, region.height - stageInset),
  }),
}
