/*
 * Draws the Back button, the program's mark and name, and the search box; the bare frame keeps
 * only the mark and name. The bar holds no state: each edit goes out through `onSearchChange` and
 * shows once the caller passes it back as `search`. Enter and Escape are handled here, on the box
 * itself.
 */
import { Button, SearchBox, Tooltip } from '@fluentui/react-components'
import { ArrowLeft16Regular } from '@fluentui/react-icons/svg/arrow-left'
import type { KeyboardEvent, RefObject } from 'react'
import { AppIcon } from './AppIcon'
import { ShellCopy } from './ShellCopy'
import styles from './TitleBar.module.css'

/** The id of the search box's input, by which Browse's keys know it. */
export const searchInputId = 'title-search'

interface TitleBarProps {
  appName: string
  bare: boolean
  /**
   * Only disables the button; `onBack` is handed to it either way.
   */
  canGoBack: boolean
  onBack: (() => void) | undefined
  /**
   * Picks the short placeholder for a narrow window.
   */
  rail: boolean
  /**
   * Undefined is shown as an empty text, which keeps the input controlled, and leaves out the
   * clear button.
   */
  search: string | undefined
  onSearchChange: ((text: string) => void) | undefined
  onSearchSubmit: ((text: string) => void) | undefined
  /**
   * Made by the caller, who focuses the input through it. It is null in the bare frame, which has
   * no box.
   */
  searchBox: RefObject<HTMLInputElement | null>
}

/** The window's title bar; the system draws its window buttons over the free space beside it. */
export function TitleBar(props: TitleBarProps) {
  const copy = ShellCopy.search

  // Enter submits the text as it stands, even an empty one, and leaves it in the box. Escape is
  // only taken while there is text to clear; in an empty box it keeps its usual effect.
  const onSearchKey = (event: KeyboardEvent<HTMLInputElement>) => {
    const text = event.currentTarget.value
    if (event.key === 'Enter') props.onSearchSubmit?.(text)
    if (event.key !== 'Escape' || !text) return
    // The box would empty itself too and report it a second time.
    event.preventDefault()
    props.onSearchChange?.('')
  }

  return (
    <header className={styles.bar}>
      {!props.bare && (
        <Tooltip content={ShellCopy.back} relationship="label">
          <Button
            className={styles.back}
            appearance="subtle"
            icon={<ArrowLeft16Regular />}
            disabled={!props.canGoBack}
            onClick={props.onBack}
          />
        </Tooltip>
      )}
      <span className={styles.mark}>
        <AppIcon />
      </span>
      <span className={styles.name}>{props.appName}</span>
      <div className={styles.room}>
        {!props.bare && (
          <div className={styles.search}>
            <SearchBox
              ref={props.searchBox}
              id={searchInputId}
              className={styles.box}
              aria-label={copy.name}
              placeholder={props.rail ? copy.shortPlaceholder : copy.placeholder}
              value={props.search ?? ''}
              onChange={(_, { value }) => props.onSearchChange?.(value)}
              onKeyDown={onSearchKey}
              dismiss={props.search ? { 'aria-label': copy.clear } : null}
            />
          </div>
        )}
      </div>
    </header>
  )
}
