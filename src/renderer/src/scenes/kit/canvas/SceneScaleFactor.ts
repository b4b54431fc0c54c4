import { createContext } from 'react'

/** How much the scene frame around a view enlarges it, so that canvases keep as many pixels as are shown. */
export const SceneScaleFactor = createContext(1)
