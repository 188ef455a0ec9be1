import { useMutation, useQueryClient } from '@tanstack/react-query'
import { usersApi } from '@/session/operations'
import { PROFILE_QUERY_KEY } from '@/session/query-keys'
import { unwrapEnvelope } from '@/session/session-state'
import { isHttpRequestError } from '@/shared/api-errors'
import { isRecord } from '@/shared/record'
import { i18n } from '@/texts'

/** Changes the user's name or e-mail address. */
export function useUpdateMyProfile() {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: async (changes: { name: string } | { email: string }) => {
      const profile = unwrapEnvelope(await usersApi.updateMyUserProfile(changes))
      if (!profile) throw new Error('Profile update returned empty data')
      return profile
    },
    onSuccess: (profile) => cache.setQueryData(PROFILE_QUERY_KEY, profile),
  })
}

export function getProfileUpdateErrorMessage(error: unknown): string {
  const body = isHttpRequestError(error) ? error.response?.data : undefined
  const message = isRecord(body) && typeof body.message === 'string' ? body.message.trim() : ''
  return message || i18n.t('profile:updateError')
}
