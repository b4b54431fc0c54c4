import type { ComponentType } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { Emitter } from '../../core/base/Emitter'
import { lookUp } from '../../core/base/lookUp'
import { LivePage } from './app/LivePage'
import { listenForNavigation } from './app/navigation/nav'
import { snapshotStore } from './app/snapshot/SnapshotStore'
import { startSystem } from './app/system/systemInfo'
import { warn } from './app/warn'
import { installSoundPlayer } from './audio/installSoundPlayer'
import { takeShareCardJobs } from './shareCard/heldJob'
import { TallyfinProvider } from './theme/TallyfinProvider'
import './theme/page.css'

const mainWindow = () => import('./app/AppRoot').then(({ AppRoot }) => AppRoot)

/** The page of each window, loaded by the window that shows it. Any other view is the main window's. */
const pages: Record<string, () => Promise<ComponentType>> = {
  app: mainWindow,
  bar: () => import('./app/bar/BarPage').then(({ BarPage }) => BarPage),
  flyout: () => import('./app/flyout/FlyoutPage').then(({ FlyoutPage }) => FlyoutPage),
  alarm: () => import('./app/alarm/AlarmPage').then(({ AlarmPage }) => AlarmPage),
  stream: () => import('./app/stream/StreamPage').then(({ StreamPage }) => StreamPage),
  scene: () => import('./app/scene/ScenePage').then(({ ScenePage }) => ScenePage),
}

Emitter.onFailure = (error) => warn(error, 'A listener failed: ')

const query = new URLSearchParams(location.search)
const view = query.get('view') ?? 'app'
// The stream's controls lie over a picture, and are dark in every theme.
const asked = view === 'stream' ? 'dark' : query.get('theme')
const theme = asked === 'light' || asked === 'dark' ? asked : undefined

const marks = document.documentElement.dataset
marks.view = view
if (theme) marks.theme = theme
if (navigator.userAgent.includes('Mac')) marks.platform = 'mac'

const element = document.getElementById('root')
// What was hidden behind a dialog is lost to Linux's screen reader: its arrow keys would be dead on the whole page.
if (navigator.userAgent.includes('Linux')) element?.setAttribute('data-tabster-never-hide', '')
// Nobody sees the sound page, and the main process calls it as soon as it has loaded.
if (view === 'audio') installSoundPlayer()
else if (view === 'share' && element) {
  takeShareCardJobs()
  const root = createRoot(element)
  void import('./shareCard/ShareCardPage').then(({ ShareCardPage }) => root.render(<ShareCardPage />))
} else if (view === 'gallery') {
  void drawGallery()
} else if (element) {
  startSystem()
  const page = lookUp(pages, view) ?? mainWindow
  snapshotStore.start(page === mainWindow || page === pages.flyout ? 'later' : 'never')
  // The main process sends a route it holds as soon as the document has loaded, drawn or not.
  if (page === mainWindow) listenForNavigation()
  // What fails is caught, logged and drawn again by the page itself.
  draw(createRoot(element, { onCaughtError: () => {} }), page)
}

/** The gallery lives on samples alone, and no window of the program opens it. */
async function drawGallery(): Promise<void> {
  const { Gallery } = await import('./gallery/Gallery')
  createRoot(element!).render(
    <TallyfinProvider theme={theme}>
      <Gallery />
    </TallyfinProvider>,
  )
}

/** Loads a page and draws it. One that can't be loaded is tried again at the next snapshot. */
function draw(root: Root, load: () => Promise<ComponentType>): void {
  load().then(
    (Page) =>
      root.render(
        <LivePage theme={theme}>
          <Page />
        </LivePage>,
      ),
    (error) => {
      warn(error, 'The page could not be loaded: ')
      const stop = snapshotStore.subscribe(() => {
        stop()
        draw(root, load)
      })
    },
  )
}
