import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';

const directory = Directory.Data;

/** Writes follow one another, so that the last one counts. */
let written = Promise.resolve();

/** Gives null when there is no such file. */
export async function read(path: string) {
  const file = { path, directory, encoding: Encoding.UTF8 };
  if (!(await Filesystem.stat(file).catch(() => null))) return null;
  return (await Filesystem.readFile(file)).data as string;
}

/** The text is written aside and then takes the place of the old one. */
export function write(path: string, text: string) {
  const aside = `${path}.new`;
  const result = written.then(async () => {
    await Filesystem.writeFile({ path: aside, directory, encoding: Encoding.UTF8, data: text, recursive: true });
    await Filesystem.rename({ from: aside, to: path, directory });
  });
  written = result.catch(() => {});
  return result;
}
