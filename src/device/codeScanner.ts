import { Camera } from '@capacitor/camera'
import type { BrowserMultiFormatReader } from '@zxing/browser'
import { isNative } from '@/core/api/device'
import { ApiError, noAnswerCodes } from '@/core/api/errors'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'
import { prepareScanImage } from './scanImage'

/** Barcodes and square codes that staff meet, in the order in which the decoder looks for them. */
const formats = [
  'QR_CODE',
  'DATA_MATRIX',
  'AZTEC',
  'PDF_417',
  'EAN_13',
  'EAN_8',
  'UPC_A',
  'UPC_E',
  'CODE_128',
  'CODE_39',
  'CODE_93',
  'CODABAR',
  'ITF',
] as const

interface ScanResult {
  value: string
  format: (typeof formats)[number] | 'OTHER'
}

type Zxing = typeof import('@zxing/library')

interface Decoder {
  reader: BrowserMultiFormatReader
  zxing: Zxing
}

/** Reads barcodes and QR codes, from a photo or from the live camera. Failures carry a code. */
export function useCodeScanner() {
  let decoder: Promise<Decoder> | undefined

  function getDecoder(): Promise<Decoder> {
    decoder ??= loadDecoder().catch((error: unknown) => {
      // Without a connection just now; the next scan tries again.
      decoder = undefined
      const code = navigator.onLine ? noAnswerCodes.silent : noAnswerCodes.offline
      throw new ApiError(0, code, null, error)
    })
    return decoder
  }

  /** The code on a photo: as it is, then smaller, then grey with its contrast stretched. */
  async function scanFromImage(file: Blob): Promise<ScanResult> {
    const { reader, zxing } = await getDecoder()
    const photo = await fileToDataUrl(file)
    const versions = [
      () => photo,
      () => prepareScanImage(photo, { grey: false }),
      () => prepareScanImage(photo, { grey: true }),
    ]
    for (const version of versions) {
      const address = await version()
      const found = address && (await reader.decodeFromImageUrl(address).catch(() => null))
      if (found) return resultOf(found, zxing)
    }
    throw new Error('NO_CODE_DETECTED')
  }

  /**
   * Reports every code that the camera sees, until the returned function is called. A code held
   * before the camera is reported again and again.
   */
  async function scanFromCamera(
    video: HTMLVideoElement | null | undefined,
    onResult: (result: ScanResult) => void,
    onError?: (error: unknown) => void,
  ): Promise<() => void> {
    if (isNative() && !(await mayUseCamera())) {
      onError?.(new Error('CAMERA_PERMISSION_DENIED'))
      return () => undefined
    }
    if (!video) throw new Error('NO_VIDEO_ELEMENT')
    let stopped = false
    try {
      const { reader, zxing } = await getDecoder()
      const controls = await reader.decodeFromVideoDevice(undefined, video, (found, error) => {
        if (stopped) return
        if (found) onResult(resultOf(found, zxing))
        else if (error && !isMiss(error, zxing)) onError?.(error)
      })
      return () => {
        stopped = true
        controls.stop()
      }
    } catch (error) {
      onError?.(error)
      return () => undefined
    }
  }

  return { scanFromImage, scanFromCamera }
}

async function loadDecoder(): Promise<Decoder> {
  const [{ BrowserMultiFormatReader }, zxing] = await Promise.all([
    import('@zxing/browser'),
    import('@zxing/library'),
  ])
  const { BarcodeFormat, DecodeHintType } = zxing
  const hints = new Map<number, unknown>([
    [DecodeHintType.POSSIBLE_FORMATS, formats.map((format) => BarcodeFormat[format])],
    [DecodeHintType.TRY_HARDER, true],
  ])
  return { reader: new BrowserMultiFormatReader(hints), zxing }
}

/** A refusal ends the scan; a permission that cannot be asked for does not. */
async function mayUseCamera(): Promise<boolean> {
  try {
    const { camera } = await Camera.requestPermissions({ permissions: ['camera'] })
    return camera === 'granted' || camera === 'limited'
  } catch {
    return true
  }
}

function resultOf(
  found: { getText(): string; getBarcodeFormat(): number },
  { BarcodeFormat }: Zxing,
): ScanResult {
  return {
    value: found.getText(),
    format: scanFormatName(found.getBarcodeFormat(), BarcodeFormat),
  }
}

export function scanFormatName(
  format: number | string,
  names: Record<number, string> = {},
): ScanResult['format'] {
  const name = String(typeof format === 'number' ? (names[format] ?? format) : format).toUpperCase()
  return formats.find((known) => known === name) ?? 'OTHER'
}

/** A frame without a readable code is no failure. */
function isMiss(error: unknown, { NotFoundException, ChecksumException, FormatException }: Zxing) {
  return [NotFoundException, ChecksumException, FormatException].some(
    (miss) => error instanceof miss,
  )
}
