/** The program's mark: a black screen with its live light. */
export function AppIcon({ size = 16 }: { size?: number }) {
  return (
    <svg width={size} height={size} viewBox="0 0 16 16" aria-hidden="true" focusable="false">
      <rect width="16" height="16" rx="3.5" fill="#000000" />
      {/* On a dark ground only its edge tells the screen from what lies behind. */}
      <rect x="0.5" y="0.5" width="15" height="15" rx="3" fill="none" stroke="#FFFFFF" strokeOpacity="0.35" />
      <rect x="6" y="6" width="4" height="4" fill="#FFB000" />
    </svg>
  )
}
