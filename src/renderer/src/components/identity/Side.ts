/** One side of a match or a table's row, in its colours. */
export interface Side {
  name: string
  /** "#RRGGBB" */
  primary: string
  /** The text colour that reads on it. */
  ink: string
  /** The address of the crest's image. */
  crest?: string | undefined
}
