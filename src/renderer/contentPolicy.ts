import { loadEnv, type Plugin } from 'vite'

/** Lets the pages load pictures from the service that the build names. */
export function contentPolicy(): Plugin {
  let service: string | undefined
  return {
    name: 'content-policy',
    configResolved(config) {
      service = loadEnv(config.mode, config.envDir || config.root, 'MAIN_VITE_').MAIN_VITE_SERVER_BASE_URL
    },
    transformIndexHtml: (html) =>
      html.replace("img-src 'self' data:", (images) =>
        service ? `${images} ${new URL(service).origin}` : images,
      ),
  }
}
