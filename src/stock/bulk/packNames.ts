/** What goods are packed in when they are bought, in the order in which lists offer it. */
export const packNames = [
  'PACK_SHRINK',
  'PACK_SACK',
  'PACK_CARTON',
  'PACK_CRATE',
  'PACK_PACK',
  'PACK_BOX',
  'PACK_TRAY',
  'PACK_ROLL',
  'PACK_CANISTER',
  'PACK_BUCKET',
  'PACK_BUNDLE',
] as const

export type PackName = (typeof packNames)[number]
