import { Radio, RadioGroup } from '@fluentui/react-components'
import styles from './ChoiceGroup.module.css'

export interface Choice<Value extends string> {
  value: Value
  name: string
  /** What it brings, under its name. */
  line?: string
  /** Stands beside the name. */
  tag?: string | undefined
}

interface ChoiceGroupProps<Value extends string> {
  /** The element that names the group, or its name. */
  labelledBy?: string
  label?: string
  choices: readonly Choice<Value>[]
  /** Without one, nothing is ticked. */
  value: Value | undefined
  onChoose: (value: Value) => void
  /** A click on the ticked choice counts too: the tick may stand for something near it. */
  takesTicked?: boolean
  /** Side by side, for short names. */
  inline?: boolean
}

/** One choice of a few, with what each brings. Enter stays with the page, which goes on. */
export function ChoiceGroup<Value extends string>(props: ChoiceGroupProps<Value>) {
  const { labelledBy, label, choices, value, onChoose, takesTicked, inline } = props
  return (
    <RadioGroup
      className={styles.group}
      aria-labelledby={labelledBy}
      aria-label={label}
      layout={inline ? 'horizontal' : 'vertical'}
      value={value ?? ''}
      onChange={(_, data) => onChoose(data.value as Value)}
    >
      {choices.map((choice) => (
        <Radio
          key={choice.value}
          className={styles.choice}
          value={choice.value}
          label={<Words {...choice} />}
          onClick={() => {
            if (takesTicked && choice.value === value) onChoose(choice.value)
          }}
        />
      ))}
    </RadioGroup>
  )
}

function Words({ name, line, tag }: Choice<string>) {
  return (
    <>
      <span className={styles.name}>{name}</span>
      {tag && <span className={styles.tag}> {tag}</span>}
      {line && <span className={styles.line}>{line}</span>}
    </>
  )
}
