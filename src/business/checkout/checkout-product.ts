import { CheckoutProductType } from '@/shared/lib/api/openapi/enumerations'

/** What is being bought. */
export interface CheckoutProduct {
  productType: CheckoutProductType
  productId: string
}

export const MAX_PRODUCT_ID_LENGTH = 64

const RETURN_PATHS: Record<CheckoutProductType, string> = { SMS_PACKAGE: '/settings/sms' }

/** Where a purchase leads back to when nothing says what it was about. */
export const DEFAULT_CHECKOUT_RETURN_PATH = RETURN_PATHS.SMS_PACKAGE

export const getCheckoutReturnPath = (productType: CheckoutProductType): string => RETURN_PATHS[productType]

/** The one address through which other screens start a purchase. */
export function buildCheckoutUrl({ productType, productId }: CheckoutProduct): string {
  const query = new URLSearchParams({ productType, productId, returnTo: getCheckoutReturnPath(productType) })
  return `/payment/checkouts/new?${query}`
}

export function parseCheckoutProduct(query: URLSearchParams): CheckoutProduct | null {
  const productType = Object.values(CheckoutProductType).find((type) => type === query.get('productType'))
  const productId = query.get('productId')?.trim()
  return productType && productId && productId.length <= MAX_PRODUCT_ID_LENGTH ? { productType, productId } : null
}

export const isSameProduct = (a: CheckoutProduct, b: CheckoutProduct): boolean =>
  a.productType === b.productType && a.productId === b.productId
