import { type ComponentType, useEffect, useState } from 'react'
import { ViewCopy } from '../../components/ViewCopy'
import { Loading } from '../remote/Loading'
import { warn } from '../warn'

export type Load<Props> = () => Promise<ComponentType<Props>>

/** So long nothing stands in a view's room: most come sooner, and a sign would only flash. */
const patienceMs = 500

const loaded = new WeakMap<object, unknown>()

interface Options<Props> {
  load: Load<Props>
  props: Props
  /** It comes over other views, and keeps nobody waiting. */
  isExtra?: boolean
}

/**
 * Draws a view whose code is loaded when it is first shown. One that can't be loaded is tried again when the person
 * comes back to it.
 */
export function OnDemand<Props extends object>({ load, props, isExtra }: Options<Props>) {
  const View = loaded.get(load) as ComponentType<Props> | undefined
  const [, drawAgain] = useState({})
  const [late, setLate] = useState<Load<Props>>()

  useEffect(() => {
    if (loaded.has(load)) return
    const timer = setTimeout(() => setLate(() => load), patienceMs)
    load()
      .then(
        (view) => {
          loaded.set(load, view)
          drawAgain({})
        },
        (error) => {
          setLate(undefined)
          warn(error, 'The screen could not be loaded: ')
        },
      )
      .finally(() => clearTimeout(timer))
    return () => clearTimeout(timer)
  }, [load])

  if (View) return <View {...props} />
  return late === load && !isExtra && <Loading label={ViewCopy.loading} />
}
