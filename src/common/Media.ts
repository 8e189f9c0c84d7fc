import { mapper, numberText, part, record, text } from '../base/records.ts';

/** A picture or file: one that the service keeps, or one on the phone that is still to be uploaded. */
export type Media = {
  readonly id: string;
  readonly type: 'image' | 'video' | 'audio' | 'document';
  readonly url: string;
  /** Smaller copies of a picture; the widest one is made for banners. */
  readonly thumbnail: { readonly [Size in 'size100x100' | 'size200x200' | 'size500x500' | 'size700x394']: string };
  readonly mimetype?: string;
  readonly name?: string;
  /** The file on the phone, as long as the service doesn't have it. */
  readonly file?: File;
};

const noThumbnail = { size100x100: '', size200x200: '', size500x500: '', size700x394: '' };

/** Whether there is nothing to show: a missing picture of the service has neither id nor address. */
export const isBlank = (media?: Media | null) => !media?.url && !media?.file;

const MediaGraphQlEntity = record({
  id: numberText,
  url: text,
  mimetype: text,
  size: record({ _100x100: text, _200x200: text, _500x500: text, _700x394: text }),
});

/** Everything that the service keeps in this form has a picture, whatever the file itself is. */
const toMedia = ({ size, url, ...media }: ReturnType<typeof MediaGraphQlEntity.fromJson>): Media => ({
  ...media,
  type: 'image',
  /** Where only smaller copies are asked for, the largest of them is the picture. */
  url: url || size._500x500 || size._200x200 || size._100x100,
  thumbnail: {
    size100x100: size._100x100,
    size200x200: size._200x200,
    size500x500: size._500x500,
    size700x394: size._700x394,
  },
});

/** A picture of which the service is asked for no more than this: not all of them have all copies. */
export const pictureOf = (selection: string) => ({ ...mapper(MediaGraphQlEntity, toMedia), selection });
/** The pictures of a business, its banners, and what was just uploaded. */
export const PictureGraphQlEntityMapper = pictureOf('id url size { _100x100 _200x200 _500x500 _700x394 }');

/** A file that may be of any kind, which its type tells. The service may write "/image/png" for "image/png". */
export const MediaGraphqlShareEntityMapper = mapper(
  part(MediaGraphQlEntity, 'id', 'url', 'mimetype'),
  (media): Media => ({ ...media, type: kindOf(media.mimetype.replace(/^\//, '')), thumbnail: noThumbnail }),
);

/** Files of which nothing is known are pictures, as most are. */
function kindOf(mimetype: string): Media['type'] {
  const [kind] = mimetype.split('/');
  if (kind === 'image' || kind === 'video' || kind === 'audio') return kind;
  return !mimetype || mimetype === 'application/octet-stream' ? 'image' : 'document';
}

/** A file that the user has just chosen. */
export const localMedia = (file: File, type: Media['type'] = 'image'): Media => ({
  id: '',
  type,
  url: '',
  thumbnail: noThumbnail,
  mimetype: file.type,
  name: file.name,
  file,
});
