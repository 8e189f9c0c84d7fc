import type { Compression } from './ImagePickerHelper.ts';

/** The service's largest copy of a picture is 1600 pixels wide. */
const MAX_WIDTH = 1920;

async function compress({ picture, area }: Compression) {
  const image = await createImageBitmap(picture);
  const { x, y, width, height } = area ?? { x: 0, y: 0, width: image.width, height: image.height };
  const scale = Math.min(MAX_WIDTH / width, 1);
  const canvas = new OffscreenCanvas(width * scale, height * scale);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white'; // what is transparent would become black
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, x, y, width, height, 0, 0, canvas.width, canvas.height);
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 });
}

/** Answers with the picture, or with null when it can't be read. */
addEventListener('message', ({ data }: MessageEvent<Compression>) =>
  compress(data).then(
    (content) => postMessage(content),
    () => postMessage(null),
  ),
);
