import { mapper, numberText, record, text } from '../base/records.ts';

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

export const MediaGraphQlEntity = record({
  id: numberText,
  url: text,
  size: record({ _100x100: text, _200x200: text, _500x500: text, _700x394: text }),
});

/** Everything that the service keeps in this form has a picture, whatever the file itself is. */
export const MediaGraphQlEntityMapper = mapper(MediaGraphQlEntity, ({ size, ...media }): Media => ({
  ...media,
  type: 'image',
  thumbnail: {
    size100x100: size._100x100,
    size200x200: size._200x200,
    size500x500: size._500x500,
    size700x394: size._700x394,
  },
}));

/** A file that is sent along with a message. */
export const MediaGraphqlShareEntity = record({ id: numberText, url: text, mimetype: text });

const TYPES: Partial<Record<string, Media['type']>> = {
  'image/jpeg': 'image',
  'image/png': 'image',
  'application/octet-stream': 'image',
  'application/pdf': 'document',
  'audio/mpeg': 'audio',
  'audio/mp3': 'audio',
};

/** The service may write "/image/png" for "image/png". */
export const MediaGraphqlShareEntityMapper = mapper(MediaGraphqlShareEntity, (media): Media => ({
  ...media,
  type: TYPES[media.mimetype.replace(/^\//, '')] ?? 'video',
  thumbnail: noThumbnail,
}));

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
