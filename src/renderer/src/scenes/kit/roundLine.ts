import type { StrokeStyle } from './StrokeStyle'

/** A line with round ends and corners. */
export function roundLine(lineWidth: number): StrokeStyle {
  return { lineWidth, lineCap: 'round', lineJoin: 'round' }
}
