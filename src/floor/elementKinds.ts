/*
 * Gives each kind of floor element its title, starting size, icon and colour, and finds them by
 * the type a record carries. The table is keyed by `ElementKind`, so a kind added there doesn't
 * compile until it has a look here.
 */
import {
  mdiCamera,
  mdiCancel,
  mdiDoor,
  mdiDotsCircle,
  mdiGlassCocktail,
  mdiMusicClefTreble,
  mdiShapeOutline,
  mdiWindowClosed,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'
import type { ElementKind } from './records'

interface ElementKindLook {
  /**
   * A key for the labels, not the text itself.
   */
  title: LabelKey
  /** Size of a newly placed one. */
  width: number
  /**
   * In plan units, like the width; doors and windows are 40 deep, the same as `wallThickness`.
   */
  height: number
  icon: string
  colour: string
}

export const floorElementKinds: Record<ElementKind, ElementKindLook> = {
  door: { title: 'ELEM_DOOR', width: 200, height: 40, icon: mdiDoor, colour: '#8d6e63' },
  window: {
    title: 'ELEM_WINDOW',
    width: 200,
    height: 40,
    icon: mdiWindowClosed,
    colour: '#4fc3f7',
  },
  bar_counter: {
    title: 'ELEM_BAR_COUNTER',
    width: 240,
    height: 56,
    icon: mdiGlassCocktail,
    colour: '#5d4037',
  },
  stage: {
    title: 'ELEM_STAGE',
    width: 200,
    height: 120,
    icon: mdiMusicClefTreble,
    colour: '#7e57c2',
  },
  column: { title: 'ELEM_COLUMN', width: 40, height: 40, icon: mdiDotsCircle, colour: '#9e9e9e' },
  dead_zone: {
    title: 'ELEM_DEAD_ZONE',
    width: 160,
    height: 120,
    icon: mdiCancel,
    colour: '#90a4ae',
  },
  camera: { title: 'ELEM_CAMERA', width: 56, height: 56, icon: mdiCamera, colour: '#26a69a' },
  other: { title: 'ELEM_OTHER', width: 100, height: 60, icon: mdiShapeOutline, colour: '#78909c' },
}

/**
 * The same table under a looser type: any string may be looked up, and the result may be
 * undefined.
 */
const looks: Partial<Record<string, ElementKindLook>> = floorElementKinds

/** The look of an element; a kind this build doesn't know is drawn as "other". */
export function elementLook(type: string): ElementKindLook {
  return looks[type] ?? floorElementKinds.other
}
