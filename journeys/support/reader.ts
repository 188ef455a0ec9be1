import type { Page } from '@playwright/test'

/** What the browser itself hands to a screen reader: a role or a text is found by Playwright also where no reader gets. */
export async function listen(page: Page) {
  const browser = await page.context().newCDPSession(page)
  const { nodes } = await browser.send('Accessibility.getFullAXTree')
  const heard = nodes.flatMap(({ ignored, name, role, backendDOMNodeId }) =>
    ignored ? [] : { role: role?.value, name: name?.value, backendNodeId: backendDOMNodeId },
  )
  return {
    /** What keeps two words on one line is heard as a blank. */
    texts: heard.filter(({ role }) => role === 'StaticText').map(({ name }) => String(name).replaceAll('\u00a0', ' ')),
    /** As a double tap on what was read last, wherever it lies. */
    async press(button: string) {
      const found = heard.find(({ role, name }) => role === 'button' && name === button)
      if (!found) throw new Error(`No reader finds "${button}".`)
      const { object } = await browser.send('DOM.resolveNode', { backendNodeId: found.backendNodeId })
      const click = 'function () { this.click() }'
      await browser.send('Runtime.callFunctionOn', { objectId: object.objectId, functionDeclaration: click })
    },
  }
}
