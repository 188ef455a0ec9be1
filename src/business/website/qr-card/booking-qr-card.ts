/*
 * Builds a printable JPEG card from the on-screen QR code, the business name, a description and a
 * closing line. downloadBookingQrCard runs the steps in order: load the fonts, fit the layout to
 * the texts, rasterize the code at the layout's size, draw, encode and save. Measuring and drawing
 * share the same wrapping functions and layout, which keeps the computed height true to what is
 * drawn. A change to the spacing in drawCard therefore needs the same change in
 * measureShareCardContent.
 */
import { saveFile } from '@/ui/device/save-file'
import { createWhiteCanvas, encodeJpeg, loadImage } from '../images/canvas'
import {
  drawCenteredLines,
  drawShareCardBackground,
  loadShareCardFonts,
  traceRoundedRect,
  wrapTextByWidth,
} from './share-card-drawing'
import {
  getShareCardLayout,
  type ShareCardContent,
  type ShareCardLayout,
  scaleToCard,
  shareCardFont,
} from './share-card-layout'

type Context = CanvasRenderingContext2D

const JPEG_QUALITY = 0.92
/**
 * Design lengths, which the layout scales by 1440 / 360 = 4, so titles range from 120 down to 64
 * canvas pixels.
 */
const TITLE_SIZES = { largest: 30, smallest: 16 }

/** Drawn anew at the card's size, not enlarged from the screen's. */
export async function rasterizeQrSvg(svg: SVGElement, side: number): Promise<HTMLCanvasElement> {
  // The serializer writes the namespace, without which the text would be no image.
  const text = new XMLSerializer().serializeToString(svg)
  const url = URL.createObjectURL(new Blob([text], { type: 'image/svg+xml;charset=utf-8' }))
  // The object URL is released whether loading succeeds or fails, but not before, since the image
  // is read from it.
  const image = await loadImage(url, 'Failed to load SVG').finally(() => URL.revokeObjectURL(url))
  const context = createWhiteCanvas(side, side)
  context.drawImage(image, 0, 0, side, side)
  return context.canvas
}

/** These leave their font set, so that the lines are drawn as they were measured. */
function wrapTitle(context: Context, { businessName }: ShareCardContent, layout: ShareCardLayout): string[] {
  context.font = shareCardFont(700, layout.titleFontSize)
  return wrapTextByWidth(context, businessName, layout.contentWidth)
}

function wrapDescription(context: Context, { description }: ShareCardContent, layout: ShareCardLayout): string[] {
  context.font = shareCardFont(400, layout.descriptionFontSize)
  return wrapTextByWidth(context, description, layout.contentWidth)
}

/**
 * The padding counts on both sides: 928 + 2 × 24 = 976 pixels.
 */
const getFrameSide = ({ qrSize, qrBoxPadding }: ShareCardLayout) => qrSize + 2 * qrBoxPadding

/**
 * Adds up the same heights that drawCard walks through. An empty title still counts as one line,
 * and an empty description drops its gap too. With one line each at title size 30: 180 + 56 + 88 +
 * 56 + 976 + 96 + 72 = 1524.
 */
export function measureShareCardContent(context: Context, content: ShareCardContent, layout: ShareCardLayout): number {
  const title = Math.max(1, wrapTitle(context, content, layout).length) * layout.titleLineHeight
  const description = wrapDescription(context, content, layout).length * layout.descriptionLineHeight
  const texts = title + layout.sectionGap + (description > 0 ? description + layout.sectionGap : 0)
  return texts + getFrameSide(layout) + layout.footerGap + layout.poweredByLineHeight
}

