import { systemPreferences, type TitleBarOverlayOptions } from 'electron'
import type { SystemInfo } from '../../shared/SystemInfo'
import { accentHex } from '../system/readings'

type Look = Pick<SystemInfo, 'theme' | 'highContrast' | 'backdropMaterials'>

export interface ContrastColours {
  window: string
  windowText: string
}

/** The page's own base surface and text, on which the caption buttons sit. */
const surface = { light: '#F3F3F3', dark: '#202020' }
const text = { light: '#1B1B1B', dark: '#FFFFFF' }
const clear = '#00000000'

/** The system's caption buttons over the page's title bar. */
export function titleBarOverlayFor(
  look: Look,
  contrast: ContrastColours | undefined,
): Required<TitleBarOverlayOptions> {
  const height = 48
  if (look.highContrast && contrast) {
    return { color: contrast.window, symbolColor: contrast.windowText, height }
  }
  return { color: appWindowBackground(look), symbolColor: text[look.theme], height }
}

/** What the window shows before its page has painted. */
export function appWindowBackground({ theme, backdropMaterials }: Look): string {
  return backdropMaterials ? clear : surface[theme]
}

/** The contrast theme's colours, which only Windows tells. */
export function readContrastColours(): ContrastColours | undefined {
  if (process.platform !== 'win32') return undefined
  try {
    return {
      window: accentHex(systemPreferences.getColor('window')) ?? '#000000',
      windowText: accentHex(systemPreferences.getColor('window-text')) ?? '#FFFFFF',
    }
  } catch {
    return undefined
  }
}
