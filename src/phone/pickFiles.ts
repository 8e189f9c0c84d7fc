import { Capacitor } from '@capacitor/core';
import { clearPhotos } from './temporaryFile.ts';

export const pickFiles = ({ accept = '', capture = false, multiple = false } = {}) =>
  new Promise<File[]>((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    input.multiple = multiple;
    if (capture) input.capture = 'environment';
    input.addEventListener('change', () => {
      const files = [...input.files!];
      resolve(capture && Capacitor.isNativePlatform() ? taken(files).catch(() => files) : files);
    });
    input.addEventListener('cancel', () => resolve([]));
    input.click();
  });

/** Photos that no longer need what the camera has left. */
async function taken(photos: File[]) {
  const copies = photos.map(async (photo) => new File([await photo.arrayBuffer()], photo.name, { type: photo.type }));
  const files = await Promise.all(copies);
  await clearPhotos();
  return files;
}
