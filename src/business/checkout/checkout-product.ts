import { CheckoutProductType } from '@/shared/lib/api/openapi/enumerations'

/** What is being bought. */
export interface CheckoutProduct {
  productType: CheckoutProductType
  productId: string
}

const MAX_PRODUCT_ID_LENGTH = 64

const RETURN_PATHS: Record<CheckoutProductType, string> = { SMS_PACKAGE: '/settings/sms' }

/** Where a purchase leads back to when nothing says what it was about. */
export const DEFAULT_CHECKOUT_RETURN_PATH = RETURN_PATHS.SMS_PACKAGE

export const getCheckoutReturnPath = (productType: CheckoutProductType): string => RETURN_PATHS[productType]

export const CHECKOUT_PATH = '/payment/checkouts/new'

/**
 * The one address through which other screens start a purchase. Whoever lacked credit for a group message has the way
 * back to it in the address of the page that she buys on.
 */
export function buildCheckoutUrl(
  product: CheckoutProduct,
  returnTo = getCheckoutReturnPath(product.productType),
): string {
  const { productType, productId } = product
  return `${CHECKOUT_PATH}?${new URLSearchParams({ productType, productId, returnTo })}`
}

/** The page that sells the product, as the address may give it: with a query of its own, and never another page. */
export function readReturnPath(query: URLSearchParams, { productType }: CheckoutProduct): string {
  const path = getCheckoutReturnPath(productType)
  const wanted = query.get('returnTo')
  return wanted?.startsWith(`${path}?`) ? wanted : path
}

export function parseCheckoutProduct(query: URLSearchParams): CheckoutProduct | null {
  const productType = Object.values(CheckoutProductType).find((type) => type === query.get('productType'))
  const productId = query.get('productId')?.trim()
  return productType && productId && productId.length <= MAX_PRODUCT_ID_LENGTH ? { productType, productId } : null
}

export const isSameProduct = (a: CheckoutProduct, b: CheckoutProduct): boolean =>
  a.productType === b.productType && a.productId === b.productId
