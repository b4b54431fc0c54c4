import { type ComponentType, useEffect, useState } from 'react'
import { warn } from '../warn'

export type Load<Props> = () => Promise<ComponentType<Props>>

const loaded = new WeakMap<object, unknown>()

/**
 * Draws a view whose code is loaded when it is first shown; until then it takes no room. One that can't be loaded is
 * tried again when the person comes back to it.
 */
export function OnDemand<Props extends object>({ load, props }: { load: Load<Props>; props: Props }) {
  const View = loaded.get(load) as ComponentType<Props> | undefined
  const [, drawAgain] = useState({})

  useEffect(() => {
    if (loaded.has(load)) return
    load().then(
      (view) => {
        loaded.set(load, view)
        drawAgain({})
      },
      (error) => warn(error, 'The screen could not be loaded: '),
    )
  }, [load])

  return View && <View {...props} />
}
