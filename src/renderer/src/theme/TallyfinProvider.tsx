import { FluentProvider } from '@fluentui/react-components'
import { type ReactNode, useLayoutEffect, useMemo } from 'react'
import { accentShades } from './accent'
import { textOn } from './colours'
import { type ColorScheme, useColorScheme } from './preferences'
import { buildThemes } from './themes'

/** Draws a page in the system's theme and the person's accent colour. */
export function TallyfinProvider(props: { accent?: string; theme?: ColorScheme; children: ReactNode }) {
  const { scheme, forcedColours } = useColorScheme(props.theme)
  const pair = useMemo(() => accentShades(props.accent), [props.accent])
  const themes = useMemo(() => buildThemes(pair), [pair])

  // On the root element, since menus and tooltips are drawn outside the provider's.
  useLayoutEffect(() => {
    const { style } = document.documentElement
    if (forcedColours) {
      style.removeProperty('--accent')
      style.removeProperty('--text-on-accent')
    } else {
      style.setProperty('--accent', pair[scheme])
      style.setProperty('--text-on-accent', textOn(pair[scheme]))
    }
  }, [scheme, forcedColours, pair])

  return (
    <FluentProvider className="ty-provider" theme={themes[forcedColours ? 'contrast' : scheme]}>
      {props.children}
    </FluentProvider>
  )
}
