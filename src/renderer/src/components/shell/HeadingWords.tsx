import { type ReactNode, useId } from 'react'

/**
 * The words of a heading that is given the focus. Some screen readers pass over a heading of plain text where the last
 * place has gone, as with every new page; the id makes the words an object of their own to them.
 */
export function HeadingWords({ children }: { children: ReactNode }) {
  return <span id={useId()}>{children}</span>
}
