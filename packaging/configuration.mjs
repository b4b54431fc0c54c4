// What the packages are called and what they hold, as electron-builder takes it.

const installed = '/opt/Tallyfin/tallyfin --ozone-platform=x11'

/**
 * @param {object} build
 * @param {string} [build.feed] where installed programs find updates; the build must carry the same address
 * @param {string} [build.standIn] a folder with the stand-in runtime, where the real one can't be had
 * @param {string} [build.windowsParts] a folder with what only packages for Windows hold, where this isn't Windows
 */
export function configuration({ feed, standIn, windowsParts }) {
  return {
    appId: 'com.tallyfin.windows',
    directories: { output: standIn ? 'out/trial' : 'out/release', buildResources: 'out/packaging' },
    npmRebuild: false,
    files: [
      'package.json',
      'out/{main,preload,renderer}/**',
      '!out/renderer/licenses.txt',
      // What comes with the packages that are loaded at run time, and is never loaded itself.
      '!**/*.{map,ts,mts,cts,c,cc,h,hh,inc,S,asm,def,lib}',
      '!node_modules/{sentry,oxc-parser,@oxc-parser,@oxc-project,@sentry/bundler-plugins}{,/**}',
      '!node_modules/**/{esm,build/esm}/**',
      '!node_modules/**/*.mjs',
      '!node_modules/koffi/{doc,lib,vendor}{,/**}',
      '!node_modules/@koromix/*/musl_*{,/**}',
      ...(windowsParts
        ? ['!node_modules/@koromix/koffi-linux-*{,/**}', { from: windowsParts, to: 'node_modules/@koromix' }]
        : []),
    ],
    // Libraries of the system load only from real files.
    asarUnpack: ['**/*.node'],
    // Beside those of the runtime, for people to read.
    extraFiles: [{ from: 'out/renderer/licenses.txt', to: 'LICENSES.libraries.txt' }],
    extraResources: [{ from: 'resources', to: '.', filter: ['**/*', '!drawings{,/**}'] }],
    // Here and not with a target: only so does the program learn where its updates are kept.
    publish: feed ? { provider: 'generic', url: feed } : null,
    protocols: { name: 'Tallyfin', schemes: ['tallyfin'] },

    nsis: {
      include: 'packaging/installer.nsh',
      // biome-ignore lint/suspicious/noTemplateCurlyInString: electron-builder fills it in.
      artifactName: 'Tallyfin-Setup-${version}.${ext}',
    },
    appx: {
      // These three are as the Store gives them.
      identityName: 'Tallyfin',
      publisher: 'CN=Tallyfin',
      publisherDisplayName: 'Tallyfin',
      applicationId: 'Tallyfin',
      backgroundColor: '#000000',
      customExtensionsPath: 'packaging/store-extensions.xml',
      minVersion: '10.0.19041.0',
      publish: null,
    },

    linux: { icon: 'resources/icons/linux/512x512.png', category: 'Utility', syncDesktopName: true },
    toolsets: { appimage: '1.0.3' },
    // biome-ignore lint/suspicious/noTemplateCurlyInString: electron-builder fills it in.
    appImage: { artifactName: 'Tallyfin-${version}-${arch}.${ext}' },
    deb: {
      // Its update file would take the place of the AppImage's.
      publish: null,
      synopsis: 'Companion for live sport',
      executableArgs: ['--ozone-platform=x11'],
      desktop: {
        entry: { Actions: 'QuickView;Quit;' },
        desktopActions: {
          QuickView: { Name: 'Quick view', Exec: `${installed} --route=flyout` },
          Quit: { Name: 'Quit Tallyfin', Exec: `${installed} --exit` },
        },
      },
      depends: standIn ? ['chromium'] : libraries,
    },

    // Only the real runtime reads archives, and has the switches that keep the program from being run as another.
    ...(standIn ? { electronDist: standIn, asar: false } : { electronFuses }),
  }
}

/** This takes the place of electron-builder's own list, which lacks the last three. */
const libraries = [
  'libgtk-3-0',
  'libnotify4',
  'libnss3',
  'libxss1',
  'libxtst6',
  'xdg-utils',
  'libatspi2.0-0',
  'libuuid1',
  'libsecret-1-0',
  'libgbm1',
  'libx11-xcb1',
  // The first is its name since Ubuntu 24.04 and Debian 13.
  'libasound2t64 | libasound2',
]

const electronFuses = {
  runAsNode: false,
  enableNodeOptionsEnvironmentVariable: false,
  enableNodeCliInspectArguments: false,
  onlyLoadAppFromAsar: true,
}
