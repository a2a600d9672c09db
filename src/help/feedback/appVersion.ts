import { isNative } from '@/core/api/device'
import { appBuild } from '@/core/config'

/** The build, and in the phone shell also that of the installed package around it. */
export async function appVersionText(): Promise<string> {
  if (!isNative()) return appBuild
  try {
    const { App } = await import('@capacitor/app')
    const { build } = await App.getInfo()
    return `${appBuild} · APK ${build}`
  } catch {
    return appBuild
  }
}
