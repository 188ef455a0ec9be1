// The app and the demo salon on one address.
import { ensureInstalled, root } from './machine.mjs'

await ensureInstalled()
const { createServer } = await import('vite')
const server = await createServer({ root, mode: 'demo', logLevel: 'warn' })
await server.listen()
const { owner, signInCode } = await server.ssrLoadModule('/demo/accounts.ts')

console.log(`
  The salon is open:  ${server.resolvedUrls.local[0]}

  Mobile number       ${owner.phone}
  Password            ${owner.password}
  Sign-in code        ${signInCode}

  Everything lives in memory and starts afresh next time. Ctrl+C closes it.
`)
