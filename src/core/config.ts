/** Settings that the page brings along (`/config.js`), so that one build serves every installation. */
interface RuntimeConfig {
  /** Base address of the platform server; empty means the page's own address. */
  apiBase: string
  appVersion: string
  /** Language and region of a device on which nobody has chosen any, such as "pl-PL". */
  languageCountry: string
  /** Origin of the public site that may frame the application for demonstrations. */
  demoParentOrigin: string
  /** Host name that invitation links carry when it is not the page's own. */
  staffHost: string
  /** Public page for venues that want to join the platform. */
  joinUrl: string
  /** Address of the platform's public site, where new venues send their application. */
  siteUrl: string
  /** Page of a messaging service that takes a text to send in the query `text`. */
  messagingUrl: string
  /** Address of the public help site; empty means the page's own address. */
  helpBaseUrl: string
  /** Address of the folder with the phone application's newest package; empty: none is offered. */
  packageUrl: string
  /** Address of a map's pictures, with {z}, {x} and {y} in it. */
  mapTiles: string
  /** Whom a map has to name for its pictures. */
  mapAttribution: string
  /** Address of a public service that finds addresses. */
  geocoder: string
  /** Page that shows a point on a map; it takes the point in the query `q`. */
  webMap: string
  /** Page that leads to a place; the query with the destination follows it. */
  directions: string
  /** Where the state's system verifies invoices: their codes begin with it, then "/invoice/". */
  invoiceVerification: string
  /** Address of the public application for guests, without a slash at the end. */
  defaultGuestBase: string
  /** First name of the host on which staff use this application ("panel" of panel.example.com). */
  staffHostLabel: string
  /** What stands in its place on the host of the guests' application. */
  guestHostLabel: string
  /** Last line of a venue's poster: the platform's public address, as people read it. */
  posterBrandLine: string
}

declare global {
  interface Window {
    runtimeConfig?: Partial<RuntimeConfig>
  }
}

const defaults: RuntimeConfig = {
  apiBase: '',
  appVersion: '',
  languageCountry: 'pl-PL',
  demoParentOrigin: '',
  staffHost: '',
  joinUrl: '',
  siteUrl: '',
  messagingUrl: '',
  helpBaseUrl: '',
  packageUrl: '',
  mapTiles: '/outside/tiles/{z}/{x}/{y}.png',
  mapAttribution: '',
  geocoder: '/outside/geocoder',
  webMap: '/outside/map',
  directions: '/outside/directions',
  invoiceVerification: 'https://ksef.example',
  defaultGuestBase: 'https://menu.example',
  staffHostLabel: 'panel',
  guestHostLabel: 'menu',
  posterBrandLine: 'menu.example',
}

export function runtimeConfig(): RuntimeConfig {
  return { ...defaults, ...globalThis.window?.runtimeConfig }
}

/** Identity of this build, shown in the drawer's footer and on the settings page. */
const appTitle = 'morentaQesh'
const appRelease = '0.1.18'
export const appBuild = '2126'
export const appIdentity = `${appTitle} ${appRelease} · build ${appBuild}`
