import type { StrokeStyle } from '../kit/StrokeStyle'

/** A line with round ends and corners. */
export function roundLine(lineWidth: number): StrokeStyle {
  return { lineWidth, lineCap: 'round', lineJoin: 'round' }
}
