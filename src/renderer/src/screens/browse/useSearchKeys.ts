import { type RefObject, useEffect } from 'react'
import { SearchKeys } from '../../../../core/ui/browse/search/SearchKeys'
import { searchInputId } from '../../components/shell/TitleBar'

const steps: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1 }

/**
 * While something is typed into the title bar's search box, Up and Down lead through the rows of a screen and Enter
 * opens one. The rows are read off the page, so that the keys go by what the person sees.
 */
export function useSearchKeys(screen: RefObject<HTMLElement | null>, query: string, active: boolean): void {
  useEffect(() => {
    const container = screen.current
    return container && active && query.trim() ? listen(container) : undefined
  }, [screen, query, active])
}

function listen(container: HTMLElement): () => void {
  let selected: number | undefined

  const onKeyDown = (event: KeyboardEvent) => {
    if (!(event.target instanceof HTMLElement) || event.target.id !== searchInputId) return
    const rows = rowsOf(container)
    const step = steps[event.key]
    if (step !== undefined) {
      const next = SearchKeys.move(selected, step, rows.length)
      if (next === undefined) return
      event.preventDefault()
      selected = next
      applySelection(container, selected, true)
    } else if (event.key === 'Enter' && selected !== undefined && rows[selected]) {
      event.preventDefault()
      const opener = openerOf(rows[selected])
      // From the search box, what opens would not take the focus, and Back would not lead to the row.
      opener?.focus({ preventScroll: true })
      opener?.click()
    }
  }
  // An answer may bring other rows, and fewer.
  const onRows = () => {
    const { length } = rowsOf(container)
    if (selected !== undefined && selected >= length) selected = length > 0 ? length - 1 : undefined
    applySelection(container, selected)
  }

  const watcher = new MutationObserver(onRows)
  watcher.observe(container, { childList: true, subtree: true })
  document.addEventListener('keydown', onKeyDown)
  return () => {
    document.removeEventListener('keydown', onKeyDown)
    watcher.disconnect()
    applySelection(container, undefined)
  }
}

function rowsOf(container: HTMLElement): HTMLElement[] {
  return [...container.querySelectorAll<HTMLElement>('.ty-list-row')]
}

function openerOf(row: HTMLElement | undefined): HTMLElement | null | undefined {
  return row?.querySelector<HTMLElement>('.ty-list-row__open')
}

function applySelection(container: HTMLElement, selected: number | undefined, scroll = false): void {
  const row = selected === undefined ? undefined : rowsOf(container)[selected]
  for (const other of container.querySelectorAll('[data-selected]')) {
    if (other !== row) other.removeAttribute('data-selected')
  }
  row?.setAttribute('data-selected', '')
  // The focus stays in the search box, where a screen reader would say nothing of the row.
  const opener = openerOf(row)
  const box = document.getElementById(searchInputId)
  if (opener) box?.setAttribute('aria-activedescendant', opener.id)
  else box?.removeAttribute('aria-activedescendant')
  if (scroll) row?.scrollIntoView({ block: 'nearest' })
}
