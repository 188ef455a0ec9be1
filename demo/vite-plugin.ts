import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { type Connect, type Plugin, runnerImport } from 'vite'

const folder = fileURLToPath(new URL('.', import.meta.url))

/** The salon's code is loaded when a server needs it, so that builds and tests don't wait for it. */
async function openSalon() {
  const resolve = { alias: { '@': `${folder}../src` } }
  const { module } = await runnerImport<typeof import('./app')>(`${folder}app.ts`, { resolve })
  return getRequestListener(module.createDemoApp().fetch, { overrideGlobalObjects: false })
}

/** Puts the demo salon behind the app's own address, in the dev server and in the preview of the built app. */
export function demoSalon(): Plugin {
  let salon: ReturnType<typeof openSalon>
  const open = () => {
    salon = openSalon()
    // A salon that doesn't compile answers its own requests with the error; the app's server lives on.
    salon.catch((error) => console.error(error))
  }
  const mount = ({ middlewares }: { middlewares: Connect.Server }) => {
    open()
    middlewares.use((request, response, next) => {
      if (!/^\/(v1|__demo)(\/|$|\?)/.test(request.url ?? '')) return next()
      salon.then((answer) => answer(request, response)).catch(next)
    })
  }
  return {
    name: 'demo-salon',
    // Payment addresses name a host that doesn't exist. The app's guard stays as it is; only the step after it differs.
    load: (id) =>
      id.endsWith('/src/business/gateway/leave-for-payment.ts')
        ? readFile(`${folder}payments/leave-for-demo-gateway.ts`, 'utf8')
        : null,
    configureServer(server) {
      mount(server)
      server.watcher.on('change', (file) => {
        if (file.startsWith(folder)) open()
      })
    },
    configurePreviewServer: mount,
  }
}
