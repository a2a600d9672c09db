/*
 * Holds the catalogue of amenities, grouped for display, and changes a venue's list of them. The
 * groups are the single source of order: they are flattened into one catalogue, and `withAmenity`
 * walks through that to build each new list. Moving an entry here therefore changes both what is
 * shown and the order in which slugs are returned.
 */
import {
  mdiBicycle,
  mdiBowlOutline,
  mdiCarChildSeat,
  mdiCardsPlayingOutline,
  mdiDog,
  mdiDoorClosed,
  mdiHumanBabyChangingTable,
  mdiImageFilterHdr,
  mdiMicrophone,
  mdiMusicNote,
  mdiParking,
  mdiPowerPlugOutline,
  mdiRadiator,
  mdiSmoking,
  mdiSnowflake,
  mdiTelevision,
  mdiToilet,
  mdiToyBrickOutline,
  mdiUmbrellaBeachOutline,
  mdiWheelchair,
  mdiWheelchairAccessibility,
  mdiWifi,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'

/**
 * The slug is what lists of amenities are compared by, so renaming one makes `withAmenity` drop
 * the old slug from lists that still hold it.
 */
interface Amenity {
  /** What the venue's record keeps. */
  slug: string
  /**
   * A key, not a text: the words are looked up in the labels of the language in use.
   */
  label: LabelKey
  icon: string
}

/** What a venue offers beside food, in the order in which guests read it. */
export const venueAmenityGroups: readonly {
  key: string
  label: LabelKey
  items: readonly Amenity[]
}[] = [
  {
    key: 'family',
    label: 'VAMEN_G_FAMILY',
    items: [
      { slug: 'high_chair', label: 'VAMEN_HIGH_CHAIR', icon: mdiCarChildSeat },
      { slug: 'changing_table', label: 'VAMEN_CHANGING_TABLE', icon: mdiHumanBabyChangingTable },
      { slug: 'play_corner', label: 'VAMEN_PLAY_CORNER', icon: mdiToyBrickOutline },
    ],
  },
  {
    key: 'pets',
    label: 'VAMEN_G_PETS',
    items: [
      { slug: 'dogs_allowed', label: 'VAMEN_DOGS_ALLOWED', icon: mdiDog },
      { slug: 'dog_bowl', label: 'VAMEN_DOG_BOWL', icon: mdiBowlOutline },
    ],
  },
  {
    key: 'access',
    label: 'VAMEN_G_ACCESS',
    items: [
      { slug: 'step_free', label: 'VAMEN_STEP_FREE', icon: mdiWheelchairAccessibility },
      { slug: 'accessible_wc', label: 'VAMEN_ACCESSIBLE_WC', icon: mdiToilet },
      { slug: 'accessible_parking', label: 'VAMEN_ACCESSIBLE_PARKING', icon: mdiWheelchair },
    ],
  },
  {
    key: 'space',
    label: 'VAMEN_G_SPACE',
    items: [
      { slug: 'terrace', label: 'VAMEN_TERRACE', icon: mdiUmbrellaBeachOutline },
      { slug: 'heated_terrace', label: 'VAMEN_HEATED_TERRACE', icon: mdiRadiator },
      { slug: 'air_conditioning', label: 'VAMEN_AC', icon: mdiSnowflake },
      { slug: 'smoking_area', label: 'VAMEN_SMOKING', icon: mdiSmoking },
      { slug: 'private_room', label: 'VAMEN_PRIVATE_ROOM', icon: mdiDoorClosed },
      { slug: 'scenic_view', label: 'VAMEN_VIEW', icon: mdiImageFilterHdr },
    ],
  },
  {
    key: 'practical',
    label: 'VAMEN_G_PRACTICAL',
    items: [
      // Kept in the record as `wifiMode`, never in its list of amenities.
      { slug: 'wifi', label: 'VAMEN_WIFI', icon: mdiWifi },
      { slug: 'parking', label: 'VAMEN_PARKING', icon: mdiParking },
      { slug: 'bike_rack', label: 'VAMEN_BIKE_RACK', icon: mdiBicycle },
      { slug: 'power_outlets', label: 'VAMEN_OUTLETS', icon: mdiPowerPlugOutline },
    ],
  },
  {
    key: 'fun',
    label: 'VAMEN_G_FUN',
    items: [
      { slug: 'live_music', label: 'VAMEN_LIVE_MUSIC', icon: mdiMusicNote },
      { slug: 'sports_tv', label: 'VAMEN_SPORTS_TV', icon: mdiTelevision },
      { slug: 'table_games', label: 'VAMEN_GAMES', icon: mdiCardsPlayingOutline },
      { slug: 'karaoke', label: 'VAMEN_KARAOKE', icon: mdiMicrophone },
    ],
  },
]

/**
 * Flattened group by group, so it runs from `high_chair` to `karaoke`. The groups themselves leave
 * no trace in it.
 */
const venueAmenityCatalogue = venueAmenityGroups.flatMap(({ items }) => items)

/** The list with one more or one fewer, in the catalogue's order whatever was touched first. */
export function withAmenity(amenities: readonly string[], changed: string, on: boolean): string[] {
  // Filters the catalogue rather than the given list, which is left unchanged. With `['karaoke',
  // 'dogs_allowed']` and `terrace` switched on, the result is `['dogs_allowed', 'terrace',
  // 'karaoke']`. The changed slug follows `on` alone, so switching on what is there already adds
  // no second one, and switching off what is absent does nothing. Slugs that the catalogue doesn't
  // know are left out of the result, also when they were in the list before.
  return venueAmenityCatalogue
    .map(({ slug }) => slug)
    .filter((slug) => (slug === changed ? on : amenities.includes(slug)))
}
