import { Capacitor, registerPlugin } from '@capacitor/core'

interface LaunchScreenPlugin {
  ready: () => Promise<void>
}

/** Tells the phone's shell that the app can be seen, so that it takes its launch picture away. */
export function markLaunchScreenReady(): void {
  if (!Capacitor.isPluginAvailable('LaunchScreen')) return
  registerPlugin<LaunchScreenPlugin>('LaunchScreen')
    .ready()
    .catch(() => {})
}
