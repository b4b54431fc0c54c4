import { loadEnv, type Plugin } from 'vite'
import { ServerConfig } from '../core/networking/ServerConfig'

/** Lets the pages load pictures from the service that the built program asks. */
export function contentPolicy(): Plugin {
  let service: string
  return {
    name: 'content-policy',
    configResolved({ mode, envDir, root }) {
      const { MAIN_VITE_SERVER_BASE_URL } = loadEnv(mode, envDir || root, 'MAIN_VITE_')
      service = new URL(ServerConfig.make(MAIN_VITE_SERVER_BASE_URL, false).baseURL).origin
    },
    transformIndexHtml: (html) => html.replace("img-src 'self' data:", (images) => `${images} ${service}`),
  }
}
