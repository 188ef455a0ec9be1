import type { Page } from '@playwright/test'

/** The header with which a camera says that it was held upright: show this turned a quarter clockwise. */
const HELD_UPRIGHT = Buffer.from('ffe1002245786966000049492a0008000000010012010300010000000600000000000000', 'hex')

async function paint(page: Page, type: string, [width, height]: [number, number], left: string, right: string) {
  const address = await page.evaluate(
    ({ type, width, height, halves }) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height })
      const context = canvas.getContext('2d')
      if (!context) throw new Error('No canvas')
      for (const [index, colour] of halves.entries()) {
        context.fillStyle = colour
        context.fillRect((index * width) / 2, 0, width / 2, height)
      }
      return canvas.toDataURL(type)
    },
    { type, width, height, halves: [left, right] },
  )
  return Buffer.from(address.slice(address.indexOf(',') + 1), 'base64')
}

/** Twelve megapixels that lie on their side in the file. Upright, red is above blue. */
export async function portraitPhoto(page: Page) {
  const jpeg = await paint(page, 'image/jpeg', [4000, 3000], 'red', 'blue')
  const buffer = Buffer.concat([jpeg.subarray(0, 2), HELD_UPRIGHT, jpeg.subarray(2)])
  return { name: 'portrait.jpg', mimeType: 'image/jpeg', buffer }
}

/** Red beside nothing. */
export async function transparentPicture(page: Page) {
  const buffer = await paint(page, 'image/png', [600, 400], 'red', 'transparent')
  return { name: 'logo.png', mimeType: 'image/png', buffer }
}

/** The picture's own proportions, and its pixels at the given width. */
export async function readPicture(page: Page, address: string, width: number) {
  const { bytes, height } = await page.evaluate(
    async ([src, width]) => {
      const image = Object.assign(new Image(), { src })
      await image.decode()
      const height = Math.round((width * image.naturalHeight) / image.naturalWidth)
      const context = new OffscreenCanvas(width, height).getContext('2d')
      if (!context) throw new Error('No canvas')
      context.drawImage(image, 0, 0, width, height)
      const { data } = context.getImageData(0, 0, width, height)
      return { height, bytes: btoa(Array.from(data, (byte) => String.fromCharCode(byte)).join('')) }
    },
    [address, width] as const,
  )
  const data = new Uint8ClampedArray(Buffer.from(bytes, 'base64'))
  /** Red, green and blue, each on or off. */
  const colourAt = (x: number, y: number) =>
    [...data.slice(4 * (y * width + x)).slice(0, 3)].map((value) => Math.round(value / 255))
  return { data, width, height, colourAt }
}
