/*
 * Holds the canvas helpers for the share card: font loading, text wrapping, the background,
 * centered lines and rounded boxes. The caller owns the context, and several helpers leave their
 * settings on it, such as fill style, direction, alignment or the current path. Fonts must be
 * loaded before wrapping, since wrapTextByWidth measures with whatever font the context has. The
 * background has to be painted before the content, because it covers the whole card.
 */
import { type ShareCardLayout, scaleToCard, shareCardFont } from './share-card-layout'

type Context = CanvasRenderingContext2D

const DOT_COLOR = 'rgba(244, 63, 94, 0.06)'
const GLOW_COLORS = {
  topRight: 'rgba(244, 63, 94, 0.55)',
  bottomLeft: 'rgba(79, 70, 229, 0.5)',
  middle: 'rgba(163, 163, 163, 0.35)',
  edge: 'rgba(255, 255, 255, 0)',
}
/**
 * Multiplies the alpha of the glow colors: the top right one ends up at 0.55 × 0.28 = 0.154 in its
 * center.
 */
const GLOW_OPACITY = 0.28

/** Text that is drawn before this is done would be measured and drawn in another face. */
export async function loadShareCardFonts(layout: ShareCardLayout): Promise<void> {
  const { fonts } = document
  // Where the font loading API is missing, the card is drawn without waiting.
  if (!fonts?.load) return
  await Promise.all([
    fonts.load(shareCardFont(700, layout.titleFontSize)),
    fonts.load(shareCardFont(400, layout.descriptionFontSize)),
    fonts.load(shareCardFont(400, layout.poweredByFontSize)),
  ])
}

/**
 * The one method that wrapping needs, so a plain object can take the place of a canvas context.
 */
interface TextMeasure {
  measureText: (text: string) => { width: number }
}

/** Breaks between any two characters, by the context's current font. */
export function wrapTextByWidth(context: TextMeasure, text: string, maxWidth: number): string[] {
  const lines: string[] = []
  let line = ''
  // Iterating a string goes by code points, so a surrogate pair such as an emoji isn't cut in two.
  for (const character of text.trim()) {
    // A line is closed when the next character would overflow it. The check for a non-empty line
    // gives a character wider than maxWidth a line of its own instead of pushing an empty one. At
    // 10 pixels a character and a width of 30, eight characters break into 3, 3 and 2.
    if (line && context.measureText(line + character).width > maxWidth) {
      lines.push(line)
      line = ''
    }
    line += character
  }
  // Blank text gives no lines at all, which callers use to leave out its gap.
  return line ? [...lines, line] : lines
}

export function fillShareCardGradient(context: Context, width: number, height: number): void {
  const gradient = context.createLinearGradient(0, 0, width, height)
  gradient.addColorStop(0, '#fff5f0')
  gradient.addColorStop(0.5, '#fdf4f9')
  gradient.addColorStop(1, '#eef0ff')
  context.fillStyle = gradient
  context.fillRect(0, 0, width, height)
}

/**
 * Starting half a spacing in leaves equal margins where the spacing divides the side: at 72 pixels
 * on a width of 1440, the 20 columns run from 36 to 1404.
 */
export function drawShareCardDots(context: Context, width: number, height: number, layout: ShareCardLayout): void {
  const { dotSpacing, dotRadius } = layout
  context.fillStyle = DOT_COLOR
  for (let x = dotSpacing / 2; x < width; x += dotSpacing) {
    for (let y = dotSpacing / 2; y < height; y += dotSpacing) {
      context.beginPath()
      context.arc(x, y, dotRadius, 0, 2 * Math.PI)
      context.fill()
    }
  }
}

/**
 * The color fades to full transparency at the radius and stays so beyond it, so the corners of the
 * filled square leave no visible edge.
 */
export function drawRadialGlow(context: Context, x: number, y: number, radius: number, color: string): void {
  const gradient = context.createRadialGradient(x, y, 0, x, y, radius)
  gradient.addColorStop(0, color)
  gradient.addColorStop(1, GLOW_COLORS.edge)
  context.fillStyle = gradient
  context.fillRect(x - radius, y - radius, 2 * radius, 2 * radius)
}

/**
 * The opaque gradient goes first, then the dots, then the glows over both. Positions scale with
 * the width; the lower left glow is measured from the bottom edge and the middle one is set by
 * proportion, so both move when a long name makes the card taller.
 */
export function drawShareCardBackground(context: Context, layout: ShareCardLayout): void {
  const { width, height } = layout
  const s = (length: number) => scaleToCard(length, width)
  fillShareCardGradient(context, width, height)
  drawShareCardDots(context, width, height, layout)
  // Restoring brings the opacity back, without which the texts and the code would be drawn faint
  // as well.
  context.save()
  context.globalAlpha = GLOW_OPACITY
  drawRadialGlow(context, width - s(40), s(50), s(90), GLOW_COLORS.topRight)
  drawRadialGlow(context, s(30), height - s(60), s(110), GLOW_COLORS.bottomLeft)
  drawRadialGlow(context, 0.55 * width, 0.45 * height, s(70), GLOW_COLORS.middle)
  context.restore()
}

/**
 * Centered alignment makes the x given to fillText the middle of the line.
 */
export function setCenteredRtlText(context: Context): void {
  context.direction = 'rtl'
  context.textAlign = 'center'
}

/** Gives the position below the last line. */
export function drawCenteredLines(
  context: Context,
  lines: readonly string[],
  top: number,
  lineHeight: number,
  layout: ShareCardLayout,
): number {
  // The vertical baseline isn't set here; `top` holds as the upper edge if the caller has set
  // textBaseline to 'top'.
  setCenteredRtlText(context)
  for (const [index, line] of lines.entries()) context.fillText(line, layout.contentCenterX, top + index * lineHeight)
  return top + lines.length * lineHeight
}

/** Leaves a closed path for the caller to fill or stroke. */
export function traceRoundedRect(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
): void {
  // A radius above half a side would make neighboring corners overlap: for a 100 by 100 box, 80 is
  // cut to 50.
  const corner = Math.min(radius, width / 2, height / 2)
  const [right, bottom] = [x + width, y + height]
  context.beginPath()
  // Starts after the top left corner and goes clockwise; each arcTo also draws the straight side
  // leading to its corner.
  context.moveTo(x + corner, y)
  context.arcTo(right, y, right, bottom, corner)
  context.arcTo(right, bottom, x, bottom, corner)
  context.arcTo(x, bottom, x, y, corner)
  context.arcTo(x, y, right, y, corner)
  context.closePath()
}
