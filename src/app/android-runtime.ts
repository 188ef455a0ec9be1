import { App } from '@capacitor/app'

/** Tells whenever the app comes back to the foreground of the phone, and lets its Back leave the app from the first page. */
export function startAndroidRuntime(onForeground: () => void): void {
  void App.addListener('resume', onForeground)
  void App.addListener('backButton', ({ canGoBack }) => (canGoBack ? history.back() : void App.minimizeApp()))
}
