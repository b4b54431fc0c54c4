/*
 * Writes path elements as SVG path data, one command with absolute coordinates for each element,
 * joined by spaces. No elements give an empty string.
 */
import { roundHalfUp } from '../../../../../core/base/numbers'
import type { CGPoint } from '../CGPoint'
import type { PathElement } from './PathElement'

export function svgPathDataOf(elements: readonly PathElement[]): string {
  return elements.map(command).join(' ')
}

function command(element: PathElement): string {
  switch (element.kind) {
    case 'move':
      return `M ${pair(element.to)}`
    case 'line':
      return `L ${pair(element.to)}`
    case 'quad':
      return `Q ${pair(element.control)} ${pair(element.to)}`
    case 'curve':
      return `C ${pair(element.control1)} ${pair(element.control2)} ${pair(element.to)}`
    case 'close':
      return 'Z'
  }
}

function pair({ x, y }: CGPoint): string {
  return `${rounded(x)} ${rounded(y)}`
}

/**
 * Keeps three decimals, so 1.23456 becomes 1.235 and the text stays short.
 */
function rounded(value: number): number {
  return roundHalfUp(value * 1000) / 1000
}
