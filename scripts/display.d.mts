/**
 * Resolves once the window manager runs; the size defaults to 1440x900.
 */
export function startDisplay(size?: {
  width?: number
  height?: number
}): Promise<{ address: string; stop: () => Promise<void> }>
