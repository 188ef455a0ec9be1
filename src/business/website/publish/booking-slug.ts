/*
 * Validates the typed booking address, after trimming it.
 */
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

/**
 * The lookahead limits the whole length to 3–50. The rest wants runs of letters or digits joined
 * by single hyphens, so 'a-b' passes while 'my--salon' and '-salon' fail.
 */
const SLUG = /^(?=.{3,50}$)[a-zA-Z0-9]+(?:-[a-zA-Z0-9]+)*$/

/** The empty text removes the address. */
export const bookingSlugSchema = z.object({
  slug: z
    .string()
    .trim()
    .refine((slug) => slug === '' || SLUG.test(slug), i18n.t('booking:website.slugInvalid')),
})
