/*
 * Checks which texts the slug schema accepts, including the empty one and the longest of 50
 * characters, and that surrounding spaces are trimmed from the result.
 */
import { expect, test } from 'vitest'
import { bookingSlugSchema } from './booking-slug'

test.each(['a-b', ' my-salon ', 'Rose24', '', 'a'.repeat(50)])('"%s" is an address', (slug) => {
  expect(bookingSlugSchema.parse({ slug }).slug).toBe(slug.trim())
})

// Covers both length limits, misplaced or doubled hyphens, and characters outside Latin letters
// and digits.
test.each(['ab', '-salon', 'salon-', 'my--salon', 'my salon', 'a.b.c', 'سالن', 'a'.repeat(51)])(
  '"%s" is none',
  (slug) => {
    expect(bookingSlugSchema.safeParse({ slug }).success).toBe(false)
  },
)
