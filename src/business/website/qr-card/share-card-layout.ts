/** The card's measures, in pixels of its canvas. */
export interface ShareCardLayout {
  width: number
  height: number
  qrSize: number
  qrBoxPadding: number
  roundedXlRadius: number
  contentWidth: number
  contentCenterX: number
  titleFontSize: number
  titleLineHeight: number
  descriptionFontSize: number
  descriptionLineHeight: number
  poweredByFontSize: number
  poweredByLineHeight: number
  sectionGap: number
  footerGap: number
  minVerticalPadding: number
  dotSpacing: number
  dotRadius: number
}

export interface ShareCardContent {
  businessName: string
  description: string
  poweredBy: string
}

/** The card is designed as wide as a phone, and drawn large enough to be printed. */
const DESIGN_WIDTH = 360
const CARD_WIDTH = 1440

export const scaleToCard = (length: number, width: number): number => Math.round((length * width) / DESIGN_WIDTH)

export const shareCardFont = (weight: 400 | 700, size: number): string => `${weight} ${size}px IRANSansX, sans-serif`

/** Upright, in the proportions of a sheet of paper. The title's size is a design length. */
export function getShareCardLayout(titleSize: number): ShareCardLayout {
  const s = (length: number) => scaleToCard(length, CARD_WIDTH)
  return {
    width: CARD_WIDTH,
    height: s(509),
    qrSize: s(232),
    qrBoxPadding: s(6),
    roundedXlRadius: s(20),
    contentWidth: s(320),
    contentCenterX: CARD_WIDTH / 2,
    titleFontSize: s(titleSize),
    titleLineHeight: s(titleSize * 1.5),
    descriptionFontSize: s(13),
    descriptionLineHeight: s(22),
    poweredByFontSize: s(11),
    poweredByLineHeight: s(18),
    sectionGap: s(14),
    footerGap: s(24),
    minVerticalPadding: s(28),
    dotSpacing: s(18),
    dotRadius: s(1.5),
  }
}
