/** Cricket's stumps and bails, which the icon kit has none of. */
export function Stumps() {
  return (
    <svg width="16" height="16" fill="none" stroke="currentcolor" strokeLinecap="round" aria-hidden="true">
      <path d="M4 5v9.5M8 5v9.5M12 5v9.5M4 2.5h3M9 2.5h3" />
    </svg>
  )
}
