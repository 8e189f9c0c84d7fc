/** A part of a picture, in its own pixels. */
export type Area = { readonly x: number; readonly y: number; readonly width: number; readonly height: number };

/** The service's largest copy of a picture is 1600 pixels wide. */
const MAX_WIDTH = 1920;

/** A picture, or a part of it, fit for an upload: upright, not too large, without the place where it was taken. */
export async function compressImage(picture: File, area?: Area) {
  const image = new Image();
  image.src = URL.createObjectURL(picture);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  const { x, y, width, height } = area ?? { x: 0, y: 0, width: image.naturalWidth, height: image.naturalHeight };
  const scale = Math.min(MAX_WIDTH / width, 1);
  const canvas = new OffscreenCanvas(width * scale, height * scale);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white'; // what is transparent would become black
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, x, y, width, height, 0, 0, canvas.width, canvas.height);
  const content = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 });
  return new File([content], picture.name.replace(/(\.\w+)?$/, '.jpg'), { type: content.type });
}
