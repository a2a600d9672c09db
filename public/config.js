// Settings of this installation. Change them here; the built application needs no new build.
window.runtimeConfig = {
  // Address of the platform server, without a slash at the end. Empty: the address this page came from.
  apiBase: '',
  appVersion: '2126-dev',
  // Language and country of a device on which nobody has chosen any.
  languageCountry: 'pl-PL',
  // The one public site that may frame the application for demonstrations, such as 'https://example.com'.
  demoParentOrigin: '',
  // Host name that invitation links carry when it is not this page's own.
  staffHost: '',
  // Public page on which a venue can ask to join the platform.
  joinUrl: '',
  // Address of the platform's public site, without a slash at the end.
  siteUrl: '',
  // Where printed documents go when a browser can't share them: a page that takes the query "text".
  messagingUrl: '',
  // Address of the public help site, without a slash at the end. Empty: the address this page came from.
  helpBaseUrl: '',
  // Folder that holds the phone application's newest package with its version.json, without a slash at
  // the end. Empty: nobody is told of new packages.
  packageUrl: '',
  // Where maps get their pictures from, and whom they name for them.
  mapTiles: '/outside/tiles/{z}/{x}/{y}.png',
  mapAttribution: '',
  // A public service that finds addresses, without a slash at the end; it is asked at "/search".
  geocoder: '/outside/geocoder',
  // A public map that opens in a window of its own: a page that takes the query "q" with a point.
  webMap: '/outside/map',
  // A public map that leads couriers to their guests: a page that takes the query "destination".
  directions: '/outside/directions',
  // Where the state's system verifies invoices, without a slash at the end: the codes on them lead there.
  invoiceVerification: 'https://ksef.example',
  // The public application for guests, without a slash at the end: codes on tables lead there.
  defaultGuestBase: 'https://menu.example',
  // Where staff work on panel.example.com and guests order on menu.example.com, these two tell them apart.
  staffHostLabel: 'panel',
  guestHostLabel: 'menu',
  // Last line of a venue's poster: the platform's public address.
  posterBrandLine: 'menu.example',
}
