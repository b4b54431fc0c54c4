/** The program's mark: a black screen with its live light. */
export function AppIcon({ size = 16 }: { size?: number }) {
  return (
    <svg width={size} height={size} viewBox="0 0 16 16" aria-hidden="true" focusable="false">
      <rect width="16" height="16" rx="3.5" fill="#000000" />
      <rect x="6" y="6" width="4" height="4" fill="#FFB000" />
    </svg>
  )
}
