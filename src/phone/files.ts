import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import { queue } from './queue.ts';

const directory = Directory.Data;

/** Writes follow one another, so that the last one counts. */
const inTurn = queue();

/** Gives null when there is no such file. */
export async function read(path: string) {
  const file = { path, directory, encoding: Encoding.UTF8 };
  try {
    return (await Filesystem.readFile(file)).data as string;
  } catch (error) {
    if (await Filesystem.stat(file).catch(() => null)) throw error; // it is there, but can't be read
    return null;
  }
}

/** The text is written aside and then takes the place of the old one. */
export const write = (path: string, text: string) =>
  inTurn(async () => {
    const aside = `${path}.new`;
    await Filesystem.writeFile({ path: aside, directory, encoding: Encoding.UTF8, data: text, recursive: true });
    await Filesystem.rename({ from: aside, to: path, directory });
  });
