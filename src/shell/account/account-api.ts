/*
 * Holds the account's writes: changing the name or e-mail address, confirming the address and
 * changing the password. The two hooks that alter the profile put the result into the query cache,
 * so readers of that entry see it without another request. Confirming takes two steps, first
 * asking for a code and then sending it back.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { HELD, QUIET, tellRefusal } from '@/session/error-toasts'
import { authOtpApi, authPasswordApi, usersApi } from '@/session/operations'
import { TRIED_ONCE } from '@/session/query-client'
import { PROFILE_QUERY_KEY } from '@/session/query-keys'
import { profileQuery } from '@/session/shared-queries'
import { readAfterFailure } from '@/session/writes/write-effects'
import { isHttpRequestError, isOutcomeUnknown } from '@/shared/lib/api/api-errors'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { isRecord } from '@/shared/record'
import { i18n } from '@/texts'

export type ProfileChanges = Partial<Record<'name' | 'email', string>>

export const PROFILE_WRITE_KEY = ['updateMyProfile']

/** Changes the user's name or e-mail address. The caller tells of a failure. */
export function useUpdateMyProfile() {
  const cache = useQueryClient()
  return useMutation({
    ...TRIED_ONCE,
    mutationKey: PROFILE_WRITE_KEY,
    // One after the other, so that an older answer never wins.
    scope: { id: 'my-profile' },
    mutationFn: async (changes: ProfileChanges) => {
      // An empty answer becomes an error, so onSuccess never puts an empty value over the cached
      // profile.
      const profile = unwrapEnvelope(await usersApi.updateMyUserProfile(changes, QUIET))
      if (!profile) throw new Error('Profile update returned empty data')
      return profile
    },
    onSuccess: (profile) => cache.setQueryData(PROFILE_QUERY_KEY, profile),
    onError: (error) => readAfterFailure(cache, error, [PROFILE_QUERY_KEY]),
  })
}

export function getProfileUpdateErrorMessage(error: unknown): string {
  // The server's own message comes first. The general text stands in when the error is no HTTP
  // error, the body is not a record or the message is blank, since spaces alone trim to an empty
  // string.
  const body = isHttpRequestError(error) ? error.response?.data : undefined
  const message = isRecord(body) && typeof body.message === 'string' ? body.message.trim() : ''
  return message || i18n.t('profile:updateError')
}

/** Sends a code to the user's e-mail address. */
export function useRequestEmailCode() {
  return useMutation({
    ...TRIED_ONCE,
    mutationFn: async () => {
      const { cooldown = 0 } = await authOtpApi.requestEmailCode()
      return { cooldown }
    },
  })
}

export function useConfirmEmail() {
  const cache = useQueryClient()
  return useMutation({
    ...TRIED_ONCE,
    mutationFn: async (code: string) => {
      try {
        await authOtpApi.confirmEmail({ code }, HELD)
      } catch (error) {
        // A staleTime of 0 makes the cached profile count as stale, so this asks the server
        // instead of repeating the old answer.
        const isVerified = () =>
          cache.fetchQuery({ ...profileQuery, staleTime: 0 }).then((user) => user?.isEmailVerified)
        // The code may have been accepted although the answer got lost. If the profile now says
        // verified, the mutation ends as a success. A failed check counts as not verified, and the
        // first error is the one that gets reported.
        if (isOutcomeUnknown(error) && (await isVerified().catch(() => false))) return
        tellRefusal(error)
        throw error
      }
    },
    onSuccess: () =>
      cache.setQueryData(profileQuery.queryKey, (profile) => profile && { ...profile, isEmailVerified: true }),
    onError: (error) => readAfterFailure(cache, error, [PROFILE_QUERY_KEY]),
  })
}

export function useChangePassword() {
  return useMutation({
    ...TRIED_ONCE,
    mutationFn: (passwords: { currentPassword: string; newPassword: string }) =>
      authPasswordApi.changePassword(passwords),
  })
}
