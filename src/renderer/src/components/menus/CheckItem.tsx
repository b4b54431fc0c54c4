import { MenuItem } from '@fluentui/react-components'
import { Checkmark20Regular } from '@fluentui/react-icons/svg/checkmark'
import type { ReactNode } from 'react'

interface CheckItemProps {
  children: ReactNode
  isTicked: boolean
  disabled?: boolean
  onClick: () => void
  'aria-describedby'?: string | undefined
}

export function CheckItem({ isTicked, ...item }: CheckItemProps) {
  return (
    <MenuItem
      role="menuitemcheckbox"
      aria-checked={isTicked}
      icon={isTicked ? <Checkmark20Regular /> : {}}
      {...item}
    />
  )
}
