import { z } from 'zod'

// The page's policy forbids compiled code: the library would try it once and leave an error in the console.
z.config({ jitless: true })

export { z }
