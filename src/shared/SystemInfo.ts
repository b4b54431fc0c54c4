/** How the program runs on Linux's display servers. */
export interface LinuxDisplay {
  /** The person's session is a Wayland session. */
  waylandSession: boolean
  /** The program itself runs as a Wayland client. */
  nativeWayland: boolean
  /** The saved choice to run as a Wayland client. */
  waylandChoice: boolean
}

/** What the system says about looks, place and time. */
export interface SystemInfo {
  platform: 'win32' | 'darwin' | 'linux'
  appVersion: string
  theme: 'light' | 'dark'
  highContrast: boolean
  /** "#RRGGBB" in upper case; Linux has none. */
  accentColor?: string
  reducedMotion: boolean
  /** ISO 3166-1 alpha-2, upper case. */
  region?: string
  /** A canonical BCP 47 tag. */
  locale: string
  /** An IANA zone name. */
  timeZone: string
  /** Whether the system draws Mica and acrylic behind windows. */
  backdropMaterials: boolean
  linuxDisplay?: LinuxDisplay
}
