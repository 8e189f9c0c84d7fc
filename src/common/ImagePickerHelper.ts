/** A part of a picture, in its own pixels. */
export type Area = { readonly x: number; readonly y: number; readonly width: number; readonly height: number };

/** A picture, or a part of it, fit for an upload: upright, not too large, without the place where it was taken. */
export async function compressImage(picture: File, area?: Area) {
  const content = await inWorker({ picture: isDrawing(picture) ? await draw(picture) : picture, area });
  return new File([content], picture.name.replace(/(\.\w+)?$/, '.jpg'), { type: content.type });
}

const isDrawing = ({ type }: File) => type.startsWith('image/svg');

/** Only a page can draw an SVG. */
async function draw(picture: File) {
  const image = new Image();
  image.src = URL.createObjectURL(picture);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return createImageBitmap(image);
}

/** What a worker is asked for. It would keep the page from answering for most of a second. */
export type Compression = { readonly picture: ImageBitmapSource; readonly area?: Area };

async function inWorker(compression: Compression) {
  const worker = new Worker(new URL('./compressionWorker.ts', import.meta.url), { type: 'module' });
  try {
    return await new Promise<Blob>((resolve, reject) => {
      const answer = ({ data }: MessageEvent<Blob | null>) =>
        data ? resolve(data) : reject(new TypeError('Expected a picture'));
      worker.addEventListener('message', answer);
      worker.addEventListener('error', reject);
      worker.postMessage(compression);
    });
  } finally {
    worker.terminate();
  }
}
