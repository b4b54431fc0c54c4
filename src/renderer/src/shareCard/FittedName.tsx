import { useLayoutEffect, useRef } from 'react'

const fullSize = 51
const smallest = 0.5

/** A name on one line, drawn smaller where it has no room. One that is still too long at half its size is cut. */
export function FittedName(props: { text: string; isFitted: boolean; className: string }) {
  const { text, isFitted, className } = props
  const name = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another name, or the same in another face.
  useLayoutEffect(() => {
    const element = name.current!
    element.style.fontSize = `${fullSize}px`
    const share = element.clientWidth / element.scrollWidth
    // Where there is no room at all, nothing has been laid out yet.
    if (share > 0 && share < 1) element.style.fontSize = `${Math.max(smallest, share) * fullSize}px`
    // The last fraction of a pixel isn't worth the end of a name.
    element.style.textOverflow = share < smallest ? 'ellipsis' : 'clip'
  }, [text, isFitted])
  return (
    <div ref={name} className={className}>
      {text}
    </div>
  )
}
