import { useState } from 'react'

/** The value, or the last there was: what is on its way out keeps what it showed. */
export function useLastKnown<Value extends object>(value: Value | undefined): Value | undefined {
  const [last, setLast] = useState(value)
  if (value && value !== last) setLast(value)
  return value ?? last
}
