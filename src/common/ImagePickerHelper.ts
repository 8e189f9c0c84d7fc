/** A part of a picture, in its own pixels. */
export type Area = { readonly x: number; readonly y: number; readonly width: number; readonly height: number };

/** The service's largest copy of a picture is 1600 pixels wide. */
const MAX_WIDTH = 1920;

/** A picture, or a part of it, fit for an upload: upright, not too large, without the place where it was taken. */
export async function compressImage(picture: File, area?: Area) {
  const { default: Compressor } = await import('compressorjs');
  const content = area ? await cutOut(picture, area) : picture;
  const compressed = await new Promise<File>((success, error) => {
    Compressor.create(content, {
      quality: 0.9,
      mimeType: 'image/jpeg',
      maxWidth: MAX_WIDTH,
      checkOrientation: false, // the browser turns pictures upright by itself
      strict: false, // else a small picture is passed on as it is
      success,
      error,
    });
  });
  return new File([compressed], picture.name.replace(/(\.\w+)?$/, '.jpg'), { type: compressed.type });
}

async function cutOut(picture: File, { x, y, width, height }: Area) {
  const image = new Image();
  image.src = URL.createObjectURL(picture);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white'; // what is transparent would become black
  context.fillRect(0, 0, width, height);
  context.drawImage(image, x, y, width, height, 0, 0, width, height);
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 1 });
}
