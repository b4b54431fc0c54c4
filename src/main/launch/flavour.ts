import { describeArguments } from './LaunchTarget'

/** How this build was made and is installed. */
export type BuildFlavour = 'installer' | 'store' | 'deb' | 'appimage'

export interface FlavourRules {
  updatesItself: boolean
  setsAppUserModelId: boolean
  writesToastRegistry: boolean
  /** The AppImage does so with its desktop files instead. */
  registersLinkScheme: boolean
  startWithWindows: 'runKey' | 'manifestTask' | 'linuxAutostart'
  writesDesktopEntry?: boolean
}

const rules: Record<BuildFlavour, FlavourRules> = {
  installer: {
    updatesItself: true,
    setsAppUserModelId: true,
    writesToastRegistry: true,
    registersLinkScheme: true,
    startWithWindows: 'runKey',
  },
  store: {
    updatesItself: false,
    setsAppUserModelId: false,
    writesToastRegistry: false,
    registersLinkScheme: false,
    startWithWindows: 'manifestTask',
  },
  deb: {
    updatesItself: false,
    setsAppUserModelId: false,
    writesToastRegistry: false,
    registersLinkScheme: true,
    startWithWindows: 'linuxAutostart',
    writesDesktopEntry: false,
  },
  appimage: {
    updatesItself: true,
    setsAppUserModelId: false,
    writesToastRegistry: false,
    registersLinkScheme: false,
    startWithWindows: 'linuxAutostart',
    writesDesktopEntry: true,
  },
}

export function flavourRules(flavour: BuildFlavour): FlavourRules {
  return rules[flavour]
}

export function flavourOf(
  platform: string,
  isStorePackage: boolean | undefined,
  appImage: string | undefined,
): BuildFlavour {
  if (platform === 'linux') return appImage ? 'appimage' : 'deb'
  return isStorePackage ? 'store' : 'installer'
}

/**
 * The AppImage that the program runs from. A program started inside another one's AppImage inherits
 * its variables, but its executable never lies in that mount.
 */
export function appImagePath(
  environment: Readonly<Record<string, string | undefined>>,
  executable: string,
): string | undefined {
  const mount = environment.APPDIR?.replace(/\/+$/, '')
  if (!mount?.startsWith('/') || !executable.startsWith(`${mount}/`)) return undefined
  return environment.APPIMAGE?.startsWith('/') ? environment.APPIMAGE : undefined
}

/** Read once, as the program loads. */
export const runningAppImage =
  process.platform === 'linux' ? appImagePath(process.env, process.execPath) : undefined
export const runningFlavour = flavourOf(process.platform, process.windowsStore, runningAppImage)

/** Under which name notifications appear. */
export interface AppIdentity {
  appUserModelId: string
  /** A build keeps it for good: Windows delivers a notification's click to this class. */
  toastActivatorCLSID: string
  displayName: string
}

const installed: AppIdentity = {
  appUserModelId: 'com.tallyfin.windows',
  toastActivatorCLSID: '{6B1F4C8E-2D57-4E0A-9C63-8A1D5E7F3B42}',
  displayName: 'Tallyfin',
}

const development: AppIdentity = {
  appUserModelId: 'com.tallyfin.windows.development',
  toastActivatorCLSID: '{D94A7E15-83C2-4F6B-B0E8-57C2F1A96D30}',
  displayName: 'Tallyfin (development)',
}

/** The Store package's manifest declares it. */
export const storeToastActivatorCLSID = '{3E8C05B7-F461-4A9D-8E27-C5B90D1476FA}'
/** The Store package's task that Windows runs at sign-in; the program never switches it. */
export const storeStartupTaskId = 'TallyfinStartup'

export function identityFor(isPackaged: boolean): AppIdentity {
  return isPackaged ? installed : development
}

/** What the process takes as its own at load. */
export interface IdentityPlan {
  appUserModelId?: string
  toastActivatorCLSID: string
}

export function identityPlanFor(flavour: BuildFlavour, identity: AppIdentity): IdentityPlan {
  if (flavour === 'store') return { toastActivatorCLSID: storeToastActivatorCLSID }
  const { appUserModelId, toastActivatorCLSID } = identity
  return rules[flavour].setsAppUserModelId ? { appUserModelId, toastActivatorCLSID } : { toastActivatorCLSID }
}

/** Where Windows reads an unpackaged program's notification name and icon. */
export function appUserModelIdKey(identity: AppIdentity): string {
  return `HKCU\\Software\\Classes\\AppUserModelId\\${identity.appUserModelId}`
}

/** The arguments of the three "reg.exe" runs that write the notification identity. */
export function appUserModelIdRegistration(identity: AppIdentity, iconPath: string): string[][] {
  const write = (name: string, type: string, data: string) => [
    'add',
    appUserModelIdKey(identity),
    '/v',
    name,
    '/t',
    type,
    '/d',
    data,
    '/f',
  ]
  return [
    write('DisplayName', 'REG_EXPAND_SZ', identity.displayName),
    write('IconUri', 'REG_EXPAND_SZ', iconPath),
    write('CustomActivator', 'REG_SZ', identity.toastActivatorCLSID),
  ]
}

export interface StartFacts {
  version: string
  isPackaged: boolean
  flavour: BuildFlavour
  isStorePackage: boolean | undefined
  executable: string
  dataFolder: string
  /** Without the executable itself. */
  args: readonly string[]
  appImage: string | undefined
}

/** What the log says first. */
export function startLines(facts: StartFacts): string[] {
  const { version, executable, dataFolder, args } = facts
  return [
    `Started Tallyfin ${version}: executable ${executable}, data folder ${dataFolder}, arguments ${describeArguments(args)}`,
    flavourLine(facts),
  ]
}

function flavourLine({ flavour, isPackaged, appImage, isStorePackage }: StartFacts): string {
  const flag = `(Store package: ${isStorePackage === true})`
  switch (flavour) {
    case 'deb':
      return isPackaged
        ? 'Flavour: the deb package.'
        : `Flavour: run from the source, as ${development.displayName}.`
    case 'appimage':
      return `Flavour: the AppImage at ${appImage ?? 'an unknown path'}.`
    case 'installer':
      return `Flavour: the installer build ${flag}.`
    case 'store':
      return `Flavour: the Microsoft Store package ${flag}. The Store updates it, the app user model id is the package's own, the manifest declares tallyfin:// and the toast activator ${storeToastActivatorCLSID}, no registry key is written, and Windows starts it at sign-in through the manifest's startup task ${storeStartupTaskId}, which the app never switches.`
  }
}
