import type { BrowserContext } from 'playwright'
import { onTestFinished, vi } from 'vitest'
import { serveApplication } from './server.ts'
import { JourneyVenue } from './venue.ts'

/**
 * A venue whose days pass when the test says so. One clock, which stands still in between, holds for
 * its devices and for its server, which runs in the test's own process and serves nobody else.
 */
export class PassingDays extends JourneyVenue {
  private readonly devices = new Set<BrowserContext>()

  static async beginningAt(moment: string): Promise<PassingDays> {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(moment) })
    const { appUrl, close } = await serveApplication()
    onTestFinished(async () => {
      await close()
      vi.useRealTimers()
    })
    return new PassingDays(appUrl)
  }

  /** Moves the clock; pages that are open learn the time when they next look at it. */
  async itIs(moment: string) {
    vi.setSystemTime(new Date(moment))
    const devices = [...this.devices]
    await Promise.all(devices.map((device) => device.clock.setSystemTime(new Date())))
  }

  protected override async prepareDevice(device: BrowserContext) {
    this.devices.add(device)
    device.on('close', () => this.devices.delete(device))
    await device.clock.setSystemTime(new Date())
  }
}
