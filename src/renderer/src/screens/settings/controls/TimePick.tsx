import { RenderText } from '../../../../../core/text/RenderText'
import { ClockStyle } from '../../../../../core/time/ClockStyle'
import { useSystem } from '../../../app/system/systemInfo'
import type { CardIds } from '../../../components/settings/CardWords'
import { Pick } from './Pick'

/** Minutes after midnight. */
export const halfHours: readonly number[] = Array.from({ length: 48 }, (_, index) => index * 30)

/** Writes a minute of the day as the person's clock does. */
export function useTimeLabel(): (minute: number) => string {
  const clock = useClockStyle()
  return (minute) => RenderText.time(Math.floor(minute / 60), minute % 60, clock)
}

export function useClockStyle(): ClockStyle {
  return ClockStyle.forLocale(useSystem().locale)
}

interface TimePickProps {
  ids: CardIds
  minute: number
  onChange: (minute: number) => void
  disabled?: boolean | undefined
  label?: string | undefined
}

/** A time of the day. One between the half hours can only come from the settings file, and shows as it is. */
export function TimePick({ minute, ...props }: TimePickProps) {
  const label = useTimeLabel()
  const options = halfHours.map((value) => ({ value, label: label(value) }))
  const stored = halfHours.includes(minute) ? [] : [{ value: minute, label: label(minute), hidden: true }]
  return <Pick {...props} value={minute} options={[...stored, ...options]} />
}
