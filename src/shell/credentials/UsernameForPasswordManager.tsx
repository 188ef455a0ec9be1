/** Lets the phone keep a password under its number, and offer it again. Nobody sees it. */
export function UsernameForPasswordManager({ identifier }: { identifier: string }) {
  return <input type="text" name="username" autoComplete="username" value={identifier} readOnly hidden />
}
