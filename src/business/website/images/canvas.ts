/** Whatever is transparent in what is drawn on it stays white; in a JPEG it would turn black. */
export function createWhiteCanvas(width: number, height: number): CanvasRenderingContext2D {
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')
  if (!context) throw new Error('Canvas not supported')
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, width, height)
  return context
}

export function loadImage(url: string, failure = 'Failed to load image'): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error(failure))
    image.src = url
  })
}

export function encodeJpeg(canvas: HTMLCanvasElement, quality: number): Promise<Blob> {
  return new Promise((resolve, reject) => {
    canvas.toBlob((jpeg) => (jpeg ? resolve(jpeg) : reject(new Error('Failed to create image'))), 'image/jpeg', quality)
  })
}
