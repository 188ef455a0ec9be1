import { App } from '@capacitor/app'

/** Tells whenever the app comes back to the foreground of the phone. */
export function startAndroidRuntime(onForeground: () => void): void {
  void App.addListener('resume', onForeground)
}
