import { type ReactNode, useEffect, useId, useRef, useState } from 'react'
import styles from './AppShell.module.css'
import { HeadingWords } from './HeadingWords'
import { NavigationPane } from './NavigationPane'
import { type Section, ShellCopy } from './ShellCopy'
import { TitleBar } from './TitleBar'
import { useKeptFocus } from './useKeptFocus'

/** Below this width the pane folds to a rail of icons; the style sheets fold at the same one. */
const railBelow = 760

export interface AppShellProps {
  selected: Section
  onNavigate: (section: Section) => void
  canGoBack?: boolean
  onBack?: () => void
  title?: string | undefined
  /** Which page the title names. Each has a heading of its own: one that kept the focus would not be read out again. */
  page?: string
  search?: string
  /** Every edit of the search box. */
  onSearchChange?: (text: string) => void
  /** Enter in the search box. */
  onSearchSubmit?: (text: string) => void
  banner?: ReactNode
  children: ReactNode
  appName?: string
  /** The welcome's frame: nothing to navigate with. */
  bare?: boolean
  /** Lets the content take the window's whole width. */
  wide?: boolean
}

/** The main window's frame: title bar, navigation pane and the current screen. */
export function AppShell(props: AppShellProps) {
  const { canGoBack = false, onBack, appName = ShellCopy.appName, bare = false } = props
  const shell = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLElement>(null)
  const searchBox = useRef<HTMLInputElement>(null)
  const [rail, setRail] = useState(false)
  useKeptFocus(content)

  useEffect(() => {
    const observer = new ResizeObserver(([entry]) => setRail(entry!.contentRect.width < railBelow))
    observer.observe(shell.current!)
    return () => observer.disconnect()
  }, [])

  useEffect(() => {
    const goBack = canGoBack && !bare ? onBack : undefined
    const onKey = (event: KeyboardEvent) => {
      if ((event.ctrlKey || event.metaKey) && (event.key === 'f' || event.key === 'k')) {
        event.preventDefault()
        searchBox.current?.focus()
        searchBox.current?.select()
      } else if (goBack && isBackKey(event) && !isModalOpen()) {
        event.preventDefault()
        goBack()
      } else if (goBack && event.key === 'BrowserBack' && !isModalOpen()) {
        goBack()
      }
    }
    const onMouseUp = (event: MouseEvent) => {
      if (!goBack || event.button !== 3 || isModalOpen()) return
      event.preventDefault()
      goBack()
    }
    window.addEventListener('keydown', onKey)
    window.addEventListener('mouseup', onMouseUp)
    return () => {
      window.removeEventListener('keydown', onKey)
      window.removeEventListener('mouseup', onMouseUp)
    }
  }, [canGoBack, onBack, bare])

  return (
    <div ref={shell} className={styles.shell} data-bare={bare || undefined}>
      <TitleBar
        appName={appName}
        bare={bare}
        canGoBack={canGoBack}
        onBack={onBack}
        rail={rail}
        search={props.search}
        onSearchChange={props.onSearchChange}
        onSearchSubmit={props.onSearchSubmit}
        searchBox={searchBox}
      />
      {!bare && (
        <NavigationPane name={appName} rail={rail} selected={props.selected} onNavigate={props.onNavigate} />
      )}
      <main ref={content} className={styles.content} tabIndex={-1}>
        {/* By its id an object to screen readers, which can't have the focus: a list that comes late into the region itself
            would draw the reader into it. */}
        <div id={useId()} className={styles.column} data-wide={props.wide || undefined}>
          {props.title && (
            <h1 key={props.page} className={styles.title} tabIndex={-1}>
              <HeadingWords>{props.title}</HeadingWords>
            </h1>
          )}
          {props.banner && <div className={styles.banners}>{props.banner}</div>}
          {props.children}
        </div>
      </main>
    </div>
  )
}

function isBackKey(event: KeyboardEvent): boolean {
  if (event.key === 'ArrowLeft') return event.altKey
  return event.key === 'Backspace' && !isEditable(event.target)
}

/** What lies behind a dialog stays as it is. */
function isModalOpen(): boolean {
  return document.querySelector('[aria-modal="true"]') !== null
}

function isEditable(target: EventTarget | null): boolean {
  return (
    target instanceof HTMLElement &&
    (target.isContentEditable || target.matches('input:not([type=checkbox], [type=radio]), textarea, select'))
  )
}
