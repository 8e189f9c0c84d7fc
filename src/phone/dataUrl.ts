/** The content of a file as an address that holds it. */
export const dataUrl = (content: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.addEventListener('load', () => resolve(reader.result as string));
    reader.addEventListener('error', () => reject(reader.error!));
    reader.readAsDataURL(content);
  });

/** A large file is read part by part, each of whole groups of three bytes: their Base64 texts make that of the file. */
export function* partsOf(file: Blob) {
  const size = 3 * 2 ** 20;
  for (let start = 0; start < file.size; start += size) yield file.slice(start, start + size);
}
