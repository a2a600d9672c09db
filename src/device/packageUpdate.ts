import { runtimeConfig } from '@/core/config'

const developmentBuild = 'dev'

/** Whether a newer package of the phone application is published. Fails when nobody can tell. */
export async function isPackageOutdated(packageFile: string): Promise<boolean> {
  const { packageUrl, appVersion } = runtimeConfig()
  const published = await fetch(`${packageUrl}/version.json?t=${Date.now()}`, { cache: 'no-store' })
  if (!published.ok) throw new Error(`HTTP ${published.status}`)
  const versions = (await published.json()) as Record<string, unknown>
  const newest = parseInt(String(versions[packageFile] || versions['version'] || ''), 10)
  if (!newest || !appVersion || appVersion === developmentBuild) return false
  return newest > ((await installedBuild()) || parseInt(appVersion, 10))
}

/** The build of the installed package around the application; 0 when the shell doesn't say. */
async function installedBuild(): Promise<number> {
  try {
    const { App } = await import('@capacitor/app')
    return parseInt((await App.getInfo()).build, 10) || 0
  } catch {
    return 0
  }
}