/** A long name is set smaller before it is broken, and a very long one makes the card taller: the code stays whole. */
function fitLayout(content: ShareCardContent): ShareCardLayout {
  // One pixel is enough, as this canvas measures text and is never drawn on.
  const ruler = createWhiteCanvas(1, 1)
  let size = TITLE_SIZES.largest
  // The size falls in steps of 2 until the name fits on one line or 16 is reached.
  while (size > TITLE_SIZES.smallest && wrapTitle(ruler, content, getShareCardLayout(size)).length > 1) size -= 2
  const layout = getShareCardLayout(size)
  // At size 16 with a one-line description, five title lines need 1824 + 2 × 112 = 2048 pixels,
  // more than the standard 2036, so the card grows by 12.
  const needed = measureShareCardContent(ruler, content, layout) + 2 * layout.minVerticalPadding
  return { ...layout, height: Math.max(layout.height, needed) }
}

/** Gives the position below the frame. */
export function drawQrFrame(context: Context, top: number, code: CanvasImageSource, layout: ShareCardLayout): number {
  const s = (length: number) => scaleToCard(length, layout.width)
  const side = getFrameSide(layout)
  const left = (layout.width - side) / 2
  traceRoundedRect(context, left, top, side, side, layout.roundedXlRadius)
  // save and restore confine the shadow to the white fill; otherwise the border and the code would
  // cast one too. The path isn't part of the saved state, so the stroke below still follows it.
  context.save()
  context.fillStyle = '#ffffff'
  context.shadowColor = 'rgba(0, 0, 0, 0.08)'
  context.shadowBlur = s(8)
  context.shadowOffsetY = s(2)
  context.fill()
  context.restore()
  context.strokeStyle = 'rgba(229, 229, 229, 0.9)'
  context.lineWidth = Math.max(1, s(1))
  context.stroke()
  // The code was rasterized at qrSize, so it is copied pixel for pixel and its edges stay sharp.
  context.drawImage(code, left + layout.qrBoxPadding, top + layout.qrBoxPadding, layout.qrSize, layout.qrSize)
  return top + side
}

function drawCard(content: ShareCardContent, code: CanvasImageSource, layout: ShareCardLayout): HTMLCanvasElement {
  const context = createWhiteCanvas(layout.width, layout.height)
  drawShareCardBackground(context, layout)
  const spare = layout.height - measureShareCardContent(context, content, layout)
  // Half of the spare height goes above the content, which centers it: (2036 − 1524) / 2 = 256.
  // The minimum padding is the floor.
  let y = Math.max(layout.minVerticalPadding, Math.round(spare / 2))
  // With this baseline y means the top of a line, as the height sums assume.
  context.textBaseline = 'top'

  context.fillStyle = '#1b1825'
  // wrapTitle runs as an argument, before the drawing, so its font is already set when the lines
  // are drawn. wrapDescription does the same below.
  y = drawCenteredLines(context, wrapTitle(context, content, layout), y, layout.titleLineHeight, layout)
  y += layout.sectionGap

  context.fillStyle = '#404040'
  const description = wrapDescription(context, content, layout)
  y = drawCenteredLines(context, description, y, layout.descriptionLineHeight, layout)
  if (description.length > 0) y += layout.sectionGap

  y = drawQrFrame(context, y, code, layout) + layout.footerGap

  context.fillStyle = '#737373'
  // The closing line isn't wrapped, so no helper sets its font and it must be set here.
  context.font = shareCardFont(400, layout.poweredByFontSize)
  drawCenteredLines(context, [content.poweredBy], y, layout.poweredByLineHeight, layout)
  return context.canvas
}

/** Saves the card that a salon prints and stands on its counter. */
export async function downloadBookingQrCard(
  svg: SVGElement,
  content: ShareCardContent,
  fileName = 'kavendo-booking-qr.jpg',
): Promise<void> {
  // This must come before fitLayout, which already measures text. The layout of the largest title
  // serves for any size, because the size in a font string doesn't affect which face is loaded.
  await loadShareCardFonts(getShareCardLayout(TITLE_SIZES.largest))
  const layout = fitLayout(content)
  const card = drawCard(content, await rasterizeQrSvg(svg, layout.qrSize), layout)
  saveFile(await encodeJpeg(card, JPEG_QUALITY), fileName)
}
