import { ApiEmitter } from './ApiEmitter'

/** The desktop's own convention for a start in the dark: `GTK_THEME=Adwaita:dark`. */
const systemIsDark = process.env.GTK_THEME?.endsWith(':dark') ?? false

class NativeTheme extends ApiEmitter {
  shouldUseDarkColors = systemIsDark
  shouldUseHighContrastColors = false
  /** A contrast theme, which draws pages in its own colours. */
  inForcedColorsMode = false
  shouldUseInvertedColorScheme = false
  prefersReducedTransparency = false
  private source: 'system' | 'light' | 'dark' = 'system'

  constructor() {
    super('NativeTheme')
  }

  get themeSource(): 'system' | 'light' | 'dark' {
    return this.source
  }

  set themeSource(source: 'system' | 'light' | 'dark') {
    this.source = source
    const isDark = source === 'system' ? systemIsDark : source === 'dark'
    if (isDark === this.shouldUseDarkColors) return
    this.shouldUseDarkColors = isDark
    this.emit('updated')
  }
}

export const nativeTheme = new NativeTheme()
