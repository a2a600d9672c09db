interface Size {
  width: number
  height: number
}

/** How a picture lies behind the frame: enlarged, and moved away from its middle (px on screen). */
export interface Crop {
  zoom: number
  x: number
  y: number
}

export const centred: Crop = { zoom: 1, x: 0, y: 0 }
export const largestZoom = 4

/** How large the picture is drawn. Without a zoom it just covers the frame. */
export function cropScale(picture: Size, frame: Size, zoom: number): number {
  return Math.max(frame.width / picture.width, frame.height / picture.height) * zoom
}

/** The nearest crop that shows nothing but the picture. */
export function keepCovered(picture: Size, frame: Size, { zoom, x, y }: Crop): Crop {
  const scale = cropScale(picture, frame, zoom)
  const within = (offset: number, side: 'width' | 'height') => {
    const room = Math.max(0, (picture[side] * scale - frame[side]) / 2)
    return Math.min(Math.max(offset, -room), room)
  }
  return { zoom, x: within(x, 'width'), y: within(y, 'height') }
}

/** Puts a picture that stands in the middle of the frame where the crop has it. */
export function croppedStyle(picture: Size, frame: Size, { zoom, x, y }: Crop) {
  const scale = cropScale(picture, frame, zoom)
  return { transform: `translate(-50%, -50%) translate(${x}px, ${y}px) scale(${scale})` }
}

/** Enlarges around the middle of the frame, which keeps what it shows. */
export function zoomTo(picture: Size, frame: Size, crop: Crop, wanted: number): Crop {
  const zoom = Math.min(Math.max(wanted, 1), largestZoom)
  const grown = zoom / crop.zoom
  return keepCovered(picture, frame, { zoom, x: crop.x * grown, y: crop.y * grown })
}

/** The part of the picture that the frame shows, in the picture's own pixels. */
export function shownPart(picture: Size, frame: Size, { zoom, x, y }: Crop) {
  const scale = cropScale(picture, frame, zoom)
  const width = frame.width / scale
  const height = frame.height / scale
  return {
    left: picture.width / 2 - x / scale - width / 2,
    top: picture.height / 2 - y / scale - height / 2,
    width,
    height,
  }
}
