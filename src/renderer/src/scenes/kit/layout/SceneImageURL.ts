import { createContext } from 'react'

/** Turns an image's path into an address that the page may load. Without a provider no image is loaded. */
export const SceneImageURL = createContext<(path: string) => string | undefined>(() => undefined)
