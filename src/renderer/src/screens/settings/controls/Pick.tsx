import { Select } from '@fluentui/react-components'
import { pickRules } from '../../../../../core/ui/settings/WaitingPick'
import type { CardIds } from '../../../components/settings/CardWords'
import { useWaitingPick } from './useWaitingPick'

export interface PickOption<Value extends string | number> {
  value: Value
  label: string
  /** Only shown while it is the current one, never offered. */
  hidden?: boolean
}

interface PickProps<Value extends string | number> {
  /** Of the card whose setting it is. */
  ids: CardIds
  value: Value
  options: readonly PickOption<Value>[]
  onChange: (value: Value) => void
  disabled?: boolean | undefined
  /** Its own name, where its card has several. */
  label?: string | undefined
}

const rules = pickRules<string | number>(Object.is)

/** One choice of several. It shows the last pick before the main process has taken it: arrow keys go on from there. */
export function Pick<Value extends string | number>(props: PickProps<Value>) {
  const { ids, value, options, onChange, disabled, label } = props
  const [pick, setPick] = useWaitingPick(rules, value)
  const choose = (text: string) => {
    const chosen = options.find((option) => String(option.value) === text)
    if (!chosen) return
    setPick(rules.picked(pick, chosen.value))
    onChange(chosen.value)
  }
  return (
    <Select
      aria-label={label}
      aria-labelledby={label === undefined ? ids.titleId : undefined}
      aria-describedby={ids.descriptionId}
      value={String(pick?.last ?? value)}
      disabled={disabled}
      onChange={(_, data) => choose(data.value)}
    >
      {options.map((option) => (
        <option key={option.value} value={String(option.value)} hidden={option.hidden}>
          {option.label}
        </option>
      ))}
    </Select>
  )
}
