/** A button that a view offers for its caller. */
export interface Action {
  label: string
  onClick: () => void
}
