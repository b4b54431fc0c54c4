import { Field, Select } from '@fluentui/react-components'
import { useEffect, useRef } from 'react'
import type { CompetitionDetail } from '../../../../core/model/CompetitionDetail'
import { DetailCopy } from '../../../../core/ui/detail/DetailCopy'
import styles from './SeasonChoices.module.css'

/** Without a season it is the current one; without a stage, the season's latest. */
export interface SeasonPick {
  seasonId?: string | undefined
  stageId?: string | undefined
}

interface SeasonChoicesProps {
  detail: CompetitionDetail
  pick: SeasonPick
  /** The stages on screen may not be those of the picked season. */
  isBusy: boolean
  onPick: (pick: SeasonPick) => void
}

/** Which season and stage the page shows, where there are several. */
export function SeasonChoices({ detail, pick, isBusy, onPick }: SeasonChoicesProps) {
  const { seasons, season } = detail
  const { seasonId, stageId } = pick
  return (
    <>
      {seasons.length > 1 && (
        <Choice
          label={DetailCopy.season}
          usual={DetailCopy.currentSeason}
          options={seasons.map(({ id, label }) => ({ id, name: label }))}
          chosen={seasonId}
          onChoose={(seasonId) => onPick({ seasonId })}
        />
      )}
      {season.stages.length > 0 && (
        <Choice
          label={DetailCopy.stage}
          usual={DetailCopy.latestStage}
          options={season.stages}
          chosen={stageId}
          disabled={isBusy}
          onChoose={(stageId) => onPick({ seasonId, stageId })}
        />
      )}
    </>
  )
}

interface ChoiceProps {
  label: string
  /** What it reads while none is chosen. */
  usual: string
  options: readonly { id: string; name: string }[]
  chosen: string | undefined
  disabled?: boolean
  onChoose: (id: string | undefined) => void
}

function Choice({ label, usual, options, chosen, disabled = false, onChoose }: ChoiceProps) {
  const select = useRef<HTMLSelectElement>(null)
  const wasChosenHere = useRef(false)

  // A control that is disabled loses the focus, and with it the arrow keys their way through the options.
  useEffect(() => {
    if (disabled || !wasChosenHere.current) return
    wasChosenHere.current = false
    if (document.activeElement === document.body) select.current?.focus({ preventScroll: true })
  }, [disabled])

  return (
    <Field className={styles.choice} label={label}>
      <Select
        ref={select}
        value={chosen ?? ''}
        disabled={disabled}
        onChange={(_, { value }) => {
          wasChosenHere.current = true
          onChoose(value || undefined)
        }}
      >
        <option value="">{usual}</option>
        {options.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </Select>
    </Field>
  )
}
